import { currentNet } from '../../../../core/home/homes';
import { roomIds } from '../../../../core/home/rooms';
import type { Routes } from '../../../../core/screen/routes';
import { Screen } from '../../../../core/screen/Screen';
import { findUnit } from '../../../../mesh/units/lookups';
import { sourceAddress } from '../../../../mesh/vendor/source';
import { meshEvents } from '../../../../platform/mesh';
import type { AddressText } from '../../../../platform/mesh/contract';

/** `timeStamp` is in ms, cut to the whole second; `time` is the same as the phone writes it. */
export type LogEntry = { btAddr: AddressText; name: string; time: string; timeStamp: number };

type State = { entries: readonly LogEntry[] };

/** A sensor reports again and again while somebody moves: within so long it gets no second line. */
const PAUSE_MS = 3000;
const MOST_ENTRIES = 1000;

/** Shows which sensors of a room report while the screen is open. */
export class OrvineSensorDetails extends Screen<Routes['OrvineSensorDetails'], State> {
  state: State = { entries: [] };

  private readonly latest = new Map<AddressText, LogEntry>();

  mounted() {
    this.listen(meshEvents, 'onSensorDataReceived', report => this.log(sourceAddress(report)));
  }

  private log(btAddr: AddressText) {
    const { roomId } = this.params;
    const unit = findUnit(btAddr, 0);
    if (!unit || (roomId !== 0 && !roomIds(roomId).some(id => unit.group.includes(id)))) return;

    const timeStamp = new Date().setMilliseconds(0);
    const last = this.latest.get(btAddr);
    if (last && timeStamp - last.timeStamp < PAUSE_MS) return;

    const name = last?.name ?? currentNet()?.devices.find(device => device.btAddr === btAddr)?.name ?? btAddr;
    const entry = { btAddr, name, time: new Date(timeStamp).toLocaleTimeString(), timeStamp };
    this.latest.set(btAddr, entry);
    this.setState({ entries: [...this.state.entries, entry].slice(-MOST_ENTRIES) });
  }
}
