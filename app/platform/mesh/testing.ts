import { plugIn } from '.';
import type { MeshModule } from './contract';

type Call = { [Name in keyof MeshModule]: [Name, ...Parameters<MeshModule[Name]>] }[keyof MeshModule];

/**
 * Puts a module behind the door that answers nothing and writes down every call as [operation, ...arguments].
 * `results` are the values of the few operations that return one.
 */
export function recordCalls(results: { [Name in keyof MeshModule]?: ReturnType<MeshModule[Name]> } = {}): Call[] {
  const calls: Call[] = [];
  const module = new Proxy({} as MeshModule, {
    get:
      (_, name: keyof MeshModule) =>
      (...args: unknown[]) => {
        calls.push([name, ...args] as Call);
        return results[name];
      },
  });
  plugIn({ module, listen() {} });
  return calls;
}
