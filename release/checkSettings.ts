/** Stops `npm run build` when the settings, as Expo will read them, are no good for a release. */
import { existsSync } from 'node:fs';
import { faultsOf } from './faultsOf';

// What is set already holds over what a later file says.
for (const file of ['.env.production.local', '.env.local', '.env.production', '.env']) {
  if (existsSync(file)) process.loadEnvFile(file);
}
const { settings } = await import('../app/core/settings');

const faults = faultsOf(settings);
if (faults.length > 0) {
  console.error(['The app was not built:', ...faults].join('\n  '));
  process.exit(1);
}
