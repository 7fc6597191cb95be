/*
 * Asks for the name and room of a new device. Each keystroke and choice goes into the adding state
 * through `change` and comes back as `naming`, so the form has no state of its own and the save
 * buttons need to pass no values. When several devices are named in a row, `others` holds those
 * still to come, and the title counts them.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button, PictureButton } from '../../components/Button';
import { Dialog } from '../../components/Dialog';
import { palette } from '../../components/palette';
import { radius, space } from '../../components/style';
import { TextField } from '../../components/TextField';
import { constant } from '../../core/constant';
import { DeviceFunctionByPidCidUtil } from '../../core/DeviceFunctionByPidCidUtil';
import { I18n } from '../../core/I18n';
import { LampIconUtil } from '../../core/LampIconUtil';
import { ChoiceGrid } from '../colour/ChoiceGrid';
import type { Adding } from './Adding';
import type { Naming } from './AddingPage';

/**
 * Key of the extra choice in the room grid. No real room may have this id, or choosing it would
 * open the field for a new one.
 */
const NEW_ROOM = -1;

type Props = { adding: Adding; naming: Naming };

/** Name and room of the device that has just been added. */
export function NamingDialog({ adding, naming }: Props) {
  const { name, roomId, newRoom, others } = naming;
  // Does nothing once the naming dialog has been closed or replaced, so a late keystroke can't
  // bring it back.
  const change = (part: Partial<Naming>) => adding.change('naming', part);
  // Choosing -1 gives `newRoom: ''` and leaves `roomId` as it was; choosing room 3 gives `roomId:
  // 3` and clears `newRoom`, which would otherwise go before it.
  const choose = (key: number) => change(key === NEW_ROOM ? { newRoom: '' } : { roomId: key, newRoom: undefined });
  // An empty text already means a new room whose name is still to be typed, so the test is for
  // undefined and not for emptiness.
  const isNew = newRoom !== undefined;
  const rooms = adding.host.rooms().map(room => ({
    key: room.roomId,
    name: room.name,
    isChecked: !isNew && room.roomId === roomId,
  }));

  // `others` leaves out the device on show, hence the one added: with 2 to follow the title ends
  // in "(3)", and for a single device it has no number.
  const left = others.length > 0 ? ` (${others.length + 1})` : '';
  // The button that saves with `true` appears only when no others wait; until then the one way to
  // save is `save(false)`.
  return (
    <Dialog title={I18n.t('toast18') + left} onClose={adding.close} atBottom>
      <ScrollView style={styles.form} keyboardShouldPersistTaps="handled" bounces={false}>
        <View style={styles.name}>
          <LampButton adding={adding} naming={naming} />
          <TextField
            label={I18n.t('name').trim()}
            titled
            placeholder={I18n.t('modal_txt7')}
            value={name}
            onChange={text => change({ name: text })}
            style={styles.field}
          />
          {name !== '' && (
            <PictureButton label={I18n.t('clear')} picture="DELETE_ICON" onPress={() => change({ name: '' })} />
          )}
        </View>
        <ChoiceGrid
          choices={[...rooms, { key: NEW_ROOM, name: I18n.t('new_room'), isChecked: isNew }]}
          columns={2}
          onPress={choose}
        />
        {isNew && (
          <TextField
            label={I18n.t('new_room')}
            placeholder={I18n.t('modal_txt7')}
            value={newRoom}
            onChange={text => change({ newRoom: text })}
            autoFocus
            style={styles.newRoom}
          />
        )}
      </ScrollView>
      <View style={styles.buttons}>
        {others.length === 0 && (
          <Button
            kind="plain"
            label={I18n.t('no_login_tips2')}
            onPress={() => adding.naming.save(true)}
            style={styles.button}
          />
        )}
        <Button label={I18n.t('modal_txt2')} onPress={() => adding.naming.save(false)} style={styles.button} />
      </View>
    </Dialog>
  );
}

/** Shows whether the new lamp is on; pressing it tells which one it is. */
function LampButton({ adding, naming: { btAddr, pid, cid } }: Props) {
  // Looked up on each drawing, because the unit may join the list only after the dialog has
  // opened. `unitsChanged` then has it drawn again.
  const unit = constant.ALL_DEVICES_UNITS.find(({ controlId }) => controlId === btAddr);
  // The first test also covers a unit that isn't listed yet. A switch with a load is left out even
  // where it counts as a light.
  if (unit?.apperanceType !== constant.LIGHT_TYPE || DeviceFunctionByPidCidUtil.isSwitchWithLoad(pid, cid)) return null;
  // `checked` follows the unit's own state and not the press, so it turns only when the list says
  // so.
  return (
    <PictureButton
      label={I18n.t('light_up')}
      checked={unit.onOff}
      picture={LampIconUtil.initLampImg(unit)}
      size={32}
      onPress={adding.naming.light}
      style={[styles.lamp, { backgroundColor: palette().field }]}
    />
  );
}

/**
 * The form is as tall as its content and shrinks when space is short, for instance above the
 * keyboard; it then scrolls, and the buttons below stay in view.
 */
const styles = StyleSheet.create({
  form: { flexGrow: 0, flexShrink: 1 },
  name: { flexDirection: 'row', alignItems: 'flex-end', gap: space.m, paddingHorizontal: space.l },
  field: { flex: 1 },
  lamp: { width: 56, height: 56, borderRadius: radius.round },
  newRoom: { marginHorizontal: space.l },
  buttons: { flexDirection: 'row', gap: space.m, padding: space.l },
  button: { flex: 1 },
});
