import type { Target } from '../../../core/screen/routeTypes';
import type { Screen } from '../../../core/screen/Screen';
import { findUnit } from '../../../mesh/units/lookups';
import { sourceAddress } from '../../../mesh/vendor/source';
import type { Emitter } from '../../../platform/Emitter';
import type { AddressText, Source } from '../../../platform/mesh/contract';

/** A device by its address text, or what a row names: a unit's device, or the members of a group. */
export type Heard = AddressText | Pick<Target, 'controlId' | 'isGroup'>;

/** The events that name their sender. */
type Answer<Events> = { [Name in keyof Events]: Events[Name] extends Source ? Name : never }[keyof Events];

type Handlers<Events> = { [Name in Answer<Events>]?: (answer: Events[Name], btAddr: AddressText) => void };

const MOST_UNITS = 16;

function isInGroup(btAddr: AddressText, groupId: number) {
  for (let index = 0; index < MOST_UNITS; index++) {
    if (findUnit(btAddr, index)?.group.includes(groupId)) return true;
  }
  return false;
}

function isAmong(btAddr: AddressText, heard: Heard) {
  if (typeof heard === 'string') return btAddr === heard;
  return heard.isGroup ? isInGroup(btAddr, Number(heard.controlId)) : btAddr === heard.controlId;
}

/**
 * Subscribes a screen to the answers of one device, or of one group's members, until it ends: every phone in the
 * network hears every answer, whoever asked. A screen that learns later whom it shows passes a function.
 */
export function hearDevice<Events extends object>(
  screen: Pick<Screen, 'listen'>,
  heard: Heard | (() => Heard),
  emitter: Emitter<Events>,
  handlers: Handlers<Events>,
) {
  const listen = <Name extends Answer<Events>>(name: Name) =>
    screen.listen(emitter, name, answer => {
      const btAddr = sourceAddress(answer as Source);
      if (btAddr && isAmong(btAddr, typeof heard === 'function' ? heard() : heard)) handlers[name]?.(answer, btAddr);
    });
  for (const name of Object.keys(handlers)) listen(name as Answer<Events>);
}
