import { gatewayAddress } from '../devices/gatewayAddress';
import type { AddressText } from '../platform/mesh/contract';
import { gatewayUpgrade } from './gatewayUpgrade';
import type { Install } from './installing';
import { type Run, UpdateFailure } from './Run';

const FAST_RAMP_MS = 400;
const POLL_MS = 3000;
/** From the last time that the gateway said "update" until it is asked where it is now. */
const RESTART_MS = 33_000;
const ASK_MS = 2000;
const LONGEST_MS = 900_000;

/** The gateway tells its steps and no percent: the figure is a guess that keeps moving. */
class Guess {
  private percent = 0;

  constructor(private readonly run: Run) {}

  creep = () => this.show(this.percent + 1);

  step(status: string) {
    if (status === 'check') this.show(5);
    else if (status === 'download') this.creep();
    else if (status === 'update') this.show(Math.max(this.percent, 50));
  }

  private show(percent: number) {
    this.percent = Math.min(percent, 100);
    this.run.progress(this.percent);
  }
}

/** Follows the gateway's steps until it restarts. Gives the ms that it is still left alone. */
async function followSteps(run: Run, guess: Guess, btAddr: AddressText) {
  let last = 'ready';
  let restartIn = Number.POSITIVE_INFINITY;
  while (restartIn > 0) {
    const status = await run.during(gatewayUpgrade.status(btAddr));
    if (status === undefined || (last === 'update' && status === 'ready')) break;
    if (status === last) guess.creep();
    else guess.step(status);
    last = status;
    if (status === 'update') restartIn = RESTART_MS;
    await run.pause(POLL_MS);
    restartIn -= POLL_MS;
  }
  if (!Number.isFinite(restartIn)) throw new UpdateFailure('the gateway fell silent before it installed anything');
  return restartIn;
}

async function upgrade(run: Run, btAddr: AddressText) {
  const guess = new Guess(run);
  const endFastRamp = run.every(FAST_RAMP_MS, guess.creep);
  const firstPoll = run.pause(POLL_MS);
  if (!(await run.during(gatewayUpgrade.start(btAddr)))) throw new UpdateFailure("the gateway didn't start");
  await firstPoll;
  endFastRamp();

  const restartIn = await followSteps(run, guess, btAddr);
  run.every(POLL_MS, guess.creep);
  await run.pause(restartIn);

  // It may have got another address.
  await new Promise(found => gatewayAddress.ask(run, btAddr, ASK_MS, found));
  do {
    await run.pause(ASK_MS);
    guess.creep();
  } while ((await run.during(gatewayUpgrade.check(btAddr)))?.body?.update !== false);
}

export const installOverLan: Install = (run, _offer, btAddr) =>
  new Promise<'completed'>((resolve, reject) => {
    run.after(LONGEST_MS, () => reject(new UpdateFailure('the gateway never came to an end')));
    upgrade(run, btAddr).then(() => resolve('completed'), reject);
  }).finally(() => run.end());
