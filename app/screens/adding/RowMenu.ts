import { mayChangeHome } from '../../cloud/mayChangeHome';
import { RemoteUtil } from '../../cloud/RemoteUtil';
import type { Action } from '../../components/dialogs/ActionSheet';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { isOffline } from '../../core/home/reach';
import { I18n } from '../../core/I18n';
import { toastLong } from '../../core/screen/ToastUtil';
import { isInMesh, isReachable } from '../common/guards';
import { hasOwnRecord } from '../common/rooms/roomList';
import { removeDevice } from '../common/writes/removeDevices';
import { removeGroup } from '../common/writes/removeGroup';
import type { AddingPage } from './AddingPage';

/** What can be done with a device or a group of the list. */
export class RowMenu {
  constructor(private readonly page: AddingPage) {}

  /** A curtain may also be among the lamps. */
  private kindOf({ apperanceType }: ControlRow) {
    const { kind } = this.page.host;
    if (apperanceType === constant.CURTAIN_TYPE) return constant.CURTAIN_TYPE;
    return kind === 'any' ? constant.LIGHT_TYPE : kind;
  }

  actions(row: ControlRow): Action[] {
    const { sort, replace } = this.page.host;
    // On its way through the cloud the phone can't look for another device
    const isReplaceable = !row.isGroup && isOffline(row) && RemoteUtil.SET_DATA_TRANSMIT_BY_BLE;
    return [
      replace && isReplaceable
        ? { label: I18n.t('configuration_migration'), picture: 'ICON_BIANJI', onPress: () => replace(row) }
        : { label: I18n.t('edit'), picture: 'ICON_BIANJI', onPress: () => this.edit(row) },
      { label: I18n.t('delete'), picture: 'ICON_DELETE', warns: true, onPress: () => this.askToDelete(row) },
      { label: I18n.t('batch_deletion'), picture: 'ICON_ZQ_DELETE', warns: true, onPress: () => this.deleteMany(row) },
      ...(sort ? [{ label: I18n.t('sort'), picture: 'ICON_MOVE' as const, onPress: sort }] : []),
    ];
  }

  private edit(row: ControlRow) {
    const { tag, room } = this.page.host;
    if (tag === 'Page4' || tag === 'MainPage' || !isReachable(row)) return;
    this.page.navigation.navigate('DeviceSetting', {
      updateControlId: row.controlId,
      updateIndex: row.index,
      updateName: row.name,
      isUpdateGroup: row.isGroup,
      updateMemberCount: row.memberCount,
      updateApperanceType: this.kindOf(row),
      version: row.version,
      roomId: room().roomId,
      tag,
      callback: () => this.page.host.refresh(),
    });
  }

  private async askToDelete(row: ControlRow) {
    if (hasOwnRecord(row)) toastLong(I18n.t('delete_load_tips1'));
    else if (await mayChangeHome()) this.page.open({ kind: 'delete', row });
  }

  private async deleteMany(row: ControlRow) {
    if (await mayChangeHome()) this.page.navigation.navigate('DeleteDevices', { type: this.kindOf(row) });
  }

  async delete({ controlId, isGroup }: ControlRow) {
    this.page.close();
    if (isGroup) {
      if (isInMesh()) removeGroup(Number(controlId));
    } else if (await removeDevice(this.page, controlId)) this.page.host.refresh();
  }
}
