import { StyleSheet, View } from 'react-native';
import { Button, PictureButton } from '../../components/controls/Button';
import { ConfirmDialog } from '../../components/dialogs/ConfirmDialog';
import { CheckRow } from '../../components/lists/CheckRow';
import { ExpandableList } from '../../components/lists/ExpandableList';
import { CardPlace } from '../../components/lists/RowList';
import { space } from '../../components/look/style';
import { Empty } from '../../components/page/Empty';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { constant } from '../../core/constant';
import type { ControlRow } from '../../core/home/deviceTypes';
import { I18n } from '../../core/I18n';
import { DeviceIconUtil } from '../../core/theme/DeviceIconUtil';
import type { DeleteDevices } from './DeleteDevices';

export function DeleteDevicesView({ screen, state: { rooms, isAsking } }: ViewOf<DeleteDevices>) {
  const isEmpty = rooms.length === 0;
  const wholeHome = { roomId: 0, name: I18n.t('room0'), rows: [] };
  return (
    <Page
      title={I18n.t('batch_deletion')}
      scrolls={false}
      footer={!isEmpty && <Button kind="warn" label={I18n.t('modal_txt2')} onPress={screen.ask} />}
    >
      {isEmpty ? (
        <Empty text={I18n.t('toast10')} />
      ) : (
        <ExpandableList
          data={[wholeHome, ...rooms].map(room => ({ groupHeaderData: room, groupListData: room.rows }))}
          renderGroupHeader={({ item: room }) =>
            room === wholeHome ? (
              <CardPlace index={0} count={1}>
                <CheckRow
                  label={room.name}
                  picture={screen.params.type === constant.LIGHT_TYPE ? 'LAMP_ICON_OFF' : undefined}
                  checked={screen.isAllChosen}
                  onPress={screen.toggleAll}
                />
              </CardPlace>
            ) : (
              <CheckRow label={room.name} checked={screen.isRoomChosen(room)} onPress={() => screen.toggleRoom(room)} />
            )
          }
          renderGroupListItem={({ item: row }) => <Unit row={row} screen={screen} />}
        />
      )}
      {isAsking && (
        <ConfirmDialog
          text={I18n.t('modal_txt1')}
          warns
          onConfirm={() => screen.delete()}
          onClose={() => screen.close()}
        />
      )}
    </Page>
  );
}

/** Its picture switches it. */
function Unit({ row, screen }: { row: ControlRow; screen: DeleteDevices }) {
  const picture = DeviceIconUtil.initImg(row);
  const isOffline = row.isLine === 0;
  return (
    <View style={[styles.unit, isOffline && styles.pale]}>
      {picture && (
        <PictureButton
          label={`${row.name}, ${I18n.t('on_off')}`}
          role="switch"
          checked={row.onOff}
          picture={picture}
          onPress={() => screen.switchUnit(row)}
        />
      )}
      <View style={styles.text}>
        <CheckRow
          label={row.name}
          note={isOffline ? I18n.t('offline') : undefined}
          checked={screen.isRowChosen(row)}
          onPress={() => screen.toggleRow(row)}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  unit: { flexDirection: 'row', alignItems: 'center', paddingLeft: space.s },
  text: { flex: 1, marginLeft: -space.m },
  pale: { opacity: 0.5 },
});
