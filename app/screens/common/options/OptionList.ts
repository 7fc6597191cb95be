import { I18n } from '../../../core/I18n';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { CopyOffer } from '../copy/CopyOffer';
import type { CustomField, CustomWheels, Option, OptionTable } from './optionTable';

export type OptionListState<Value> = {
  table: OptionTable<Value>;
  ticked: readonly Value[];
  /** The number in the custom row, which counts while no row is ticked. A field keeps it as it was typed. */
  custom: string;
  /** What was wrong with it. */
  fault?: string;
  isTurning: boolean;
  search: string;
};

function startingAt<Value>({ options, custom }: OptionTable<Value>, value?: Value) {
  if (value === undefined) return { ticked: [], custom: '' };
  if (options.some(option => option.value === value)) return { ticked: [value], custom: '' };
  return { ticked: [], custom: custom ? String(value) : '' };
}

const opened = <Value>(table: OptionTable<Value>): OptionListState<Value> => ({
  table,
  ...(table.several ? { ticked: table.several, custom: '' } : startingAt(table, table.value)),
  fault: undefined,
  isTurning: false,
  search: '',
});

function customOption(custom: CustomField | CustomWheels, text: string): Option | undefined {
  const value = Number.parseInt(text, 10);
  if (Number.isNaN(value)) return undefined;
  if (custom.kind === 'wheels') return { value, name: custom.text(value) };
  const { min = 0, max = Number.MAX_SAFE_INTEGER, unit = '' } = custom;
  return value >= min && value <= max ? { value, name: `${value}${unit}` } : undefined;
}

const fieldFault = ({ hint, min = 0, max }: CustomField) => (max === undefined ? hint : `${hint}: ${min} – ${max}`);

/**
 * A screen on which a value is chosen from a list. It describes itself in a table and is told the choice; it is never
 * told a value that is neither ticked nor stands in the custom row. Its view is `OptionListView`.
 */
export abstract class OptionList<Params, Value = number> extends Screen<Params, OptionListState<Value>> {
  state = opened(this.describe());
  readonly copyOffer = new CopyOffer(this);

  private isTouched = false;

  /** Called before the screen's own fields exist: it has the parameters only. */
  protected abstract describe(): OptionTable<Value>;
  /** Of several ticks `choice` is the first, and `all` are in the order of the list. */
  protected abstract answer(choice: Option<Value>, all: Option<Value>[]): void;

  unmounted() {
    if (this.state.table.answers === 'closing') this.handOn();
  }

  /** Goes on with another list. */
  protected show(table: OptionTable<Value>) {
    this.isTouched = false;
    this.setState(opened(table));
  }

  /** The value in force has become known; it comes too late once the user has chosen. */
  protected arrived(value: Value) {
    if (!this.isTouched) this.setState(startingAt(this.state.table, value));
  }

  pick(value: Value) {
    const { table, ticked } = this.state;
    if (!table.several) this.change({ ticked: [value], custom: '' });
    else this.change({ ticked: ticked.includes(value) ? ticked.filter(other => other !== value) : [...ticked, value] });
    if (table.answers === 'tap') this.finish();
  }

  type = (custom: string) => this.change({ custom, ticked: custom ? [] : this.state.ticked });

  turned = (value: number) => this.change({ custom: String(value), ticked: [], isTurning: false });

  finish = () => {
    const { answers, optional, stays, custom, faultOf } = this.state.table;
    if (answers === 'closing') return this.navigation.goBack();

    const [choice] = this.choices();
    if (!choice && custom?.kind === 'field') return this.refuseEntry({ fault: fieldFault(custom) });
    if (!choice) return optional ? this.navigation.goBack() : toastShort(I18n.t('toast9'));

    const fault = faultOf?.(choice.value);
    if (fault) return this.state.custom ? this.refuseEntry({ fault }) : toastShort(fault);
    this.handOn();
    if (!stays) this.navigation.goBack();
  };

  private change(change: Partial<OptionListState<Value>>) {
    this.isTouched = true;
    this.setState({ ...change, fault: undefined });
  }

  private choices(): Option<Value>[] {
    const { table, ticked, custom } = this.state;
    if (ticked.length > 0 || !table.custom) return table.options.filter(({ value }) => ticked.includes(value));
    // Only tables of numbers have a custom row
    const own = customOption(table.custom, custom) as Option<Value> | undefined;
    return own ? [own] : [];
  }

  private handOn() {
    const all = this.choices();
    if (all.length > 0) this.answer(all[0], all);
  }
}
