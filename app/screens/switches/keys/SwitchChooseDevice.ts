/*
 * Offers the targets of one kind for a key and hands the choice on. `tableOf` turns the route's
 * params into the rules of a `TargetChooser`: what is listed, refused and limited. `confirm` takes
 * the chooser's targets and sends them back by event, or on to `SwitchChooseDetails` for a custom
 * key. The limit and `confirm` both go through `withoutDoubles`, so what is counted is what is
 * sent.
 */
import { constant } from '../../../core/constant';
import { appEvents } from '../../../core/events';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { isWholeHome } from '../../../core/home/rooms';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import type { TextKey } from '../../../i18n/en';
import { DeviceFunctionUtil } from '../../../mesh/DeviceFunctionUtil';
import { wholeHome } from '../../../mesh/units/units';
import { type ChooserTable, roomsById } from '../../common/targets/chooserTable';
import { TargetChooser } from '../../common/targets/TargetChooser';
import { runsLightModes } from './binding';
import { isCustom, keyFunction, limitFault } from './keyFunctions';

type Params = Routes['SwitchChooseDevice'];

/**
 * Gives the text that says why a row can't be chosen, or false when it can. Groups pass the
 * firmware test unasked, but `runsLightModes` also looks at a group's version, and the angle of
 * blades is refused for every group.
 */
function refusal(row: ControlRow, { buttonFun, isNew }: Params): TextKey | false {
  // Of a unit that is offline nobody knows what its firmware can do.
  const isTooOld = !row.isGroup && row.deviceFunction?.includes(DeviceFunctionUtil.ONE_CMD_MULTI_DEVICES) === false;
  if (isNew && isTooOld) return 'switch_need_update';
  if (buttonFun === constant.BTN_FUNC_RHYTHM_DEMO) return !runsLightModes(row) && 'switch_need_update';
  const hasBlades = !row.isGroup && is.isSulmaCurtain(row.pid, row.cid);
  return buttonFun === constant.BTN_FUNC_CURTAIN_ANGLE && !hasBlades && 'angle_control_tips1';
}

/**
 * "All devices" stands for whatever hears it, which would otherwise be switched twice by each press. In a custom key a
 * room or lamp may have a state of its own.
 */
function withoutDoubles(targets: readonly ControlRow[], { apperanceType, buttonFun }: Params) {
  const all = wholeHome(apperanceType);
  const isAll = ({ controlId }: ControlRow) => controlId === all;
  if (isCustom(buttonFun) || !targets.some(isAll)) return targets;
  // With "all devices", a room inside it and a lamp inside it chosen, only "all devices" stays. A
  // target whose `group` lacks that id is kept.
  return targets.filter(target => isAll(target) || !target.group.includes(all));
}

function tableOf(params: Params): ChooserTable {
  const { apperanceType, chooseData, buttonFun, isNew, roomId } = params;
  const keepsToOwnRoom = constant.THEME_UID === constant.SELF_THEME_UID;
  return {
    kinds: [apperanceType],
    offers: keyFunction(buttonFun).offers,
    // In one theme a panel is kept to the room given by `roomId`; in the others the rooms aren't
    // narrowed down.
    rooms: (net, kind) => roomsById(net, kind).filter(room => !keepsToOwnRoom || room.roomId === roomId),
    roomTick: 'target',
    allTick: keepsToOwnRoom && !isWholeHome(roomId) ? undefined : 'apart',
    roomClears: 'rows',
    chosen: chooseData,
    refuses: row => refusal(row, params),
    limit: targets => limitFault(buttonFun, withoutDoubles(targets, params), isNew),
  };
}

/** The rooms, groups and units of one kind that a key drives. */
export class SwitchChooseDevice extends Screen<Params> {
  state = {};

  readonly chooser = new TargetChooser(tableOf(this.params));

  mounted() {
    this.chooser.open(this);
  }

  confirm = () => {
    const { apperanceType, buttonFun } = this.params;
    const data = withoutDoubles(this.chooser.targets, this.params).map(({ controlId, index, isGroup }) => ({
      controlId,
      index,
      isGroup,
      apperanceType,
    }));
    if (isCustom(buttonFun)) {
      this.navigation.navigate('SwitchChooseDetails', { chooseData: data, apperanceType, key: this.navigation.key });
      return;
    }
    // `SwitchButtonSetting` listens for this and replaces the targets of this kind; an empty
    // choice clears them.
    appEvents.emit('switch_choose_details', { data, apperanceType });
    this.navigation.goBack();
  };
}
