import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { writeKeys } from '../../../devices/keyWrites';
import { STEP } from '../../../mesh/buttons/UmbrixSwitchBtnConfig';
import { MeshUtil } from '../../../mesh/MeshUtil';
import { isInMesh } from '../../common/guards';
import { hearDevice } from '../../common/reading/hearDevice';
import { WHOLE_HOME } from '../../common/rooms/roomList';
import { byName } from '../../common/targets/chooserTable';
import { TargetChooser } from '../../common/targets/TargetChooser';
import type { TargetRef } from '../../common/targets/targets';
import { Waking } from '../../common/waking/Waking';
import { type Watched, waitFor } from '../../common/writes/waitFor';
import { tellFailure } from '../keyResult';
import { NO_LOOP } from './binding';
import { isKeySet } from './PanelMemory';

/** On, darker, brighter, off. */
const KEYS = [
  [constant.BTN_FUNC_ON, NO_LOOP],
  [constant.BTN_FUNC_LEVEL, -STEP],
  [constant.BTN_FUNC_LEVEL, STEP],
  [constant.BTN_FUNC_OFF, NO_LOOP],
];

const everything = [{ controlId: WHOLE_HOME }];

/** Binds all four keys of a battery controller to the same rooms and groups. */
export class OrvineRemoteSelectGroup extends Screen<Routes['OrvineRemoteSelectGroup']> {
  state = {};

  readonly waking = new Waking(this);
  readonly chooser = new TargetChooser({
    lists: ({ isGroup }) => isGroup,
    order: byName,
    roomTick: 'target',
    allTick: 'target',
  });

  private hasAnswered = isDemo();

  mounted() {
    const { btAddr } = this.params;
    this.chooser.open(this);
    if (this.hasAnswered) return;
    hearDevice(this, btAddr, appEvents, {
      get_button_config: ({ config }) => {
        const first = config.findIndex(isKeySet);
        if (first < 0) this.take(everything);
        else MeshUtil.getSwitchButtonSetting(btAddr, first);
      },
      get_button_setting: ({ buttonSetting: [setting] }) => this.take(setting?.controlData ?? []),
    });
    this.waking.start(btAddr, 'controller', { ask: () => MeshUtil.getButtonSetting(btAddr) });
  }

  private take(targets: readonly TargetRef[]) {
    if (!this.hasAnswered && !this.chooser.isTouched) this.chooser.preselect(targets);
    this.hasAnswered = true;
    this.waking.answered();
  }

  confirm = async () => {
    const { btAddr } = this.params;
    const chosen = this.chooser.targets;
    if (!isInMesh() || !this.waking.needsAwake()) return;
    if (chosen.length === 0 && !this.hasAnswered) return toastShort(I18n.t('keys_waiting'));
    // Without a kind they are switched plainly, and their sensors keep their say.
    const targets = (chosen.length > 0 ? chosen : everything).map(({ controlId }) => ({
      controlId,
      index: 0,
      isGroup: true,
    }));
    const keys = KEYS.map(
      ([func, parameter], index) =>
        () =>
          MeshUtil.buttonSetting(btAddr, targets, index, func, parameter, true, false),
    );
    if (!isDemo()) {
      const work = ({ onProgress }: Watched) => this.waking.during(writeKeys(btAddr, keys, { onProgress }));
      const outcome = await waitFor(this, work, { count: keys.length });
      tellFailure(outcome);
      if (outcome !== 'done') return;
    }
    this.navigation.goBack();
  };
}
