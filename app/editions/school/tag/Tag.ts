import { currentNet } from '../../../core/home/homes';
import { I18n } from '../../../core/I18n';
import { byKey } from '../../../core/indexed';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { toNetwork } from '../../../mesh/delivery';
import { meshEvents, ZiRuzUdi } from '../../../platform/mesh';
import { controlUnits } from '../../../screens/common/targets/targets';
import { type Area, areasOf } from './areas';
import { type FoundTagRecord, locate } from './locate';

const SEARCH_MS = 7000;
const ROUND_MS = 2000;
/** The weakest signal that counts in each round, in dBm below zero: the later ones reach further. */
const REACHES = [65, 65, 75, 75];
/** What these numbers mean is the mesh module's own business. */
const TAG_TYPE = 2;
const SYNC = [2, 2, 1, -63] as const;

type State = { areas: readonly Area[]; found?: Area };

/** Finds the room in which a tag is, by the lamps that hear it. */
export class Tag extends Screen<undefined, State> {
  state: State = { areas: areasOf(currentNet()?.rooms ?? []) };

  private foundTags: Omit<FoundTagRecord, 'group'>[] = [];
  private isQuerying = false;

  mounted() {
    this.listen(meshEvents, 'onTagFound', btAddr => this.hear(btAddr));
    this.listen(meshEvents, 'onTagReport', report => console.info('Tag: onTagReport', report));
    toNetwork(() => ZiRuzUdi.apiTagSyncSet([], ...SYNC));
  }

  private hear(btAddr: string) {
    if (this.isQuerying) this.foundTags.push({ controlId: btAddr, time: Date.now() });
  }

  start = () => {
    if (this.isQuerying) return toastShort(I18n.t('tag_toast1'));
    this.isQuerying = true;
    this.foundTags = [];
    this.setState({ found: undefined });
    this.showLoading(SEARCH_MS, 'tag_toast2', () => this.finish());
    for (const [round, reach] of REACHES.entries()) {
      this.after(round * ROUND_MS, () => toNetwork(() => ZiRuzUdi.apiTagFind([], TAG_TYPE, reach)));
    }
  };

  private finish() {
    this.isQuerying = false;
    // Only now, since lamps may have reported during the search.
    const net = currentNet();
    const units = byKey(net ? controlUnits(net) : [], ({ controlId }) => controlId);
    const records = this.foundTags.flatMap(tag => {
      const unit = units.get(tag.controlId);
      return unit ? [{ ...tag, group: unit.group }] : [];
    });
    const found = locate(this.state.areas, records, Date.now());
    this.setState({ found });
    if (!found) toastShort(I18n.t('toast10'));
  }
}
