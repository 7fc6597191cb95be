import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { appEvents } from '../../core/events';
import { I18n } from '../../core/I18n';
import { MeshStatus } from '../../core/meshStatus';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { ImageMissing } from '../../firmware/image';
import { MeshDataChannelUtil } from '../../firmware/MeshDataChannelUtil';
import { Run } from '../../firmware/Run';
import { installs, wayOf } from '../../firmware/ways';
import { meshEvents } from '../../platform/mesh';

type State = {
  updateStatus: 'offered' | 'updating' | 'failed' | 'completed' | 'handedOver';
  percent: number;
  isConnected: boolean;
  /** The notice that a gateway goes on by itself. */
  modalVisible: boolean;
};

/** Shows one image of firmware, and installs it in the way that its device asks for. */
export class FirmwareUpgrade extends Screen<Routes['FirmwareUpgrade'], State> {
  state: State = {
    updateStatus: 'offered',
    percent: 0,
    isConnected: constant.JOIN_MESH !== MeshStatus.LEFT,
    modalVisible: false,
  };

  private readonly way = wayOf(this.params);

  mounted() {
    this.listen(meshEvents, 'onMeshStatus', status => this.setState({ isConnected: status !== MeshStatus.LEFT }));

    // These two ways don't use the mesh, so nobody can be in their way.
    if (this.way === 'link' || this.way === 'lan') return;
    const endListening = this.listen(meshEvents, 'onChannelDataReceived', ({ channel }) => {
      if (channel !== MeshDataChannelUtil.OTHER_OTA_ING) return;
      endListening();
      this.navigation.goBack();
      toastShort(I18n.t('other_ota_ing'));
    });
  }

  async update() {
    if (this.state.updateStatus !== 'offered') return;
    // Under the demo home the phone is still in a real network, which nobody meant.
    if (constant.JOIN_MESH === MeshStatus.LEFT || isDemo()) {
      toastShort(I18n.t('upgrade_fail_tips1'));
      return;
    }

    const run = new Run(percent => percent !== this.state.percent && this.setState({ percent }));
    this.untilEnd(() => run.end());
    this.setState({ updateStatus: 'updating' });
    try {
      const updateStatus = await installs[this.way](run, this.params, this.params.btAddr ?? '');
      this.setState(
        updateStatus === 'completed' ? { updateStatus, percent: 100 } : { updateStatus, modalVisible: true },
      );
      if (updateStatus === 'completed') appEvents.emit('firmware_installed', this.params);
      // The gateway's own screens still show the old version.
      if (this.way === 'lan') appEvents.emit('gate_way_ota', 1);
    } catch (error) {
      this.fail(error);
    }
  }

  closeNotice() {
    this.setState({ modalVisible: false });
    appEvents.emit('gate_way_ota', 1);
    this.navigation.goBackFrom(this.params.key);
  }

  private fail(error: unknown) {
    console.warn(`firmware: ${error instanceof Error ? error.message : error}`);
    const isMissing = error instanceof ImageMissing;
    this.setState({ updateStatus: isMissing ? 'offered' : 'failed' });
    if (isMissing) toastShort(I18n.t('file_not_exit'));
  }
}
