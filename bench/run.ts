/**
 * What the app costs in homes of different sizes: `npm run build`, then `npm run bench -- [BENCH …] [--build FOLDER]`.
 * The figures are script time in ms, as Chromium counts it, with all that follows from an action: the status of a lamp
 * that was switched too.
 */
import { parseArgs } from 'node:util';
import { serve } from '../e2e/serve';
import { chooser } from './chooser';
import { lights } from './lights';
import { measure } from './measuring';

type Figures = Record<string, number>;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { build: { type: 'string', default: 'dist' } },
});

const each = (figures: Figures, change: (figure: number, action: string) => number) =>
  Object.fromEntries(Object.entries(figures).map(([action, figure]) => [action, change(figure, action)]));

const rounded = (figures: Figures) => each(figures, figure => Number(figure.toPrecision(3)));

const server = await serve(values.build);
for (const [name, bench] of Object.entries({ lights, chooser })) {
  if (positionals.length > 0 && !positionals.includes(name)) continue;
  const table: Record<string, Figures> = {};
  for (const lamps of bench.sizes) table[`${lamps} lamps`] = rounded(await measure(server.address, bench, lamps));
  const homes = Object.values(table);
  table.growth = rounded(each(homes[0], (small, action) => homes[homes.length - 1][action] / small));
  console.table(table);
}
server.close();
