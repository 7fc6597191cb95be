import type { MeshModule } from '../../contract';
import { addressBytes, whole } from '../bytes';
import { type Command, colouredLight, dimTo, switchTo, whiteLight } from '../light';
import { CURTAIN, productOf } from '../products';
import { sourceOf, type Target, unitsAt, unitsIn } from '../radio';
import { scheduler } from '../scheduler';
import { world } from '../world';

/** Has every one of the units obey and report. */
export function command(targets: readonly Target[], { status, change }: Command) {
  for (const { node, unit, index } of targets) {
    unit.light = change(unit.light);
    if (status === 'onOnoffStatus' && productOf(node).appearance === CURTAIN) unit.light.level = 65535;
    unit.assumed = undefined;
    world.save(node);
    scheduler.sendFromDevice(status, { ...sourceOf(node), unitIndex: index });
  }
}

/** On, unless one of them is on already. */
export const toggle = (targets: readonly Target[]) =>
  command(targets, switchTo(!targets.some(({ unit }) => unit.light.on)));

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
  zqBleGroupOnOff: (group, on) => command(unitsIn(whole(group)), switchTo(on)),
} satisfies Partial<MeshModule>;
