/*
 * Turns the app's switching, dimming, white and coloured light calls into one command run over a
 * list of units. Each call selects its units, by address or by group, and builds a Command that
 * holds the change to the light and the event to report it with; command applies the change to the
 * unit's current light and shows the result. Further arguments of the calls are not taken up, so
 * the variants of a call act alike.
 */
import type { MeshModule } from '../../contract';
import { addressBytes, whole } from '../bytes';
import { type Command, colouredLight, dimTo, switchTo, whiteLight } from '../light';
import { type Target, unitsAt, unitsIn } from '../radio';
import { followRhythm, isCurtain, restingLight, show } from './showing';

/** Has every one of the units obey and report. */
export function command(targets: readonly Target[], { status, change }: Command) {
  for (const target of targets) {
    const light = change(target.unit.light);
    // The status tells a switch from a dim or colour command. A switched curtain is shown at level
    // 65535 both for on and for off, and only switching goes on to followRhythm, after the new
    // light is shown.
    const isSwitched = status === 'onOnoffStatus';
    show(target, isSwitched && isCurtain(target) ? { ...light, level: 65535 } : light, status);
    if (isSwitched) followRhythm(target);
  }
}

/** On, unless one of them is on already. */
export const toggle = (targets: readonly Target[]) =>
  command(targets, switchTo(!targets.some(({ unit }) => restingLight(unit).on)));

export const control = {
  onoffSet: (address, unit, on) => command(unitsAt(address, unit), switchTo(on)),
  onoffSetWithAuto: (address, unit, on) => command(unitsAt(address, unit), switchTo(on)),
  onoffSetWithGroups: (address, unit, on) => command(unitsAt(address, unit), switchTo(on)),
  onoffSetGroup: (group, on) => command(unitsIn(group), switchTo(on)),
  onoffSetWithAutoGroup: (group, on) => command(unitsIn(group), switchTo(on)),
  onoffSetGroupWithGroups: (group, on) => command(unitsIn(group), switchTo(on)),

  levelSet: (address, unit, level) => command(unitsAt(address, unit), dimTo(level)),
  levelSetWithGroups: (address, unit, level) => command(unitsAt(address, unit), dimTo(level)),
  levelSetGroup: (group, level) => command(unitsIn(group), dimTo(level)),
  levelSetGroupWithGroups: (group, level) => command(unitsIn(group), dimTo(level)),

  ctlSet: (address, unit, level, temperature, deltaUv) =>
    command(unitsAt(address, unit), whiteLight(level, temperature, deltaUv)),
  ctlSetGroup: (group, level, temperature, deltaUv) => command(unitsIn(group), whiteLight(level, temperature, deltaUv)),
  hslSet: (address, unit, level, hue, saturation) =>
    command(unitsAt(address, unit), colouredLight(level, hue, saturation)),
  hslSetGroup: (group, level, hue, saturation) => command(unitsIn(group), colouredLight(level, hue, saturation)),

  zqBleOnOff: (address, unit) => toggle(unitsAt(addressBytes(address), unit)),
  // Unlike the call above it is given the wanted state, so it switches and never toggles.
  zqBleGroupOnOff: (group, on) => command(unitsIn(whole(group)), switchTo(on)),
} satisfies Partial<MeshModule>;
