import type { ControlRow } from '../../../../core/home/deviceTypes';
import { currentNet } from '../../../../core/home/homes';
import { ProfileVerUtil } from '../../../../mesh/ProfileVerUtil';
import type { Conditions, Rule } from '../../../common/sensing/sensorCodec';
import { controlUnits } from '../../../common/targets/targets';

/** All that is set for one mode of a sensor. Part of it is kept by the sensor, part by its lamps. */
export type Setup = Omit<Conditions, 'sensitivity'> & { mode: number; targets: ControlRow[] };

/** What the devices hold now, and have to forget. */
export type Held = Pick<Setup, 'mode' | 'targets'> & { rules: readonly Rule[] };

/** Newer sensors apply their rule themselves, if the lamp is a newer one too. Otherwise the lamp has to keep it. */
export const isOld = (btAddr: string | number) => ProfileVerUtil.getProfileVer(btAddr) < 1;

export function reportedLamps() {
  const net = currentNet();
  return net ? controlUnits(net) : [];
}
