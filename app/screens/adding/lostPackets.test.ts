/*
 * Saves and removes lamps while the simulated network drops a fifth of the commands and a fifth of
 * the answers. What the app reports is then compared with what the simulated devices themselves
 * hold, so a loss may cost a success but must not pass unnoticed. A fixed seed belongs to each
 * run.
 */
import { constant } from '../../core/constant';
import { currentNet } from '../../core/home/homes';
import { simulation } from '../../platform/mesh/simulated/simulation';
import { removeDevices } from '../common/writes/removeDevices';
import { add, openPage, said, wait } from './testing';

/** Far apart: neighbouring seeds begin with the same losses. */
const SEEDS = [1, 2, 3, 4, 5, 6, 7, 8].map(run => run * 104_729);

const loseAFifth = (seed: number) => simulation.loseShares({ commands: 0.2, answers: 0.2, seed });

test('a new lamp has its name and room, or the user is told that it has not', async () => {
  const adding = await openPage();
  const settled: boolean[] = [];
  for (const seed of SEEDS) {
    const btAddr = simulation.place('dimmer');
    await add(adding, btAddr);
    await wait(5000);
    adding.change('naming', { name: `Lamp ${seed}`, roomId: 3 });
    loseAFifth(seed);
    adding.naming.save(false);
    await wait(20_000);
    simulation.loseShares({});

    const { stored, units } = simulation.device(btAddr);
    const isTold = said()?.includes('not responding') === true;
    // After a reported failure the lamp may hold its name or not, since the answer alone can have
    // been lost; only silence promises success.
    if (!isTold) expect([stored.name, units[0].groups]).toEqual([`Lamp ${seed}`, [0, 3]]);
    settled.push(!isTold);
  }
  expect(settled.filter(Boolean).length).toBeGreaterThanOrEqual(6);
}, 60_000);

test.each(SEEDS.slice(0, 4))(
  'of twelve lamps the home forgets those that have left, and no other (seed %i)',
  async seed => {
    await openPage();
    const lamps = constant.ALL_DEVICES.slice(0, 12).map(({ btAddrStr }) => btAddrStr);
    loseAFifth(seed);
    const removing = removeDevices(lamps);
    await wait(30_000);
    const failed = await removing;
    // `toEqual` compares the order too, so the failed addresses have to come back in the order of
    // `lamps`.
    expect(lamps.filter(btAddr => simulation.device(btAddr).network)).toEqual(failed);
    expect(lamps.filter(lamp => currentNet()?.devices.some(({ btAddr }) => btAddr === lamp))).toEqual(failed);
    expect(failed.length).toBeLessThanOrEqual(1);
  },
);
