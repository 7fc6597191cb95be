/*
 * Keeps the draft of one key's binding and turns it into a write to the panel. What the panel has
 * told comes through `memory` and reaches the state in `fill`; what the user picks comes back from
 * the chooser screens by callback or, for targets, by the `switch_choose_details` event, and
 * passes through `edit`. `edit` sets `isEdited`, after which answers leave the binding alone until
 * `select` decides anew. `confirm` stores the name, checks the draft and picks the way of writing
 * by the kind of contents that the panel has reported.
 */
import { nameFault } from '../../../core/ble/names';
import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { currentNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import type { KeyOutcome } from '../../../devices/keyWrites';
import type { TextKey } from '../../../i18n/en';
import { isInMesh } from '../../common/guards';
import { FIRST_GATEWAY_SCENE, ownScenes, sceneIn } from '../../common/scenes/scenes';
import { Waking } from '../../common/waking/Waking';
import { type Watched, waitFor } from '../../common/writes/waitFor';
import { tellFailure } from '../keyResult';
import {
  type Binding,
  blank,
  hasFixedFunction,
  isPrinted,
  offersLoop,
  sceneBinding,
  targetsOf,
  withFunction,
  withTargets,
} from './binding';
import { isCustom, keyFunction, limitFault, NO_FUNCTION, type TargetKind } from './keyFunctions';
import { keyNames, saveKeyName } from './keyNames';
import { PanelMemory } from './PanelMemory';
import { nextWriting, programNewer, programOlder, programRobot } from './programKey';

type State = {
  /** The selected key, from 1. */
  key: number;
  /**
   * The text in the field. It is stored only by `confirm`, and `select` throws away unsaved typing
   * for the key before.
   */
  name: string;
  nameFault?: string;
  /** Unknown until the panel has told it, or the user has begun one. */
  binding?: Binding;
  /** Why the panel can't be given the binding, and the row that it is about. */
  fault?: { row: 'function' | 'scene' | 'targets'; text: TextKey };
  /** Explains loops, or asks whether this kind of target shall take the place of the other. */
  dialog?: 'loop' | TargetKind;
};

const tell = (text: TextKey) => toastShort(I18n.t(text));

/** Binds the keys of a panel or a remote, one at a time. */
export class SwitchButtonSetting extends Screen<Routes['SwitchButtonSetting'], State> {
  /**
   * Must come before `state`, whose initialiser calls it: class fields are set up in the order in
   * which they are written.
   */
  nameOf = keyNames(this.params);
  state: State = { key: this.params.buttonChoose, name: this.nameOf(this.params.buttonChoose) };

  readonly waking = new Waking(this);
  private readonly memory = new PanelMemory(this, this.params);
  private readonly isRobot = is.isRobotRemote(this.params.pid, this.params.cid);
  /** By key: the robot remote is written as a whole, so a choice outlasts the selection of another key. */
  private readonly robotChoices = new Map<number, number>();
  /** No answer replaces what the user has begun. */
  private isEdited = false;

  /**
   * The listeners are in place before the panel is asked, so its answer finds them. The last
   * `fill` doesn't wait for one.
   */
  mounted() {
    const { btAddr, pid, cid } = this.params;
    this.listen(appEvents, 'switch_choose_details', ({ data, apperanceType }) =>
      this.edit(withTargets(this.binding, data, apperanceType)),
    );
    this.memory.listen(() => {
      this.waking.answered();
      this.fill();
    });
    if (is.isPowerSwitch(pid, cid) && !isDemo()) this.waking.start(btAddr, 'panel', { ask: this.memory.ask });
    else this.memory.askUntilAnswered();
    this.fill();
  }

  /** Until then nobody knows which formats the panel takes. */
  get hasAnswered() {
    return this.memory.contents !== undefined;
  }

  get binding() {
    // `state.binding` itself stays undefined, so the view can tell an assumed binding from a known
    // one. A robot key starts as a scene key without a scene, any other key without a function.
    return this.state.binding ?? (this.isRobot ? sceneBinding(undefined) : blank);
  }

  get func() {
    return keyFunction(this.binding.func);
  }

  get isNameFixed() {
    return isPrinted(this.params, this.state.key);
  }

  get isFunctionFixed() {
    return hasFixedFunction(this.params, this.state.key);
  }

  /** It has no function and can't be given one: there is nothing to choose or to send. */
  get isBuiltIn() {
    return this.isFunctionFixed && this.binding.func === NO_FUNCTION;
  }

  get offersLoop() {
    const net = currentNet();
    return !!net && offersLoop(net, this.binding);
  }

  /** A gateway's own scenes know no manual mode. */
  get offersMode() {
    // Without a scene the default makes the comparison below fail, so no mode is offered before
    // one is chosen.
    const { func, sceneId = FIRST_GATEWAY_SCENE } = this.binding;
    return func === constant.BTN_FUNC_SCENE && sceneId < FIRST_GATEWAY_SCENE && !this.isRobot;
  }

  get sceneName() {
    const { sceneId } = this.binding;
    if (sceneId === undefined) return I18n.t(this.isRobot ? 'toast9' : 'please_select');
    return sceneIn(currentNet(), sceneId)?.name ?? `${I18n.t('button_setting4')}${sceneId}`;
  }

  /**
   * An earlier choice for a robot key comes back from `robotChoices` and counts as an edit; on any
   * other panel the unsent binding of the key left behind is dropped. `isEdited` has to be set
   * before `fill`, which returns early on it.
   */
  select = (key: number) => {
    const chosen = this.robotChoices.get(key);
    this.isEdited = chosen !== undefined;
    const binding = this.isEdited ? sceneBinding(chosen) : undefined;
    this.setState({ key, name: this.nameOf(key), nameFault: undefined, fault: undefined, binding });
    this.fill();
  };

  private fill() {
    const net = currentNet();
    this.redraw();
    if (!net || this.isEdited) return;
    const { key } = this.state;
    this.memory.recall(net, key, binding => {
      // The answer may come after the user has moved on. `key` is the one selected when `recall`
      // was called, so an answer for key 2 is ignored once key 3 is selected or an edit has begun.
      if (!this.isEdited && key === this.state.key) this.setState({ binding });
    });
  }

  edit(change: Partial<Binding>) {
    this.isEdited = true;
    // Merges into the getter's value, so an edit made before any answer starts from the default
    // binding.
    this.setState({ binding: { ...this.binding, ...change }, fault: undefined });
  }

  typeName = (name: string) => this.setState({ name, nameFault: undefined });
  closeDialog = () => this.setState({ dialog: undefined });

  /**
   * False while the panel hasn't answered, so such a function can be chosen early; for functions
   * with targets `faultOf` tests again on confirm.
   */
  private isTooNew = (func: number) => this.memory.contents?.kind === 'older' && !!keyFunction(func).needsNewer;

  chooseFunction = () =>
    this.navigation.navigate('SwitchBtnFunction', {
      btnFunc: this.binding.func,
      callback: func => {
        // Choosing the same function again must not count as an edit, which would shut out a later
        // answer.
        if (func === this.binding.func) return;
        if (this.isTooNew(func)) tell('switch_need_update');
        else this.edit(withFunction(this.binding, func));
      },
    });

  choosePercent = () => {
    const { func: buttonFun, percent } = this.binding;
    this.navigation.navigate('SwitchPercent', {
      buttonFun,
      percent,
      callback: chosen => this.edit({ percent: chosen }),
    });
  };

  chooseScene = () => {
    if (ownScenes().length === 0) return tell('toast22');
    this.navigation.navigate('SwitchChooseScene', {
      sceneId: this.binding.sceneId ?? -1,
      callback: sceneId => {
        if (this.isRobot) this.robotChoices.set(this.state.key, sceneId);
        this.edit({ sceneId });
      },
    });
  };

  pressTargets(kind: TargetKind) {
    const { binding } = this;
    if (binding.func === NO_FUNCTION) return tell('toast23');
    // Fewer of this kind than in all means that the key also drives the other kind: with two lamps
    // bound, pressing the curtain row compares 0 with 2 and asks first. A custom key may mix both,
    // so it goes straight on.
    const hasOthers = targetsOf(binding, kind).length < binding.targets.length;
    if (hasOthers && !isCustom(binding.func)) this.setState({ dialog: kind });
    else this.chooseTargets(kind);
  }

  chooseTargets(apperanceType: TargetKind) {
    const kind = this.memory.contents?.kind;
    this.closeDialog();
    this.navigation.navigate('SwitchChooseDevice', {
      apperanceType,
      chooseData: targetsOf(this.binding, apperanceType),
      buttonFun: this.binding.func,
      // Confirm checks again, when the panel has answered.
      isNew: kind === 'newer' || kind === undefined,
      roomId: this.params.roomId,
    });
  }

  private async saveName() {
    const { key, name } = this.state;
    if (name === this.nameOf(key)) return;
    const fault = nameFault(name, constant.GROUP_NAME_LENGTH);
    if (fault) return this.refuseEntry({ nameFault: fault });
    await saveKeyName(this.params, key, name);
    // Made anew so that the drawing of the keys gets the saved name and a second confirm finds no
    // change.
    this.nameOf = keyNames(this.params);
    this.redraw();
  }

  private faultOf({ func, targets, sceneId }: Binding): State['fault'] {
    if (func === NO_FUNCTION) return { row: 'function', text: 'toast23' };
    if (this.func.parameter === 'scene') {
      const text = ownScenes().length > 0 ? 'toast25' : 'toast22';
      return sceneId === undefined ? { row: 'scene', text } : undefined;
    }
    if (targets.length === 0) return { row: 'targets', text: 'toast24' };
    if (this.isTooNew(func)) return { row: 'function', text: 'switch_need_update' };
    const text = limitFault(func, targets, this.memory.contents?.kind !== 'older');
    return text ? { row: 'targets', text } : undefined;
  }

  private async program(work: (watched: Watched) => Promise<KeyOutcome>) {
    if (!this.waking.needsAwake()) return;
    // From here on the shown binding is what is being written; an answer that arrives meanwhile
    // must not replace it.
    this.isEdited = true;
    const life = nextWriting(this.params.btAddr);
    tellFailure(await waitFor(this, ({ onProgress }) => this.waking.during(work({ life, onProgress }))));
  }

  /** A name that is refused doesn't keep the key from being programmed. */
  confirm = async () => {
    const { contents } = this.memory;
    const net = currentNet();
    if (!contents || !net) return tell('keys_waiting');
    if (!isInMesh()) return;
    this.saveName();
    if (contents.kind === 'robot') {
      // A robot remote takes the scenes of its keys in one write, so keys without a choice send
      // back what was reported. Keys count from 1 and the list from 0: with scenes 7, 9, 3 and a
      // choice of 5 for key 2, it writes 7, 5, 3.
      const scenes = contents.scenes.map((scene, index) => this.robotChoices.get(index + 1) ?? scene);
      return this.program(watched => programRobot(this.params, scenes, watched));
    }
    const fault = this.faultOf(this.binding);
    if (fault) return this.refuseEntry({ fault });
    if (contents.kind === 'demo') return tell('toast28');
    const { key } = this.state;
    const change = { net, panel: this.params, key, binding: this.binding };
    this.memory.markSet(key);
    return this.program(watched => (contents.kind === 'newer' ? programNewer : programOlder)(change, watched));
  };
}
