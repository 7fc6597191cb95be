import { Cell } from '../../../core/Cell';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import type { ButtonSetting } from '../../../core/home/deviceTypes';
import type { NetEntry } from '../../../core/home/homeTypes';
import { Life } from '../../../core/Life';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Device } from '../../../core/screen/routeTypes';
import { confirm, deviceWrite } from '../../../devices/confirmed';
import { RobotUtil } from '../../../devices/lamps/RobotUtil';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { hearDevice } from '../../common/reading/hearDevice';
import { type Binding, readBinding, sceneBinding, unsetBinding } from './binding';

const UNSET = 255;

/** Of a byte that a panel sends for each key. */
export const isKeySet = (byte: number) => (byte & 0xff) !== UNSET;

/** Its answer tells which formats a panel takes. */
type Contents =
  | { kind: 'newer'; isSet: boolean[] }
  | { kind: 'older'; settings: readonly ButtonSetting[] }
  | { kind: 'robot'; scenes: number[] }
  | { kind: 'demo' };

/** What a panel has told of its keys. They count from 1. */
export class PanelMemory {
  private readonly told = new Cell<Contents | undefined>(isDemo() ? { kind: 'demo' } : undefined);
  /** The question for one key, which ends when another is wanted. */
  private readonly question = new Life();

  constructor(
    private readonly screen: Pick<Life, 'listen' | 'untilEnd'>,
    private readonly panel: Device,
  ) {}

  /** Unknown until its first answer. */
  get contents() {
    return this.told.value;
  }

  private get isRobot() {
    return is.isRobotRemote(this.panel.pid, this.panel.cid);
  }

  ask = () => (this.isRobot ? RobotUtil.getRemoteSceneSetting : MeshUtil.getButtonSetting)(this.panel.btAddr);

  /** `onAnswer` is told whenever the panel has listed its keys, whoever asked. */
  listen(onAnswer: () => void) {
    const take = (contents: Contents) => this.told.set(contents);
    this.screen.untilEnd(this.told.watch(onAnswer));
    this.screen.untilEnd(() => this.question.end());
    hearDevice(this.screen, this.panel.btAddr, appEvents, {
      get_button_config: ({ config }) => this.isRobot || take({ kind: 'newer', isSet: config.map(isKeySet) }),
      get_button_settings: ({ buttonSettings }) => take({ kind: 'older', settings: buttonSettings }),
      robot_setting: ({ data, status = 0 }) => {
        const scenes = this.isRobot && (status & 0xff) === 0 && RobotUtil.readRemoteScenes(data);
        if (scenes) take({ kind: 'robot', scenes });
      },
    });
  }

  /** For a panel that is always awake: nothing can be written before it has answered. */
  askUntilAnswered() {
    const listen = (hear: (isTold: true) => void) => ({ remove: this.told.watch(() => hear(true)) });
    if (!this.contents) confirm({ send: this.ask, listen }, { tries: Number.POSITIVE_INFINITY, life: this.screen });
  }

  /** Hands over what a key does: at once, when the panel has been asked for it, or never. */
  recall(net: NetEntry, key: number, take: (binding: Binding) => void) {
    const { contents, panel } = this;
    const takeSetting = (setting?: ButtonSetting) =>
      take((setting && readBinding(net, setting)) ?? unsetBinding(net, panel, key));
    this.question.end();
    if (!contents) return;
    if (contents.kind === 'robot') {
      const scene = contents.scenes[key - 1];
      take(sceneBinding(isKeySet(scene) ? scene : undefined));
    } else if (contents.kind === 'newer' && contents.isSet[key - 1]) {
      const ask = () => MeshUtil.getSwitchButtonSetting(panel.btAddr, key - 1);
      const read = deviceWrite(panel.btAddr, ask, 'get_button_setting', ({ buttonSetting: [setting] }) => {
        if (setting && setting.btn !== key - 1) return false;
        takeSetting(setting);
        return true;
      });
      confirm(read, { life: this.question });
    } else {
      takeSetting(contents.kind === 'older' ? contents.settings.find(({ btn }) => btn === key - 1) : undefined);
    }
  }

  /** From now on that key is read from the panel. */
  markSet(key: number) {
    if (this.contents?.kind === 'newer') this.contents.isSet[key - 1] = true;
  }
}
