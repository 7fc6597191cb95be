import { Picture } from '../look/Picture';

type Props = {
  checked: boolean;
  /** Only one of its list can be checked. */
  single?: boolean;
};

/** Square for many, round for one. */
export function Tick({ checked, single }: Props) {
  if (single) return <Picture name={checked ? 'CHOOSE_ICON_PRE' : 'CHOOSE_ICON_NOR'} />;
  return <Picture name={checked ? 'TICK_ON' : 'TICK_OFF'} />;
}
