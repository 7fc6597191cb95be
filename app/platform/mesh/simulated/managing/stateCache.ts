/*
 * Keeps what the phone believes about units, apart from what they really show. The on/off, level
 * and colour calls each become a light command that `assume` applies to `unit.assumed`, and
 * `changeUnit` finds the unit and saves its node.
 */
import type { AddressText, MeshModule } from '../../contract';
import { whole } from '../bytes';
import { type Command, colouredLight, dimTo, switchTo, whiteLight } from '../light';
import type { Unit } from '../node';
import { world } from '../world';

function changeUnit(address: AddressText, index: number, change: (unit: Unit) => void) {
  const node = world.nodes.get(address);
  const unit = node?.units[index];
  // An unknown address or unit index is passed over silently.
  if (!node || !unit) return;
  change(unit);
  world.save(node);
}

/** What the phone takes a unit to show from now on. The unit itself hears nothing of it. */
const assume = (address: AddressText, index: number, { change }: Command) =>
  changeUnit(address, index, unit => {
    // Assumptions build on each other; the real light is only the starting point for the first.
    unit.assumed = change(unit.assumed ?? unit.light);
  });

export const stateCache = {
  setDeviceOnOff: (address, unit, on) => assume(address, unit, switchTo(on)),
  setDeviceLevel: (address, unit, level) => assume(address, unit, dimTo(level)),
  setDeviceCtl: (address, unit, level, temperature, deltaUv) =>
    assume(address, unit, whiteLight(level, temperature, deltaUv)),
  setDeviceHsl: (address, unit, level, hue, saturation) => assume(address, unit, colouredLight(level, hue, saturation)),
  setGroupOnoff() {},
  setDeviceSceneToggle: (address, index, scene) =>
    changeUnit(address, index, unit => {
      unit.toggledScene = whole(scene);
    }),
  // Gives "-1" when the unit is unknown or no scene was toggled.
  getDeviceSceneToggle: (address, unit) => String(world.nodes.get(address)?.units[unit]?.toggledScene ?? -1),
} satisfies Partial<MeshModule>;
