/** Logs a mistake of the program that the app outlives, with its stack. In a test it fails the test. */
export function reportFault(where: string, error: unknown) {
  console.error(`Fault in ${where}: ${error}\n${error instanceof Error ? error.stack : ''}`);
}
