import { StyleSheet, View } from 'react-native';
import { palette } from '../../../components/look/palette';
import { space } from '../../../components/look/style';
import { isOffline } from '../../../core/home/reach';
import { I18n } from '../../../core/I18n';
import type { Curtains } from '../../../devices/curtainControl';
import type { RoomState } from '../rooms/roomList';
import { cardHeight } from './CardHead';
import { CurtainCard } from './CurtainCard';
import { levelOf, type RowActions } from './DeviceRow';
import { LightCard } from './LightCard';

export type AllActions = Pick<RowActions, 'moveCurtain' | 'drawCurtain' | 'stopCurtain'> & {
  /** As a group. */
  readonly wholeRoom: Curtains;
  switchAll: (on: boolean) => void;
  dimAll: (percent: number, isFinal: boolean) => void;
  openAllColours: (isHsl: boolean) => void;
};

type Props = {
  kind: 'light' | 'curtain';
  state: RoomState;
  actions: AllActions;
};

export const allHeight = (kind: Props['kind'], { isLevel, isHsl, isCtl }: RoomState) =>
  cardHeight(kind === 'curtain' || isLevel || isHsl || isCtl) + space.s;

/** Controls all lights or curtains of a room together. */
export function AllCard({ kind, state, actions }: Props) {
  const head = { name: I18n.t('page2_txt1'), isForAll: true, isOffline: isOffline(state) };
  const { onOff, isLevel, isHsl, isCtl } = state;
  const level = levelOf(state);
  if (kind === 'curtain') {
    const { wholeRoom } = actions;
    return (
      <View style={styles.all}>
        <CurtainCard
          {...head}
          picture="CL_ALL_ICON"
          pictures={['CONTROL_CURTAIN_ICON_ON', 'CONTROL_CURTAIN_ICON_OFF']}
          position={level}
          onMove={percent => actions.moveCurtain(wholeRoom, percent)}
          onDraw={isOpen => actions.drawCurtain(wholeRoom, isOpen)}
          onStop={() => actions.stopCurtain(wholeRoom)}
        />
      </View>
    );
  }
  return (
    <View style={styles.all}>
      <LightCard
        {...head}
        picture={onOff ? 'LAMP_ON_BRIGHTG' : 'LAMP_OFF_BRIGHTG'}
        light={onOff ? palette().accent : undefined}
        isOn={onOff}
        level={level}
        onSwitch={() => actions.switchAll(!onOff)}
        onDim={isLevel ? actions.dimAll : undefined}
        onColours={isHsl || isCtl ? () => actions.openAllColours(isHsl) : undefined}
      />
    </View>
  );
}

const styles = StyleSheet.create({ all: { paddingBottom: space.s } });
