import { constant } from '../../../core/constant';
import { currentNet } from '../../../core/home/homes';
import type { DeviceEntry } from '../../../core/home/homeTypes';
import { isWholeHome } from '../../../core/home/rooms';
import type { AddressText } from '../../../platform/mesh/contract';
import { WHOLE_HOME } from '../../common/rooms/roomList';

/** A relay or a sensor of a panel. One that is a mere load is in no room and on no list. */
export type Output = { index: number; name: string; isLoad: boolean };

export const lightRoomName = (roomId: number) =>
  roomId < constant.LIGHT_GROUP_NUM && !isWholeHome(roomId)
    ? currentNet()?.rooms.find(room => room.roomId === roomId)?.name
    : undefined;

const outputOf = ({ index, name, isLoad }: DeviceEntry): Output => ({ index, name, isLoad });

/** What the home knows of a panel. */
export function storedPanel(btAddr: AddressText) {
  const entries = currentNet()?.devices.filter(entry => entry.btAddr === btAddr) ?? [];
  const ofKind = (kind: string) => entries.filter(({ apperanceType }) => apperanceType === kind);
  const own: DeviceEntry | undefined = ofKind(constant.SWITCH_TYPE)[0];
  const relays = ofKind(constant.LIGHT_TYPE).map(outputOf);
  const sensors = ofKind(constant.SENSOR_TYPE).map(outputOf);
  return {
    /** The record of the panel itself. */
    own,
    roomId: own?.group.findLast(id => lightRoomName(id) !== undefined) ?? WHOLE_HOME,
    relays,
    /** A panel that has never been a sensor has no records of them yet. */
    sensors: relays.map(relay => sensors.find(({ index }) => index === relay.index) ?? { ...relay, isLoad: false }),
  };
}
