import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import type { Target } from '../../../core/screen/routeTypes';
import type { Screen } from '../../../core/screen/Screen';
import { deviceWrite, type Write } from '../../../devices/confirmed';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import type { MeshEvents } from '../../../platform/mesh/contract';
import { askAll } from '../reading/askAll';
import { DeviceValues } from '../reading/DeviceValues';
import { followUnits } from '../reading/followUnits';
import { hearDevice } from '../reading/hearDevice';
import type { LampSetting } from '../writes/giveLamps';
import { tellLamps } from '../writes/tellLamps';
import { hasSensor, lampSensorSettings } from './lampSensorSettings';
import type { SensorUnit, StepReport } from './sensorCodec';

/** The lamp that is read. `isShared`: it is in another user group too, which may have set it otherwise. */
export type ReadLamp = SensorUnit & { isShared: boolean };

type Sensing = { isOn: boolean; sensitivity: number };

/** What a screen asks beside the steps, and which of its values each answer holds. */
export type LampSensorTable<Values> = {
  /** Of a group the first lamp with a sensor is read; with this, rather one that is in no other group. */
  prefersOwnMember?: boolean;
  questions(lamp: ReadLamp): Write[];
  steps(report: StepReport): Partial<Values>;
  motion?(sensing: Sensing): Partial<Values>;
  daylight?(sensing: Sensing): Partial<Values>;
};

function memberToRead(units: readonly ControlRow[], groupId: number, prefersOwn = false): ReadLamp | undefined {
  const isShared = ({ group }: ControlRow) => group.some(id => id >= constant.GROUP_START_ID && id !== groupId);
  const members = units.filter(unit => unit.group.includes(groupId) && hasSensor(unit));
  const member = (prefersOwn && members.find(unit => !isShared(unit))) || members[0];
  return member && { btAddr: String(member.controlId), unitIndex: member.index, isShared: isShared(member) };
}

/**
 * The settings of the sensor that is built into a lamp, or into the lamps of a group. They are read from one lamp and
 * written to all.
 */
export class LampSensorForm<Values extends object> extends DeviceValues<Values> {
  /** None while a group has no lamp with a sensor within reach. */
  lamp?: ReadLamp;

  private readonly answered = new Set<'steps' | 'sensing'>();
  private isAsking = false;
  private isOver = false;
  private units: readonly ControlRow[] = [];
  /** Lamps of a group that gave no answer: another is read in their place. */
  private readonly silent = new Set<string>();

  constructor(
    private readonly owner: Pick<Screen, 'redraw' | 'listen' | 'untilEnd'>,
    private readonly target: Target,
    private readonly table: LampSensorTable<Values>,
  ) {
    super(owner);
  }

  /** Has the lamp, or those of the group, take something. */
  tell(settingOf: (lamps: typeof lampSensorSettings) => LampSetting) {
    const lamps = { ...this.target, index: this.target.unitIndex };
    return tellLamps(lamps, settingOf(lampSensorSettings), this.missed);
  }

  /** A lamp that the mesh lists missed something of the last Save. The page stays open: the next one tells it again. */
  get isIncomplete() {
    return this.units.some(({ controlId }) => this.missed.has(controlId));
  }

  /** Asks, and takes the answers as long as the screen lives. */
  open() {
    const { controlId, unitIndex, isGroup } = this.target;
    hearDevice(this.owner, this.target, meshEvents, {
      onSensorMotionStepSettingChanged: (report, btAddr) => this.takeSteps(report, btAddr),
      onSensorSettingChanged: (report, btAddr) => btAddr === this.lamp?.btAddr && this.takeSensing(report),
    });
    if (!isGroup) return this.ask({ btAddr: String(controlId), unitIndex, isShared: false });
    this.owner.untilEnd(() => {
      this.isOver = true;
    });
    followUnits(this.owner, 'all_devices', units => {
      this.units = units;
      this.askMember();
    });
  }

  private askMember() {
    // A list comes with every change of any lamp: the mesh is spared what has been answered.
    if (this.answered.has('steps') && this.answered.has('sensing')) return;
    const others = this.units.filter(unit => !this.silent.has(String(unit.controlId)));
    const member = memberToRead(others, Number(this.target.controlId), this.table.prefersOwnMember);
    if (member) this.ask(member);
    else this.silent.clear();
  }

  private async ask(lamp: ReadLamp) {
    if (this.isAsking && lamp.btAddr === this.lamp?.btAddr) return;
    this.lamp = lamp;
    this.isAsking = true;
    const unanswered = await askAll(this.owner, [this.stepsQuestion(lamp), ...this.table.questions(lamp)]);
    this.isAsking = false;
    if (unanswered.length === 0 || !this.target.isGroup || this.isOver) return;
    this.silent.add(lamp.btAddr);
    this.askMember();
  }

  /** For a value that is still unknown when it is needed. */
  askAgain() {
    if (this.lamp) this.ask(this.lamp);
  }

  private stepsQuestion({ btAddr, unitIndex }: ReadLamp) {
    const ask = () => MeshUtil.getSensorTimeAndLevelSetting(btAddr, unitIndex);
    return deviceWrite(btAddr, ask, 'onSensorMotionStepSettingChanged', report => report.unitIndex === unitIndex);
  }

  /** Where a whole group was asked, any member stands in until the lamp that is read has answered. */
  private takeSteps(report: StepReport, btAddr: string) {
    if (btAddr === this.lamp?.btAddr && report.unitIndex === this.lamp.unitIndex) this.answered.add('steps');
    else if (!this.target.isGroup || this.answered.has('steps')) return;
    this.read(this.table.steps(report));
  }

  private takeSensing({ sensorProperty, onoff, sensitivity }: MeshEvents['onSensorSettingChanged']) {
    const sensing = { isOn: onoff === 1, sensitivity };
    this.answered.add('sensing');
    if (sensorProperty === constant.SENSOR_PROPERTY_MOTION) this.read(this.table.motion?.(sensing) ?? {});
    if (sensorProperty === constant.SENSOR_PROPERTY_LUMINANCE) this.read(this.table.daylight?.(sensing) ?? {});
  }
}
