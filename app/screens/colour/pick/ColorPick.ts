import { hex2Rgb } from '../../../components/colour/CIE1931/CIE1931Util';
import { BleUtil } from '../../../core/ble/BleUtil';
import { whiteScale } from '../../../core/products/whiteLight';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toLevel } from '../../../mesh/sending';
import type { CameraHandle } from '../../../platform/camera';
import type { ColourAt } from '../../../platform/camera/colours';
import { FINAL, lampAt, whiteOf } from '../lamp';
import { commonestWhite } from './samples';

/** Between two looks of the camera, and before the first, in ms. */
const PAUSE = 3000;
const FIRST_LOOK = 1000;
/** The lamp keeps the saturation that it has. */
const UNCHANGED = -1;

type Point = { x: number; y: number };

type ColorPickState = {
  onOff: boolean;
  /** Percent. */
  level: number;
  /** As this kind of lamp counts it. */
  temperature: number;
  /** In degrees; missing until the camera has seen a colour. */
  hue?: number;
  /** What the camera sees at the target. */
  colour: string;
  /** Where it is read on the preview. */
  target?: Point;
  /** The camera's last picture had something to pick. */
  canPick: boolean;
  /** A value has been sent: the camera rests. */
  isPicked: boolean;
};

/** Gives a lamp the colour, or the colour temperature, of what the camera sees. */
export class ColorPick extends Screen<Routes['ColorPick'], ColorPickState> {
  state: ColorPickState = {
    onOff: this.params.onOff,
    level: this.params.level,
    temperature: this.params.temperature,
    colour: '#ffffff',
    canPick: false,
    isPicked: false,
  };

  readonly isWhite = this.params.tabIndex === 0;
  readonly white = whiteScale(this.params.pid, this.params.cid);
  /** Set by the view while the preview is shown. */
  camera: CameraHandle | null = null;

  private readonly lamp = lampAt(this.params);
  private preview = { width: 0, height: 0 };
  private stopWaiting?: () => void;
  private isOver = false;

  unmounted() {
    this.isOver = true;
  }

  previewShown(width: number, height: number) {
    // After a value was picked the camera comes back as it was, and so does the target.
    if (width !== this.preview.width || height !== this.preview.height) {
      this.setState({ target: { x: width / 2, y: height / 2 } });
    }
    this.preview = { width, height };
    this.lookIn(FIRST_LOOK);
  }

  private lookIn(ms: number) {
    this.stopWaiting?.();
    this.stopWaiting = this.after(ms, () => this.look());
  }

  /** Reads what the camera sees now; false when it gave no picture, or nobody waits for it any more. */
  private async look(): Promise<boolean> {
    this.stopWaiting?.();
    let colourAt: ColourAt | undefined;
    try {
      colourAt = await this.camera?.takeColours();
    } catch (error) {
      console.warn('ColorPick: no picture', error);
    }
    if (this.isOver || this.state.isPicked) return false;
    this.lookIn(PAUSE);
    const canPick = colourAt !== undefined && this.read(colourAt);
    this.setState({ canPick });
    return canPick;
  }

  private read(colourAt: ColourAt): boolean {
    const { target } = this.state;
    if (this.isWhite) {
      const kelvin = commonestWhite(colourAt, this.preview, this.white);
      if (kelvin === undefined) return false;
      this.setState({ temperature: this.white.fromKelvin(kelvin) });
      return true;
    }
    if (!target) return false;
    const colour = colourAt(target.x, target.y);
    const { r, g, b } = hex2Rgb(colour);
    const { hue, level } = BleUtil.rgb2Hsl(r, g, b);
    this.setState({ colour, hue, level });
    return true;
  }

  /** Reads at another point. */
  aim(target: Point) {
    if (!this.isWhite) this.setState({ target });
    this.look();
  }

  /** Gives the lamp what the camera sees now. */
  async pick() {
    if (!(await this.look())) return;
    this.stopWaiting?.();
    this.setState({ isPicked: true });
    const { temperature, hue = 0 } = this.state;
    if (this.isWhite) this.setTemperature(temperature, FINAL);
    else this.setHue(hue, FINAL);
  }

  retry() {
    this.setState({ isPicked: false, canPick: false });
  }

  turn(onOff: boolean) {
    this.lamp.onOff(onOff);
    this.setState({ onOff, level: this.state.level || (onOff ? this.params.lastLevel : 0) });
  }

  setLevel(level: number, type: number) {
    this.lamp.level(level, type);
    this.setState({ level, onOff: level > 0 });
  }

  setTemperature(temperature: number, type: number) {
    const { pid, cid, deltaUv } = this.params;
    this.lamp.white(this.state.level, whiteOf(pid, cid, temperature, deltaUv), type);
    this.setState({ temperature, onOff: this.state.level > 0 });
  }

  setHue(hue: number, type: number) {
    const h = Math.trunc((hue / 360) * 65535);
    this.lamp.colour({ h, s: UNCHANGED, l: toLevel(this.state.level) }, type);
    this.setState({ hue, colour: BleUtil.hslToRgb(h), onOff: this.state.level > 0 });
  }
}
