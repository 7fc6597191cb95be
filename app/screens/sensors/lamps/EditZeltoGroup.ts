import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { TargetChooser } from '../../common/targets/TargetChooser';
import { fillGroup, makeGroup } from '../../common/writes/makeGroup';
import type { NewGroupState } from '../../common/writes/NewGroupPage';
import { waitFor } from '../../common/writes/waitFor';

/** Makes a new group of units of one room, whichever groups they are in already. */
export class EditZeltoGroup extends Screen<Routes['EditZeltoGroup'], NewGroupState> {
  state: NewGroupState = { isNaming: false, groupName: '', failed: [] };

  readonly chooser = new TargetChooser({
    offers: ({ group }) => group.includes(this.params.roomId),
    folds: () => false,
    parts: rows => [{ rows }],
    needsChoice: true,
  });

  private hasMadeGroup = false;

  mounted() {
    this.chooser.open(this);
  }

  confirm = () => this.setState({ isNaming: true });

  stopNaming = (groupName: string) => this.setState({ isNaming: false, groupName });

  create = async (name: string) => {
    const group = makeGroup(name, this.params.roomId);
    if (!group) return;
    this.stopNaming(name);
    const units = this.chooser.chosen;
    const progress = { tip: 'loading_tip4', count: units.length } as const;
    const failed = await waitFor(this, watched => fillGroup(group, units, watched), progress);
    this.hasMadeGroup = failed.length < units.length;
    if (failed.length === 0) this.navigation.goBack();
    else this.setState({ failed });
  };

  /** A group that nobody joined is gone again, and can be tried once more. */
  closeFailed = () => {
    this.setState({ failed: [] });
    if (this.hasMadeGroup) this.navigation.goBack();
  };
}
