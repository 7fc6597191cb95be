/**
 * `npm run e2e -- [AREA …] [--name WORDS] [--address URL]` goes through the journeys in `journeys/`, side by side.
 * It builds the app for them first, unless the address is that of one which `npm start` runs. That one is a
 * single edition: it gets the journeys of the `EXPO_PUBLIC_EDITION` that is set here too.
 */
import { execFileSync } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { basename } from 'node:path';
import { describe, test } from 'node:test';
import { parseArgs } from 'node:util';
import { environmentFor } from '../devcloud/settings';
import { type Journey, journeys, travel } from './journey';
import { serve } from './serve';

/** Not `dist`, which holds the release: this build names a cloud, under a host that each journey's own one plays. */
const BUILD = '.expo/journeys';
const CLOUD_HOST = 'cloud.localhost';
/** A setting is only a text in the code. One build serves for every edition: each is put in the place of this one. */
const ANY_EDITION = 'edition-of-the-journey';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { address: { type: 'string' }, name: { type: 'string', default: '' } },
});

const areas = positionals.length ? positionals : readdirSync('e2e/journeys').map(file => basename(file, '.ts'));
for (const area of areas) await import(`./journeys/${area}.ts`);
const editionOf = ({ options }: Journey) => options.edition ?? '';
const chosen = journeys
  .filter(({ name }) => name.includes(values.name))
  .filter(journey => !values.address || editionOf(journey) === (process.env.EXPO_PUBLIC_EDITION ?? ''));
if (chosen.length === 0) throw new Error('There is no such journey');

function build() {
  const expo = [require.resolve('expo/bin/cli'), 'export', '--platform', 'web', '--output-dir', BUILD];
  const env = { ...process.env, ...environmentFor(CLOUD_HOST), EXPO_PUBLIC_EDITION: ANY_EDITION };
  execFileSync(process.execPath, expo, { stdio: 'inherit', env });
}

async function travelInBuild(journey: Journey) {
  const app = await serve(BUILD, script => script.replaceAll(ANY_EDITION, editionOf(journey)));
  try {
    await travel(journey, app.address);
  } finally {
    app.close();
  }
}

const { address } = values;
if (!address) build();

describe('journeys', { concurrency: Math.ceil(availableParallelism() / 2) }, () => {
  for (const journey of chosen) test(journey.name, () => (address ? travel(journey, address) : travelInBuild(journey)));
});
