import { constant } from '../../../core/constant';
import { isDemo } from '../../../core/constant/modes';
import { currentNet } from '../../../core/home/homes';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { CurtainUtil } from '../../../devices/CurtainUtil';
import { moveCurtain } from '../../../devices/curtainControl';

const limitCommands = {
  clear: CurtainUtil.deleteRollerCurtainStroke,
  upper: CurtainUtil.setRollerCurtainStrokeUp,
  lower: CurtainUtil.setRollerCurtainStrokeDown,
};

/** Teaches a roller curtain its way: the user runs it to each end, and has the motor keep the place. */
export class StrokeSetting extends Screen<Routes['StrokeSetting'], { level: number }> {
  state = { level: 0 };

  readonly name = currentNet()?.devices.find(({ btAddr }) => btAddr === this.params.btAddr)?.name ?? this.params.btAddr;

  move = (level: number) => {
    this.setState({ level });
    moveCurtain({ controlId: this.params.btAddr, index: constant.UNIT0, isGroup: false }, level);
  };

  /** Unlike a position, this runs past the limits that the motor has. */
  jog = (isUp: boolean) =>
    (isUp ? CurtainUtil.openRollerCurtainStroke : CurtainUtil.closeRollerCurtainStroke)(this.params.btAddr);

  stop = () => CurtainUtil.stopRollerCurtainStroke(this.params.btAddr);

  setLimit(limit: keyof typeof limitCommands) {
    if (isDemo()) return;
    this.setState({ level: 0 });
    limitCommands[limit](this.params.btAddr);
  }
}
