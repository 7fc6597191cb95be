/*
 * Draws whichever step of adding a device is under way: the search, a failure, a device of the
 * wrong kind, or the choice of a place for a lamp. It keeps no state of its own; the open dialog
 * and the lamp being placed both live in the ClassroomAdding object, and presses go back to it.
 * One dialog is drawn at a time, so a search or a failure hides the choice of a place until it is
 * closed.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet } from 'react-native';
import { PictureButton } from '../../../components/controls/Button';
import { Touch } from '../../../components/controls/Touch';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { CheckRow } from '../../../components/lists/CheckRow';
import { Label } from '../../../components/look/Label';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { useCell } from '../../../components/page/useCell';
import { I18n } from '../../../core/I18n';
import { EducateUtil } from '../../../devices/EducateUtil';
import { AddFailedDialog, WrongKindDialog } from '../../../screens/adding/joining/FailureDialogs';
import { FoundDialog, SearchStatus } from '../../../screens/adding/search/FoundDialog';
import { LampDisc } from '../../../screens/common/cards/LampDisc';
import type { ClassroomAdding, Placing } from './ClassroomAdding';

const DISC = 56;

type Props = { adding: ClassroomAdding };

/** The dialog that is open. */
export function ClassroomAddingDialogs({ adding }: Props) {
  // Two sources can redraw this: the state, which holds the dialog, and the placing cell, which
  // changes on its own. The snapshot must stay the same object between changes, or React would
  // render without end.
  const { dialog } = useSyncExternalStore(adding.watch, () => adding.state);
  const placing = useCell(adding.placing);
  const { search, close } = adding;
  switch (dialog?.kind) {
    case 'search':
      // Wall switches get no blink handler. For lamps, `adding.blink` in turn passes over one that
      // is already close.
      return (
        <FoundDialog
          kind={adding.isForLamp ? 'light' : 'panel'}
          found={dialog.found}
          chosen={dialog.chosen}
          status={<Status adding={adding} />}
          onChoose={btAddr => search.choose(btAddr)}
          onBlink={adding.isForLamp ? adding.blink : undefined}
          onConfirm={search.confirm}
          onClose={close}
        />
      );
    case 'failed':
      // Starts the search directly and not through lookFor, so the kind of device that was asked
      // for stays the same.
      return <AddFailedDialog reason={dialog.reason} onSearch={() => search.start('nearby')} onClose={close} />;
    case 'otherPage':
      return <WrongKindDialog text={I18n.t('scan_device_tips1')} onClose={close} />;
    default:
      return placing ? <PlacingDialog adding={adding} placing={placing} /> : null;
  }
}

/**
 * Leads out of the search: searchByLabel closes the dialog before the scanner opens. A scanned
 * device of another kind then ends in 'otherPage' instead of being added.
 */
const Status = ({ adding }: Props) => (
  <SearchStatus text={I18n.t('educate_search')}>
    <PictureButton label={I18n.t('scan_device_by_qr_tips6')} picture="ZHUTI_ICON_SCAN" onPress={adding.searchByLabel} />
  </SearchStatus>
);

/**
 * The rows follow `free`, which is worked out again as devices report, so one can vanish while the
 * dialog is open. If it was the chosen one, `place` turns undefined and nothing can be confirmed
 * until another is picked. Closing postpones: for an offered lamp that starts a search for a new
 * one.
 */
function PlacingDialog({ adding, placing: { isOn, free, place } }: Props & { placing: Placing }) {
  const names = EducateUtil.lightNames();
  return (
    <ConfirmDialog
      title={I18n.t('educate_place')}
      insists
      disabled={place === undefined}
      onConfirm={adding.confirmPlace}
      onClose={adding.postponePlacing}
    >
      <Touch label={I18n.t('light_up')} role="switch" checked={isOn} onPress={adding.switchNewLamp} style={styles.lamp}>
        <LampDisc
          picture={isOn ? 'LAMP_BRIGHT_OPEN' : 'LAMP_BRIGHT_OFF'}
          light={isOn ? palette().accent : undefined}
          size={DISC}
        />
        <Label kind="note" colour="muted">
          {I18n.t('light_up')}
        </Label>
      </Touch>
      {free.map(each => (
        <CheckRow
          key={each}
          single
          label={names[each]}
          checked={each === place}
          onPress={() => adding.choosePlace(each)}
        />
      ))}
    </ConfirmDialog>
  );
}

const styles = StyleSheet.create({
  lamp: { alignSelf: 'center', alignItems: 'center', gap: space.s, padding: space.m, borderRadius: radius.card },
});
