import { UNKNOWN } from '../../../core/numberTexts';
import { adjustable } from '../../controls/adjustable';
import { useHeld } from '../../controls/useHeld';
import { keyboard } from '../../page/keyboard';
import { type Chromaticity, type Hsl, hsl2rgb, rgb2Hex, rgb2hsl, rgb2xyz, xyz2Rgb } from './CIE1931Util';
import { outline, outlineAt } from './outline';
import { type Area, type Line, XyPlot } from './XyPlot';

type Props = {
  label: string;
  value: Hsl;
  /** The light isn't coloured: the chart is faded, and names no value until it is used. */
  isIdle?: boolean;
  /** Told while the finger moves, at most every 200 ms. */
  onMove?: (value: Hsl) => void;
  onRelease: (value: Hsl) => void;
};

const WHOLE: Area = { left: 0, right: 0.8, bottom: 0, top: 0.9 };

/** What lamps can mix lies within the triangle of their red, green and blue. */
const reach: Line = {
  points: [rgb2xyz(255, 0, 0), rgb2xyz(0, 255, 0), rgb2xyz(0, 0, 255), rgb2xyz(255, 0, 0)],
  width: 1,
};

const [least, greatest] = [Math.min, Math.max].map(end => end(...outline.map(({ x }) => x)));

/** The point itself or, outside the diagram, the one on its edge above or below. */
function withinDiagram(point: Chromaticity): Chromaticity {
  const x = Math.min(Math.max(point.x, least + 0.0001), greatest - 0.0001);
  const { lower, upper } = outlineAt(x) ?? { lower: point.y, upper: point.y };
  return { x, y: Math.min(Math.max(point.y, lower), upper) };
}

/** What a lamp makes of a chromaticity. */
export function colourAt(point: Chromaticity): Hsl {
  const { x, y } = withinDiagram(point);
  return rgb2hsl(xyz2Rgb(x, y));
}

const arrows: Record<string, [x: number, y: number] | undefined> = {
  ArrowRight: [1, 0],
  ArrowLeft: [-1, 0],
  ArrowUp: [0, 1],
  ArrowDown: [0, -1],
};
const ARROW_STEP = 0.01;

/** Picks a colour by its place on the CIE 1931 chromaticity diagram. */
export function CIE1931Picker({ label, value, isIdle, ...handlers }: Props) {
  const { shown, isHeld, grab, move, release, step } = useHeld(value, handlers);
  const isBlank = isIdle && !isHeld;
  const rgb = hsl2rgb(shown);
  const marker = rgb2xyz(rgb.r, rgb.g, rgb.b);
  const go = (right: number, up: number) =>
    step(colourAt({ x: marker.x + right * ARROW_STEP, y: marker.y + up * ARROW_STEP }));
  return (
    <XyPlot
      area={WHOLE}
      line={reach}
      isIdle={isBlank}
      marker={marker}
      colour={rgb2Hex(rgb)}
      control={{
        ...adjustable({
          label,
          value: marker.x,
          min: WHOLE.left,
          max: WHOLE.right,
          text: isBlank ? UNKNOWN : `x ${marker.x.toFixed(3)}, y ${marker.y.toFixed(3)}`,
          onStep: steps => go(Math.sign(steps), 0),
        }),
        ...keyboard(key => {
          const way = arrows[key];
          if (way) go(...way);
          return !!way;
        }),
      }}
      onTouch={point => grab(colourAt(point))}
      onMove={point => move(colourAt(point))}
      onLift={point => release(colourAt(point))}
    />
  );
}
