import { appEvents } from '../../core/events';
import { MeshStatus } from '../../core/meshStatus';
import type { Routes } from '../../core/screen/routes';
import type { FirmwareImage } from '../../core/screen/routeTypes';
import { Screen } from '../../core/screen/Screen';
import { lookUpOffers, type Subject, standingOffers } from '../../firmware/offers';
import { meshEvents } from '../../platform/mesh';

type State = {
  data: FirmwareImage[];
  /** How the last look-up went; nothing once what it found no longer holds. */
  lookUp?: 'running' | 'answered' | 'failed';
};

/** Lists the firmware that is newer than that of one device, or of the whole network. */
export class Firmware extends Screen<Routes['Firmware'], State> {
  state: State = { data: [] };

  private subject: Subject = this.params;
  private lookUps = 0;

  mounted() {
    this.listen(meshEvents, 'onMeshStatus', status => {
      if (status !== MeshStatus.LEFT) return;
      this.lookUps += 1;
      this.setState({ data: [], lookUp: undefined });
    });
    this.listen(appEvents, 'gate_way_ota', () => this.params.version !== 'all' && this.initData());
    this.listen(appEvents, 'firmware_installed', image => this.installed(image));
    this.initData();
  }

  async initData() {
    const standing = standingOffers(this.subject);
    const number = ++this.lookUps;
    this.setState({ lookUp: 'running', ...(standing.length ? { data: standing } : {}) });
    const offers = await lookUpOffers(this.subject);
    if (number !== this.lookUps) return;
    this.setState(offers ? { lookUp: 'answered', data: [...standing, ...offers] } : { lookUp: 'failed' });
  }

  open(image: FirmwareImage) {
    const { btAddr, pid, cid } = this.subject;
    this.navigation.navigate('FirmwareUpgrade', { ...image, btAddr, pid, cid, key: this.navigation.key });
  }

  /** It isn't offered again. The devices of a whole network report their new versions themselves. */
  private installed({ newVersion }: FirmwareImage) {
    if (this.subject.version !== 'all') this.subject = { ...this.subject, version: newVersion };
    this.setState({ data: this.state.data.filter(image => image.newVersion !== newVersion), lookUp: undefined });
  }
}
