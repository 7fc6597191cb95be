import { useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button, PictureButton } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { Dialog } from '../../../components/dialogs/Dialog';
import { ChoiceGrid } from '../../../components/lists/ChoiceGrid';
import { Label } from '../../../components/look/Label';
import { Picture } from '../../../components/look/Picture';
import { palette } from '../../../components/look/palette';
import { radius, space } from '../../../components/look/style';
import { Refusals } from '../../../components/page/refusals';
import { constant } from '../../../core/constant';
import type { DeviceUnit } from '../../../core/home/deviceTypes';
import { I18n } from '../../../core/I18n';
import { countText } from '../../../core/numberTexts';
import { getApperance } from '../../../core/products/catalogue';
import { DeviceFunctionByPidCidUtil } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { LampIconUtil } from '../../../core/theme/LampIconUtil';
import type { Adding } from '../Adding';
import type { Naming } from '../AddingPage';
import { deviceLook } from '../deviceLook';

const NEW_ROOM = -1;

type Props = { adding: Adding; naming: Naming };

/** Name and room of the device that has just been added. */
export function NamingDialog({ adding, naming }: Props) {
  const { btAddr, pid, cid, name, roomId, newRoom, fault, others, count } = naming;
  const look = deviceLook({ apperance: getApperance(cid, pid), pid, cid, isLit: false }, adding.host.kind);
  const unit = constant.ALL_DEVICES_UNITS.find(({ controlId }) => controlId === btAddr);
  const isLamp = unit?.apperanceType === constant.LIGHT_TYPE && !DeviceFunctionByPidCidUtil.isSwitchWithLoad(pid, cid);
  const change = (part: Partial<Naming>) => adding.change('naming', { ...part, fault: undefined });
  const faultOf = (field: 'name' | 'newRoom') => (fault?.field === field ? fault.text : undefined);
  const choose = (key: number) => change(key === NEW_ROOM ? { newRoom: '' } : { roomId: key, newRoom: undefined });
  const save = () => adding.naming.save(false);
  const isNew = newRoom !== undefined;
  const form = useRef<ScrollView>(null);
  // It stands last, where the keyboard leaves no room for it.
  const showNewRoom = () => newRoom === '' && form.current?.scrollToEnd();
  const rooms = adding.host.rooms().map(room => ({
    key: room.roomId,
    name: room.name,
    isChecked: !isNew && room.roomId === roomId,
  }));

  const place = count > 1 ? `, ${countText(count - others.length, count)}` : '';
  return (
    <Dialog title={I18n.t('toast18') + place} onClose={adding.close} atBottom>
      <Refusals value={adding.refusals}>
        <ScrollView
          ref={form}
          onLayout={showNewRoom}
          onContentSizeChange={showNewRoom}
          style={styles.form}
          keyboardShouldPersistTaps="handled"
          bounces={false}
        >
          <Label kind="note" colour="muted" style={styles.device}>
            {`${look.kind}, ${btAddr}`}
          </Label>
          <View style={styles.name}>
            <DevicePicture look={look} lamp={isLamp ? unit : undefined} onLight={adding.naming.light} />
            <TextField
              label={I18n.t('name').trim()}
              titled
              clearable
              placeholder={I18n.t('modal_txt7')}
              value={name}
              fault={faultOf('name')}
              onChange={text => change({ name: text })}
              onSubmitEditing={save}
              style={styles.field}
            />
          </View>
          {adding.host.kind !== 'any' && (
            <ChoiceGrid
              choices={[...rooms, { key: NEW_ROOM, name: I18n.t('new_room'), isChecked: isNew }]}
              columns={2}
              onPress={choose}
            />
          )}
          {isNew && (
            <TextField
              label={I18n.t('new_room')}
              placeholder={I18n.t('modal_txt7')}
              value={newRoom}
              fault={faultOf('newRoom')}
              onChange={text => change({ newRoom: text })}
              onSubmitEditing={save}
              autoFocus
              style={styles.newRoom}
            />
          )}
        </ScrollView>
      </Refusals>
      <View style={styles.buttons}>
        {others.length > 0 ? (
          <Button kind="plain" label={I18n.t('modal_txt3')} onPress={adding.close} style={styles.button} />
        ) : (
          <Button
            kind="plain"
            label={I18n.t('no_login_tips2')}
            onPress={() => adding.naming.save(true)}
            style={styles.button}
          />
        )}
        <Button label={I18n.t('modal_txt2')} onPress={save} style={styles.button} />
      </View>
    </Dialog>
  );
}

type DeviceProps = { look: ReturnType<typeof deviceLook>; lamp?: DeviceUnit; onLight: () => void };

/** The picture of the device; that of a lamp shows whether it is on, and pressing it tells which one it is. */
function DevicePicture({ look, lamp, onLight }: DeviceProps) {
  const disc = [styles.disc, { backgroundColor: palette().field }];
  if (!lamp) {
    return (
      <View style={disc}>
        <Picture name={look.picture} size={32} />
      </View>
    );
  }
  return (
    <PictureButton
      label={I18n.t('light_up')}
      checked={lamp.onOff}
      picture={LampIconUtil.initNewImg(lamp)}
      size={32}
      onPress={onLight}
      style={disc}
    />
  );
}

const styles = StyleSheet.create({
  form: { flexGrow: 0, flexShrink: 1 },
  name: { flexDirection: 'row', gap: space.m, paddingHorizontal: space.l },
  field: { flex: 1 },
  device: { paddingBottom: space.s, textAlign: 'center' },
  // Beside the entry, whose title stands above it.
  disc: {
    width: 56,
    height: 56,
    marginTop: space.l,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
  },
  newRoom: { marginHorizontal: space.l },
  buttons: { flexDirection: 'row', gap: space.m, padding: space.l },
  button: { flex: 1 },
});
