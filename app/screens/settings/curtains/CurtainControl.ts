import { LogUtil } from '../../../cloud/remote/LogUtil';
import { constant } from '../../../core/constant';
import type { ControlRow } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { WIDEST_ANGLE } from '../../../devices/CurtainUtil';
import { type Curtains, moveCurtain, stopCurtain, turnBlades } from '../../../devices/curtainControl';
import { followUnits } from '../../common/reading/followUnits';

/** Both in percent; each is missing until the curtain has reported it or the user has set it. */
type Position = { level?: number; angle?: number };

export const toDegrees = (percent: number) => Math.floor((WIDEST_ANGLE * percent) / 100);

/** A group stands where its most open curtain does. */
function positionOf(rows: readonly ControlRow[], { controlId, isGroup }: Curtains): Position {
  if (!isGroup) {
    const row = rows.find(unit => unit.controlId === controlId);
    return { level: row?.level, angle: row?.angle };
  }
  const levels = rows.filter(({ group }) => group.includes(Number(controlId))).map(({ level }) => level);
  return { level: levels.length > 0 ? Math.max(...levels) : undefined };
}

/** Moves a curtain and turns its blades. For a scene it also sets the curtain's delay. */
export class CurtainControl extends Screen<Routes['CurtainControl'], Position & { delayTime?: number }> {
  state: Position & { delayTime?: number } = {
    delayTime: 'delayTime' in this.params.item ? this.params.item.delayTime : undefined,
  };

  private readonly curtain: Curtains = this.params.item;

  mounted() {
    followUnits(this, 'all_devices', rows => this.follow(positionOf(rows, this.curtain)));
  }

  unmounted() {
    const { controlId, isGroup, index } = this.curtain;
    const known = Object.entries(this.state).filter(([, value]) => value !== undefined);
    this.params.callback({ controlId, isGroup, unitIndex: index, ...Object.fromEntries(known) });
  }

  /** The lists come after every change in the home: only news of this curtain moves the sliders. */
  private follow({ level = this.state.level, angle = this.state.angle }: Position) {
    if (level === this.state.level && angle === this.state.angle) return;
    LogUtil.updateLog(`CurtainControl level: ${level}, angle: ${angle}`);
    this.setState({ level, angle });
  }

  turn = (degrees: number) => {
    if (this.curtain.isGroup) return;
    const angle = Math.round((100 * degrees) / WIDEST_ANGLE);
    turnBlades(this.curtain, angle);
    this.setState({ angle });
  };

  move = (level: number, index = this.curtain.index) => {
    moveCurtain({ ...this.curtain, index }, level);
    this.setState({ level });
  };

  draw = (isOpen: boolean) => this.move(isOpen ? 100 : 0, constant.UNIT0);

  stop = () => stopCurtain(this.curtain);

  editDelay = () =>
    this.navigation.navigate('EditTime', {
      title: I18n.t('scene_delay_time'),
      transitionTime: this.state.delayTime ?? 0,
      tag: 'CurtainControl',
      callback: delayTime => this.setState({ delayTime }),
    });
}
