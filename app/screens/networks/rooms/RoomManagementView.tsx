import { StyleSheet, View } from 'react-native';
import { Button, PictureButton } from '../../../components/controls/Button';
import { ActionSheet } from '../../../components/dialogs/ActionSheet';
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog';
import { DeleteDialog } from '../../../components/dialogs/DeleteDialog';
import { NameDialog } from '../../../components/dialogs/NameDialog';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { SortableList } from '../../../components/lists/SortableList';
import { space } from '../../../components/look/style';
import { NoData } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import type { RoomManagement } from './RoomManagement';

export function RoomManagementView({ screen, state }: ViewOf<RoomManagement>) {
  const { rooms, sorted } = state;
  const title = I18n.t('home_details_txt3');
  if (sorted) {
    return (
      <Page title={title} right={I18n.t('add_home_txt1')} onRight={screen.saveOrder} scrolls={false}>
        <SortableList
          items={[...sorted]}
          keyOf={({ roomId }) => String(roomId)}
          nameOf={({ name }) => name}
          renderItem={({ name }) => (
            <View style={styles.name}>
              <Row label={name} />
            </View>
          )}
          onSort={screen.sort}
        />
      </Page>
    );
  }
  return (
    <Page
      title={title}
      footer={<Button label={I18n.t('add_room_txt1')} onPress={() => screen.open({ kind: 'add' })} />}
    >
      {rooms.length === 0 ? (
        <NoData picture="IE_ICON_HOME_TOP" />
      ) : (
        <Card>
          {rooms.map(room => {
            const openMenu = () => screen.open({ kind: 'menu', room });
            return (
              <View key={room.roomId} style={styles.room}>
                <View style={styles.name}>
                  <Row
                    label={room.name}
                    right={false}
                    onPress={() => screen.openMembers(room)}
                    onLongPress={openMenu}
                  />
                </View>
                <PictureButton label={`${I18n.t('edit')}, ${room.name}`} picture="HOME_ICON_MORE" onPress={openMenu} />
              </View>
            );
          })}
        </Card>
      )}
      <Dialogs screen={screen} state={state} />
    </Page>
  );
}

function Dialogs({ screen, state: { dialog } }: ViewOf<RoomManagement>) {
  if (!dialog) return null;
  const { close, open } = screen;
  const asked = I18n.t('modal_txt7');
  const naming = { title: asked, placeholder: asked, maxBytes: constant.GROUP_NAME_LENGTH, onClose: close };
  if (dialog.kind === 'add') return <NameDialog {...naming} onSave={screen.add} />;

  const { room } = dialog;
  switch (dialog.kind) {
    case 'menu':
      return (
        <ActionSheet
          title={room.name}
          actions={[
            { label: I18n.t('update_name'), picture: 'ICON_BIANJI', onPress: () => open({ kind: 'rename', room }) },
            {
              label: I18n.t('delete'),
              picture: 'ICON_DELETE',
              warns: true,
              onPress: () => open({ kind: 'delete', room }),
            },
            { label: I18n.t('sort'), picture: 'ICON_MOVE', onPress: () => screen.sort() },
          ]}
          onClose={close}
        />
      );
    case 'rename':
      return <NameDialog {...naming} value={room.name} onSave={name => screen.rename(room, name)} />;
    case 'delete':
      return <DeleteDialog what={room.name} onConfirm={() => screen.delete(room)} onClose={close} />;
    case 'notEmpty':
      return (
        <ConfirmDialog
          title={room.name}
          text={I18n.t('modal_txt18')}
          cancel={false}
          onConfirm={close}
          onClose={close}
        />
      );
  }
}

const styles = StyleSheet.create({
  room: { flexDirection: 'row', alignItems: 'center', paddingRight: space.xs },
  name: { flex: 1 },
});
