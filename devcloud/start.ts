/**
 * `npm start`: the app in the browser, with the development cloud beside it. `--port` is the app's; the cloud takes the
 * port 1000 above it, or `--cloud-port`. All other options are those of `expo start`.
 */
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { Cloud } from './Cloud';
import { listen } from './listen';
import { emptyRecords, type Records } from './records';
import { environmentFor } from './settings';

/**
 * The path is relative, so the records are looked for in the folder that the process is started
 * from.
 */
const FILE = 'devcloud/records.json';
const APP_PORT = 8081;
const CLOUD_OFFSET = 1000;

/**
 * `--port=9000` becomes two neighbours, `--port` and `9000`, the form that `takePort` looks for;
 * other options stay as typed.
 */
const options = process.argv
  .slice(2)
  .flatMap(option => (/^--(cloud-)?port=/.test(option) ? option.split('=') : option));

/**
 * Takes the name and its value out of `options`, so that what is left can go to Expo as it is.
 */
function takePort(name: string, fallback: number) {
  const at = options.indexOf(name);
  return at < 0 ? fallback : Number(options.splice(at, 2)[1]);
}

function stop(message: string): never {
  console.error(message);
  process.exit(1);
}

function readRecords(): Records {
  try {
    // The empty records come first, so a key that the file lacks still gets its default. Without a
    // file, `false` is spread, which adds nothing.
    return { ...emptyRecords(), ...(existsSync(FILE) && JSON.parse(readFileSync(FILE, 'utf8'))) };
  } catch {
    stop(`${FILE} can't be read. Delete it to start with an empty development cloud.`);
  }
}

function writeRecords(records: Records) {
  // The rename comes last: a write that breaks off halfway leaves the former records whole.
  writeFileSync(`${FILE}.new`, JSON.stringify(records, null, 2));
  renameSync(`${FILE}.new`, FILE);
}

/** Expo ends with an error where it can't open one. */
const hasBrowser = () =>
  process.platform !== 'linux' ||
  Boolean((process.env.DISPLAY || process.env.WAYLAND_DISPLAY) && !spawnSync('xdg-open', ['--version']).error);

const appPort = takePort('--port', APP_PORT);
/**
 * With `--port 9000` the cloud gets 10000, its broker 11000 and its log 12000.
 */
const http = takePort('--cloud-port', appPort + CLOUD_OFFSET);
const ports = { http, broker: http + CLOUD_OFFSET, log: http + 2 * CLOUD_OFFSET };

const cloud = new Cloud(readRecords());
const { host } = await listen(cloud, { ports, onChange: () => writeRecords(cloud.records) }).catch(error => {
  if (error.code !== 'EADDRINUSE') throw error;
  stop(`The development cloud needs port ${error.port}, which is taken. Try: npm start -- --port ${appPort + 1}`);
});

console.log(`The app:                http://localhost:${appPort}`);
console.log(`Accounts and QR codes:  http://${host}\n`);

/**
 * What the shell sets comes last in `env` and so wins over the cloud's settings and over
 * `BROWSER`.
 */
const expo = spawn(
  process.execPath,
  [require.resolve('expo/bin/cli'), 'start', '--web', '--port', String(appPort), ...options],
  { stdio: 'inherit', env: { ...environmentFor(host), ...(!hasBrowser() && { BROWSER: 'none' }), ...process.env } },
);
expo.on('exit', code => process.exit(code ?? 0));
// Expo gets the signal, and its exit then ends this process, and the cloud with it.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => expo.kill(signal));
