/**
 * `npm run e2e -- [AREA …] [--name WORDS] [--address URL]` goes through the journeys in `journeys/`, side by side.
 * It builds the app for them first, unless the address is that of one which `npm start` runs.
 */
import { execFileSync } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { basename } from 'node:path';
import { after, describe, test } from 'node:test';
import { parseArgs } from 'node:util';
import { environmentFor } from '../devcloud/settings';
import { journeys, travel } from './journey';
import { serve } from './serve';

/** Not `dist`, which holds the release: this build names a cloud, under a host that each journey's own one plays. */
const BUILD = '.expo/journeys';
const CLOUD_HOST = 'cloud.localhost';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { address: { type: 'string' }, name: { type: 'string', default: '' } },
});

const areas = positionals.length ? positionals : readdirSync('e2e/journeys').map(file => basename(file, '.ts'));
for (const area of areas) await import(`./journeys/${area}.ts`);
const chosen = journeys.filter(({ name }) => name.includes(values.name));
if (chosen.length === 0) throw new Error('There is no such journey');

function build() {
  const expo = [require.resolve('expo/bin/cli'), 'export', '--platform', 'web', '--output-dir', BUILD];
  execFileSync(process.execPath, expo, { stdio: 'inherit', env: { ...process.env, ...environmentFor(CLOUD_HOST) } });
  return serve(BUILD);
}

const app = values.address ? { address: values.address, close() {} } : await build();

describe('journeys', { concurrency: Math.ceil(availableParallelism() / 2) }, () => {
  after(() => app.close());
  for (const journey of chosen) test(journey.name, () => travel(journey, app.address));
});
