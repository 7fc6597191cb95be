import { constant } from '../../../../core/constant';
import type { ControlRow, SensorLink } from '../../../../core/home/deviceTypes';
import { Life } from '../../../../core/Life';
import { DeviceFunctionByPidCidUtil as is } from '../../../../core/products/DeviceFunctionByPidCidUtil';
import type { PresenceSensor } from '../../../../core/screen/routeTypes';
import { MeshUtil } from '../../../../mesh/MeshUtil';
import { meshEvents } from '../../../../platform/mesh';
import { lightOf } from '../../../common/live/liveRows';
import type { DeviceValues } from '../../../common/reading/DeviceValues';
import { hearDevice } from '../../../common/reading/hearDevice';
import {
  type Driven,
  lightOfStep,
  NO_RULE,
  type Rule,
  readControlTarget,
  readRules,
  reportedLight,
  type StepReport,
} from '../../../common/sensing/sensorCodec';
import { partedLamps } from '../../../common/sensing/sensorWrites';
import { unitOrGroup } from '../../../common/sensing/unitOrGroup';
import { targetKey } from '../../../common/targets/targets';
import { hearSteps } from '../../answers';
import { isSceneTarget } from '../../choosing/sceneTarget';
import { hearLink } from '../link';
import { type Held, isOld, lampsOf, type Setup } from './setup';

/** What a lamp says of the rule is shown only after so long: the sensor's own word may still come. */
const LAMP_RULE_MS = 1000;

/** Gathers a sensor's setup from those who keep it: the targets from the sensor, the times and the rule also from lamps. */
export class SetupReading {
  private link?: SensorLink;
  private ownRules?: Rule[];
  private hasNoTarget = false;
  private lampRules: Rule[] = [];
  private isLampAsked = false;
  /** The questions to the targets of the present link. */
  private questions = new Life();
  private endWait = () => {};

  constructor(
    private readonly life: Life,
    private readonly sensor: PresenceSensor,
    private readonly values: DeviceValues<Setup>,
  ) {}

  /** Nothing until both the targets and the rule are known. */
  get held(): Held | undefined {
    if (!this.link || !this.values.asRead.period) return undefined;
    return { ...this.link, keepsRules: !!this.ownRules, hasNoTarget: this.hasNoTarget };
  }

  open() {
    const { life, sensor } = this;
    life.untilEnd(() => this.questions.end());
    hearLink(life, sensor.btAddr, { known: () => this.link, take: link => this.takeLink(link) });
    hearDevice(life, sensor.btAddr, meshEvents, {
      onSensorMotionActiveLimit: answer => this.takeOwnRules(readRules(answer, sensor)),
      onClientControlTargetStatus: answer => {
        this.hasNoTarget = readControlTarget(answer)?.length === 0;
      },
    });
    if (sensor.link) this.takeLink(sensor.link);
    this.askSensor();
  }

  askAgain() {
    if (this.link) this.takeLink(this.link);
    this.askSensor();
  }

  /** The user has chosen other targets. Lamps that leave may be gone for good: nobody waits for them any more. */
  followChoice() {
    const { offTime, interval, period } = this.values.asRead;
    if (this.link && [offTime, interval, period].includes(undefined)) this.takeLink(this.link);
  }

  private askSensor() {
    const { btAddr, unitIndex } = this.sensor;
    if (!this.link) MeshUtil.getSensorSetting(btAddr, unitIndex);
    MeshUtil.sensorMotionActiveLimitGet(btAddr, unitIndex);
  }

  private takeLink(link: SensorLink) {
    const { mode, targets, offTime } = link;
    this.link = link;
    this.values.read({ mode, targets, offTime });
    this.questions.end();
    this.questions = new Life();
    const chosen = this.values.asChosen.targets;
    const { staying, leaving } = partedLamps(lampsOf(targets), lampsOf(chosen ?? targets));
    // One speaks for all
    const [lamp] = [...staying, ...leaving];
    this.askTimes(targets, lamp, !!chosen && staying.length === 0);
    this.askRules(lamp, staying.length > 0);
  }

  private askTimes(targets: readonly ControlRow[], lamp?: ControlRow, isAfresh = false) {
    const { btAddr, pid, cid } = this.sensor;
    // Lamps that a scene lights aren't told of a time
    const isKeptBySensor = is.isZelto(pid, cid) || (is.isZeltoSensor(pid, cid) && targets.some(isSceneTarget));
    if (targets.length === 0) return this.values.read({ interval: 0 });
    if (isKeptBySensor) return this.askSteps({ controlId: btAddr, index: constant.UNIT0, isGroup: false });
    if (isAfresh) this.values.read({ offTime: 0, interval: 0, ...this.values.asRead });
    if (!targets.some(isSceneTarget)) for (const target of targets) this.askSteps(target);
    else if (lamp) this.askSteps(lamp);
    else this.values.read({ interval: 0 });
  }

  private askSteps(keeper: Driven) {
    hearSteps(this.questions, keeper, report => this.takeSteps(report, keeper));
    unitOrGroup(keeper).askSteps();
  }

  /** A lamp may have its time from another sensor: where the link has time and light, those are what happens. */
  private takeSteps(report: StepReport, keeper: Driven) {
    this.values.read({ interval: report.offDuration });
    if (!this.link?.isControlTarget) return;
    const light = lightOfStep(reportedLight(report));
    const lit = (row: ControlRow) =>
      targetKey(row) === targetKey(keeper) ? { ...row, ...lightOf(light), deltaUv: 0, onOff: !!light.level } : row;
    this.values.read({ offTime: report.step1Time, targets: this.values.asRead.targets?.map(lit) });
  }

  private askRules(lamp: ControlRow | undefined, isWaitedFor: boolean) {
    this.isLampAsked = !!lamp;
    // An old sensor may know nothing of rules, and never answer.
    const canDoWithoutSensor = isOld(this.sensor.btAddr);
    if (canDoWithoutSensor && !isWaitedFor) this.showRuleSoon();
    if (!lamp) return;
    hearDevice(this.questions, lamp, meshEvents, {
      onSensorMotionActiveLimit: answer => {
        const rules = readRules(answer, this.sensor);
        if (!rules) return;
        this.lampRules = rules;
        if (rules.length > 0 || canDoWithoutSensor) this.showRuleSoon();
      },
    });
    MeshUtil.sensorMotionActiveLimitGet(String(lamp.controlId), lamp.index);
  }

  private takeOwnRules(rules?: Rule[]) {
    if (!rules) return;
    this.ownRules = rules;
    if (rules.length === 0 && this.isLampAsked) this.showRuleSoon();
    else this.showRule();
  }

  private showRuleSoon() {
    this.endWait();
    this.endWait = this.life.after(LAMP_RULE_MS, () => this.showRule());
  }

  private showRule() {
    this.values.read(this.ownRules?.[0] ?? this.lampRules[0] ?? NO_RULE);
  }
}
