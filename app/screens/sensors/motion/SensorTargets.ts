import type { ControlRow } from '../../../core/home/deviceTypes';
import { currentNet } from '../../../core/home/homes';
import type { SensorControlEntry } from '../../../core/home/homeTypes';
import type { LampResult } from '../../../core/screen/routeTypes';
import type { Screen } from '../../../core/screen/Screen';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { meshEvents } from '../../../platform/mesh';
import { captured, lightOf, rowFinder, withValues } from '../../common/live/liveRows';
import type { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import {
  BLANK,
  conditionsOf,
  lightOfStep,
  NO_RULE,
  readRules,
  reportedLight,
  type SensorUnit,
  type StepLight,
  stepLightOf,
  storedLight,
} from '../../common/sensing/sensorCodec';
import { drivenLamps, partedLamps } from '../../common/sensing/sensorWrites';
import { unitOrGroup } from '../../common/sensing/unitOrGroup';
import { controlUnits, type TargetRef, targetKey, unitsOf } from '../../common/targets/targets';
import { hearSteps } from '../answers';
import type { SensorTarget, SensorValues, TargetSetting } from './sensorSetting';

type Owner = Pick<Screen, 'listen' | 'redraw'> & { values: DeviceValues<SensorValues>; sensor: SensorUnit };

/** A sensor that leaves it to its lamps what to do at motion, as its screen knows it. */
export type MotionSensor = Pick<Owner, 'values' | 'sensor'> & {
  product: readonly [pid: number, cid: number];
  targets: SensorTargets;
};

export function storedSetting(entry: SensorControlEntry) {
  const { offTime, interval, period, luxLimit } = conditionsOf(entry);
  return { light: storedLight(entry), offTime, interval, period, luxLimit };
}

/** The targets that the home knows, also those that are offline. */
function rowsOf(targets: readonly TargetRef[]) {
  const net = currentNet();
  const find = net && rowFinder(net);
  return targets.flatMap(target => find?.(target) ?? []);
}

/**
 * Whom a sensor drives. It knows only their addresses: the light, the times and the rule are kept by each target, and
 * are asked of it. What the screen shows for all of them is the first that was heard.
 */
export class SensorTargets {
  /** As the sensor has told them. */
  asRead?: readonly SensorTarget[];
  asChosen?: readonly SensorTarget[];

  /** The sensor has told that it drives somebody by itself too. */
  hasLink = false;

  private readonly known = new Map<string, SensorTarget>();
  private hasTimes = false;
  private hasRule = false;

  constructor(private readonly owner: Owner) {}

  get now() {
    return this.asChosen ?? this.asRead;
  }

  read(targets: readonly TargetRef[]) {
    this.asRead = rowsOf(targets).map(row => this.targetOf(row));
    if (this.asRead.length === 0) this.begin();
    this.ask();
    this.owner.redraw();
  }

  /** What is saved for the first targets has to be shown. */
  private begin() {
    this.owner.values.read({ ...BLANK, ...this.owner.values.asRead });
  }

  /** Of the lamps that the sensor has told those within reach, by whether the user keeps them. */
  get lamps() {
    const [before, now] = [this.asRead, this.now].map(targets => drivenLamps(targets?.map(({ row }) => row) ?? []));
    return partedLamps(before, now);
  }

  /** Asks the targets that the sensor has told for what they keep. */
  ask() {
    for (const { row } of this.asRead ?? []) {
      this.askRules(row);
      unitOrGroup(row).askSteps();
    }
  }

  /** Some that the user has chosen weren't driven before. */
  get hasNew() {
    return !!this.asChosen?.some(target => !this.asRead?.includes(target));
  }

  /** The demo home has only its copy. */
  readStored(entries: readonly SensorControlEntry[]) {
    this.read(entries);
    for (const entry of entries) {
      Object.assign(this.known.get(targetKey(entry))?.held ?? {}, storedSetting(entry));
      this.owner.values.read(conditionsOf(entry));
    }
  }

  choose(rows: readonly ControlRow[]) {
    this.asChosen = rows.map(row => this.targetOf(row));
    // Lamps that stay tell what new ones are given too. Those that leave may be gone for good, or merely slow
    if (this.lamps.staying.length === 0) {
      this.begin();
      this.ask();
    }
    // A lamp that the sensor drove once may still have a rule for it.
    for (const { row, held } of this.asChosen) {
      if (!held.period) this.askRules(row);
    }
    this.owner.redraw();
  }

  /** Takes what the colour screen hands back. A lamp that was left dark has no light to give. */
  chooseLight(target: SensorTarget, result: LampResult) {
    const row = { ...captured(this.shown(target)), ...lightOf(result) };
    if (!row.level) return;
    target.chosenLight = stepLightOf(row);
    this.owner.redraw();
  }

  /** None for a new target, which is only switched on, and for one that hasn't answered. */
  lightOf(target: SensorTarget): StepLight | undefined {
    return target.chosenLight ?? target.held.light;
  }

  /** A target's row in the light that it gives at motion. */
  shown(target: SensorTarget): ControlRow {
    const light = this.lightOf(target);
    return light ? withValues(target.row, { ...lightOfStep(light), onOff: true }) : target.row;
  }

  private targetOf(row: ControlRow) {
    const known = this.known.get(targetKey(row));
    if (known) return known;
    const target: SensorTarget = { row, held: {} };
    this.known.set(targetKey(row), target);
    this.hear(target);
    return target;
  }

  /** One lamp speaks for a group. */
  private askRules(row: ControlRow) {
    const net = currentNet();
    const [lamp] = row.isGroup && net ? unitsOf([row], controlUnits(net)) : [row];
    if (lamp) MeshUtil.sensorMotionActiveLimitGet(String(lamp.controlId), lamp.index);
  }

  private hear(target: SensorTarget) {
    const { row, held } = target;
    const { sensor, values } = this.owner;
    const wasDriven = () => !!this.asRead?.includes(target);
    const keep = (setting: Partial<TargetSetting>) => Object.assign(held, setting);
    hearSteps(this.owner, row, report => {
      if (held.light || !wasDriven()) return;
      const times = { offTime: report.step1Time, interval: report.offDuration };
      keep({ ...times, light: reportedLight(report) });
      if (!this.hasTimes) values.read(times);
      this.hasTimes = true;
      this.owner.redraw();
    });
    hearDevice(this.owner, row, meshEvents, {
      onSensorMotionActiveLimit: answer => {
        const rules = readRules(answer, sensor);
        if (!rules) return;
        // Which unit of a device has answered isn't told.
        keep({ ...(rules[0] ?? NO_RULE), ...held });
        if (this.hasRule || !wasDriven()) return;
        values.read(rules[0] ?? NO_RULE);
        this.hasRule = rules.length > 0;
      },
    });
  }
}
