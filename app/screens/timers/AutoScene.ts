/*
 * Merges two sources of timers into one list: those in the scene config read from a gateway, and
 * those that the mesh reports through `onScheduleList`. Each source has its own state field,
 * absent while unanswered, and `timers` joins them with the on/off values held in `switches`.
 * Mounting starts the reads; an `update_timers` event discards both lists and starts them again.
 * Whether a listed timer carries a `gateway` decides how it is switched: with one the keeper is
 * awaited, without one the change goes through `changes`.
 */
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import type { Timer } from '../../core/home/timerTypes';
import { I18n } from '../../core/I18n';
import type { Routes } from '../../core/screen/routes';
import type { TimerPlace } from '../../core/screen/routeTypes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { gatewayAddress, isAddress, readAddresses } from '../../devices/gatewayAddress';
import { getIpSetting } from '../../mesh/settings/gatewaySettings';
import { meshEvents } from '../../platform/mesh';
import { DeviceValues } from '../common/reading/DeviceValues';
import { hearDevice } from '../common/reading/hearDevice';
import { LiveChanges } from '../common/writes/LiveChanges';
import { gatewayKeeper, readSceneConfig } from './keepers/gatewayKeeper';
import { MESH_TIMERS, readMeshTimers } from './keepers/MeshTimerUtil';
import { askMeshTimers, switchWrite } from './keepers/meshKeeper';
import { gatewayScenesIn, timersIn } from './keepers/sceneConfig';

/**
 * A gateway's timer carries its `gateway`, a timer of the mesh has none. Switching, the keys of
 * the list and the edit screen tell the two apart by that.
 */
export type ListedTimer = TimerPlace & { timer: Timer };

export type AutoSceneState = TimerPlace & {
  /** Each is absent until its keeper has answered, or has been given up. */
  ofGateway?: readonly Timer[];
  ofMesh?: readonly Timer[];
  isGatewayOutOfReach: boolean;
  /** The devices that keep timers are asked again. */
  isMeshSilent: boolean;
};

const { GET_JSON_DATA_TIME } = constant;
const ASK_AGAIN_MS = 10_000;

/** The timers of the network. New ones go to the gateway, if there is one that can keep them. */
export class AutoScene extends Screen<Routes['AutoScene'], AutoSceneState> {
  state: AutoSceneState = { isGatewayOutOfReach: false, isMeshSilent: false };

  private readonly btAddr = this.params.btAddr;
  /**
   * Without a gateway address the mesh is always asked; with one, only where `IS_SET_TIME_SWITCH`
   * is set.
   */
  private readonly hasMeshTimers = !this.btAddr || constant.IS_SET_TIME_SWITCH;
  /** Which timers of the mesh are on, by their ids. */
  private readonly switches = new DeviceValues<Record<number, boolean>>(this);
  private readonly changes = new LiveChanges(this.switches);
  private forgetQuestion = () => {};

  mounted() {
    this.listen(meshEvents, 'onScheduleList', part => this.takeMeshTimers(readMeshTimers(part)));
    this.listen(appEvents, 'update_timers', () => {
      // `takeMeshTimers` merges into what is there, so without clearing `ofMesh` a deleted timer
      // would stay in the list.
      this.setState({ ofGateway: undefined, ofMesh: undefined, isMeshSilent: false });
      if (this.btAddr) this.readGateway();
      this.readMesh();
    });
    if (this.btAddr) this.findGateway();
    this.readMesh();
  }

  get timers(): ListedTimer[] {
    const { gateway, ofGateway = [], ofMesh = [] } = this.state;
    const switched = ofMesh.map(timer => {
      // A value in `switches` wins over the one that the timer was read with. If both agree the
      // same timer object is passed on, which lets the memoized cards skip a render.
      const { [timer.id]: isOn = timer.isOn } = this.switches.now;
      return { timer: isOn === timer.isOn ? timer : { ...timer, isOn } };
    });
    return [...ofGateway.map(timer => ({ timer, gateway })), ...switched];
  }

  get isReading() {
    return (
      (!!this.btAddr && !this.state.ofGateway) || (this.hasMeshTimers && !this.state.ofMesh && !this.state.isMeshSilent)
    );
  }

  // Reading

  private async readMesh() {
    if (!this.hasMeshTimers) return;
    const isMeshSilent = !(await askMeshTimers(this));
    this.setState({ isMeshSilent });
    // Reads can overlap, as when `update_timers` arrives while a repeat is pending. The pending
    // one is dropped before another is set, so that repeats don't pile up.
    this.forgetQuestion();
    if (isMeshSilent) this.forgetQuestion = this.after(ASK_AGAIN_MS, () => this.readMesh());
  }

  private takeMeshTimers(timers: readonly Timer[]) {
    // The list arrives in parts, so each is merged by id: with 0 and 3 held, a part with 3 and 11
    // gives 0, the new 3, and 11.
    const byId = new Map([...(this.state.ofMesh ?? []), ...timers].map(timer => [timer.id, timer]));
    this.setState({ ofMesh: [...byId.values()] });
    this.switches.read(Object.fromEntries(timers.map(({ id, isOn }) => [id, isOn])));
  }

  /** The address that the gateway told last is tried first; the router may have given it another since. */
  private findGateway() {
    const isKnown = !!gatewayAddress.of(this.btAddr);
    if (isKnown) this.readGateway();
    else this.askForAddress();
    // A known address that has led to no `gateway` by now may be outdated, so the gateway is asked
    // as well. If no address is known even now, it counts as out of reach.
    this.after(GET_JSON_DATA_TIME, () => {
      if (isKnown && !this.state.gateway) this.askForAddress();
      if (!gatewayAddress.of(this.btAddr)) this.missGateway();
    });
  }

  /** The fixed address that a gateway was given serves until it tells the one that it has. */
  private askForAddress() {
    const { btAddr } = this;
    let hasTold = false;
    gatewayAddress.ask(this, btAddr, GET_JSON_DATA_TIME, () => {
      hasTold = true;
      this.readGateway();
    });
    hearDevice(this, btAddr, meshEvents, {
      onIpSettingGet: ({ ip }) => {
        const { ipAddress = '' } = readAddresses(ip) ?? {};
        // The fixed address must not overwrite the one that the gateway has told itself, whichever
        // answer comes first.
        if (hasTold || !isAddress(ipAddress)) return;
        gatewayAddress.keep(btAddr, ipAddress);
        this.readGateway();
      },
    });
    getIpSetting(btAddr);
  }

  private async readGateway() {
    const config = await readSceneConfig(this.btAddr);
    if (!config) return this.missGateway();
    const gateway = { btAddr: this.btAddr, scenes: gatewayScenesIn(config) };
    this.setState({ gateway, ofGateway: timersIn(config), isGatewayOutOfReach: false });
  }

  private missGateway() {
    toastShort(I18n.t('network_error_toast1'));
    // Timers read earlier stay listed. If there are none, the empty list ends the waiting, since
    // `isReading` looks for an absent `ofGateway`.
    this.setState({ ofGateway: this.state.ofGateway ?? [], isGatewayOutOfReach: true });
  }

  // What the user does

  switchTimer = async ({ timer, gateway }: ListedTimer) => {
    const { id } = timer;
    const isOn = !timer.isOn;
    if (!gateway) return this.changes.make({ [id]: isOn }, switchWrite(id, isOn));
    // The state changes after the keeper has reported no fault, so a failed switch leaves the
    // timer shown as it was.
    const fault = await gatewayKeeper(gateway.btAddr).switch(id, isOn);
    if (fault) return toastShort(I18n.t(fault));
    this.setState({ ofGateway: this.state.ofGateway?.map(each => (each.id === id ? { ...each, isOn } : each)) });
  };

  openTimer = (listed: ListedTimer) => this.navigation.navigate('EditTimer', listed);

  add = () => {
    const { gateway, ofMesh = [] } = this.state;
    // Without a gateway a new timer could only go to the mesh, which is open to it just when the
    // screen has no gateway address and `IS_SET_TIME_SWITCH` is set.
    if (!gateway && (this.btAddr || !constant.IS_SET_TIME_SWITCH)) return toastShort(I18n.t('network_error_toast1'));
    if (!gateway && ofMesh.length >= MESH_TIMERS) return toastShort(I18n.t('network_error_toast2'));
    this.navigation.navigate(constant.IS_THEME_IMAGE_LOCAL ? 'AddTimer' : 'AddAutoScene', { gateway });
  };
}
