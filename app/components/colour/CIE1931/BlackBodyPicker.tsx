import { UNKNOWN } from '../../../core/numberTexts';
import { adjustable } from '../../controls/adjustable';
import { useHeld } from '../../controls/useHeld';
import {
  BLACK_BODY_STEP,
  BlackBody_XY_Line,
  blackBodyAt,
  CCT_Match_Step,
  COLDEST,
  cct2color,
  WARMEST,
} from './blackBody';
import { type Area, type Line, type Spot, XyPlot } from './XyPlot';

type Props = {
  label: string;
  /** In kelvin, as are the others. */
  value: number;
  min?: number;
  max?: number;
  /** The light isn't white: the chart is faded, and names no value until it is used. */
  isIdle?: boolean;
  /** Told while the finger moves, at most every 200 ms. */
  onMove?: (cct: number) => void;
  onRelease: (cct: number) => void;
};

const WHITES: Area = { left: 0.25, right: 0.67, bottom: 0.26, top: 0.47 };

let drawn: { line: Line; spots: readonly Spot[] } | undefined;

/** Worked out when it is first shown. */
function locus() {
  drawn ??= {
    line: { points: Array.from({ length: 91 }, (_, index) => blackBodyAt(WARMEST + 100 * index)), width: 2 },
    spots: [1500, 2000, 3000, 4000, 6500].map(cct => ({ at: blackBodyAt(cct), name: `${cct}K` })),
  };
  return drawn;
}

/** Picks white light along the line of glowing bodies, from candle light to the blue sky. */
export function BlackBodyPicker({ label, value, min = WARMEST, max = COLDEST, isIdle, onMove, onRelease }: Props) {
  const step = (cct: number) => CCT_Match_Step(cct, min, max);
  const held = useHeld(Math.min(Math.max(value, min), max), {
    onMove: onMove && (cct => onMove(step(cct))),
    onRelease,
  });
  const { shown } = held;
  const isBlank = isIdle && !held.isHeld;
  const text = isBlank ? UNKNOWN : `${shown}K`;
  return (
    <XyPlot
      area={WHITES}
      {...locus()}
      marker={blackBodyAt(shown)}
      isIdle={isBlank}
      colour={cct2color(shown)}
      note={isBlank ? undefined : text}
      control={adjustable({
        label,
        value: shown,
        min,
        max,
        text,
        onStep: direction => held.step(step(shown + direction * BLACK_BODY_STEP)),
      })}
      onTouch={({ x }) => held.grab(BlackBody_XY_Line(x, min, max))}
      onMove={({ x }) => held.move(BlackBody_XY_Line(x, min, max))}
      onLift={({ x }) => held.release(step(BlackBody_XY_Line(x, min, max)))}
    />
  );
}
