/*
 * Changes what the phone assumes about units directly in the world's nodes. The light setters turn
 * their arguments into a command and hand it to assume, while the scene toggle is kept on the unit
 * next to that assumption. An unknown address or unit index is passed over, and a change that
 * lands is saved at once.
 */
import type { AddressText, MeshModule } from '../contract';
import { whole } from './bytes';
import { type Command, colouredLight, dimTo, switchTo, whiteLight } from './light';
import { world } from './world';

/** Changes what the phone takes a unit to show. The unit itself hears nothing of it. */
function assume(address: AddressText, index: number, { change }: Command) {
  const node = world.nodes.get(address);
  const unit = node?.units[index];
  if (!node || !unit) return;
  // The first change starts from the unit's own light and later ones from the last assumption, so
  // they add up.
  unit.assumed = change(unit.assumed ?? unit.light);
  world.save(node);
}

export const stateCache = {
  setDeviceOnOff: (address, unit, on) => assume(address, unit, switchTo(on)),
  setDeviceLevel: (address, unit, level) => assume(address, unit, dimTo(level)),
  setDeviceCtl: (address, unit, level, temperature, deltaUv) =>
    assume(address, unit, whiteLight(level, temperature, deltaUv)),
  setDeviceHsl: (address, unit, level, hue, saturation) => assume(address, unit, colouredLight(level, hue, saturation)),
  setGroupOnoff() {},
  setDeviceSceneToggle(address, index, scene) {
    const node = world.nodes.get(address);
    const unit = node?.units[index];
    if (!node || !unit) return;
    unit.toggledScene = whole(scene);
    world.save(node);
  },
  // The answer is text, and "-1" when the device, the unit or its toggled scene is unknown.
  getDeviceSceneToggle: (address, unit) => String(world.nodes.get(address)?.units[unit]?.toggledScene ?? -1),
} satisfies Partial<MeshModule>;
