import { useState } from 'react';
import { PeriodPicker } from '../../../components/controls/TimePicker';
import { ActionSheet } from '../../../components/dialogs/ActionSheet';
import { DialogButtons } from '../../../components/dialogs/ConfirmDialog';
import { Dialog } from '../../../components/dialogs/Dialog';
import { Row, type RowProps } from '../../../components/lists/Row';
import { I18n } from '../../../core/I18n';
import { UNKNOWN } from '../../../core/numberTexts';
import { allDay, type DayPeriod, PeriodKind, periodText } from './period';

type Props = Pick<RowProps, 'picture' | 'disabled'> & {
  /** "Effective period" when absent. */
  label?: string;
  /** Nothing while the device hasn't told it. */
  value: DayPeriod | undefined;
  /** Offers "Day" and "Night" too. */
  followsSun?: boolean;
  /** Asked at a press; it tells the user itself why not. */
  mayOpen?: () => boolean;
  onChange: (period: DayPeriod) => void;
};

const LAST_HOUR = 23;

/** The wheels know no hour 24: it is the next day's first. */
const onWheels = (period: DayPeriod): DayPeriod => ({
  ...period,
  kind: PeriodKind.CUSTOM,
  endHour: period.endHour > LAST_HOUR ? 0 : period.endHour,
});

/** Shows and chooses a part of the day. Its wheels turn a draft: only Confirm hands it on. */
export function PeriodRow({ label = I18n.t('effective_period'), value, followsSun, mayOpen, onChange, ...row }: Props) {
  const [isChoosing, setChoosing] = useState(false);
  const [draft, setDraft] = useState<DayPeriod>();
  const period = value ?? allDay;
  const kinds = followsSun ? [PeriodKind.ALL_DAY, PeriodKind.DAY, PeriodKind.NIGHT] : [PeriodKind.ALL_DAY];
  const dropDraft = () => setDraft(undefined);
  return (
    <>
      <Row
        {...row}
        label={label}
        value={value ? periodText(value) : UNKNOWN}
        onPress={() => setChoosing(mayOpen?.() ?? true)}
      />
      {isChoosing && (
        <ActionSheet
          title={label}
          onClose={() => setChoosing(false)}
          actions={[
            ...kinds.map(kind => ({
              label: periodText({ ...period, kind }),
              onPress: () => onChange({ ...period, kind }),
            })),
            { label: I18n.t('customize'), onPress: () => setDraft(onWheels(period)) },
          ]}
        />
      )}
      {draft && (
        <Dialog title={label} onClose={dropDraft} atBottom insists>
          <PeriodPicker value={draft} onChange={times => setDraft({ ...draft, ...times })} />
          <DialogButtons
            onClose={dropDraft}
            onConfirm={() => {
              dropDraft();
              onChange(draft);
            }}
          />
        </Dialog>
      )}
    </>
  );
}
