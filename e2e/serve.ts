/*
 * Answers requests from a folder on a free local port, passing scripts through `rewrite` on their
 * way out, so the files on disk stay as built.
 */
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { extname, join, normalize } from 'node:path';

const kinds: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.png': 'image/png',
  '.ico': 'image/x-icon',
  '.json': 'application/json',
  '.wasm': 'application/wasm',
};

/** Serves the built web app, its scripts as `rewrite` has them; gives its address and what ends it. */
export async function serve(
  folder: string,
  rewrite?: (script: string) => string,
): Promise<{ address: string; close: () => void }> {
  const server = createServer(async ({ url = '/' }, response) => {
    // Drops the query: `/app.js?v=1` reads `/app.js`.
    const path = normalize(new URL(url, 'http://app').pathname);
    const file = path === '/' ? '/index.html' : path;
    try {
      const built = await readFile(join(folder, file));
      // Only scripts become text; a picture stays a buffer, since decoding would spoil its bytes.
      const content = rewrite && extname(file) === '.js' ? rewrite(built.toString()) : built;
      response.writeHead(200, { 'Content-Type': kinds[extname(file)] ?? 'application/octet-stream' }).end(content);
    } catch {
      // Whatever fails above ends here, a throwing `rewrite` too.
      response.writeHead(404).end();
    }
  });
  // Port 0 lets the system choose, so the address is known only after this wait.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  const address = server.address();
  if (!address || typeof address === 'string') throw new Error('The server has no port');
  return { address: `http://127.0.0.1:${address.port}`, close: () => server.close() };
}
