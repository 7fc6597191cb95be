import { StyleSheet, View } from 'react-native';
import { Button } from '../../components/controls/Button';
import { TextField } from '../../components/controls/TextField';
import { Touch } from '../../components/controls/Touch';
import { Grid } from '../../components/lists/Grid';
import { Label } from '../../components/look/Label';
import { SceneIcon } from '../../components/look/Picture';
import { palette } from '../../components/look/palette';
import { radius, space } from '../../components/look/style';
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { countText } from '../../core/numberTexts';
import { sceneIcons } from '../../core/theme/sceneIcons';
import type { EditScene } from './EditScene';

export function EditSceneView({ screen, state: { name, icon, fault } }: ViewOf<EditScene>) {
  const isNew = !screen.params.scene;
  return (
    <Page
      title={I18n.t(isNew ? 'add_scene' : 'edit_scene')}
      footer={<Button label={I18n.t(isNew ? 'next_step' : 'modal_txt2')} onPress={screen.confirm} />}
    >
      <TextField
        label={I18n.t('button_setting11')}
        titled
        clearable
        placeholder={I18n.t('edit_name')}
        value={name}
        fault={fault}
        onChange={screen.setName}
      />
      <View role="radiogroup" aria-label={I18n.t('scene_icon')} style={styles.icons}>
        <Label kind="note" colour="muted" aria-hidden style={styles.caption}>
          {I18n.t('scene_icon')}
        </Label>
        <Grid columns={4}>
          {sceneIcons.map((path, at) => (
            <IconCell key={path} icon={at} isChosen={at === icon} onPress={() => screen.setState({ icon: at })} />
          ))}
        </Grid>
      </View>
    </Page>
  );
}

function IconCell({ icon, isChosen, onPress }: { icon: number; isChosen: boolean; onPress: () => void }) {
  const { card, accent, text, onAccent } = palette();
  return (
    <Touch
      label={`${I18n.t('scene_icon')}, ${countText(icon + 1, sceneIcons.length)}`}
      role="radio"
      checked={isChosen}
      onPress={onPress}
      style={[styles.cell, { backgroundColor: isChosen ? accent : card }]}
    >
      <SceneIcon icon={icon} form={isChosen ? 'chosen' : 'offered'} colour={isChosen ? onAccent : text} />
    </Touch>
  );
}

const styles = StyleSheet.create({
  icons: { gap: space.s },
  caption: { paddingHorizontal: space.m },
  cell: { aspectRatio: 1, alignItems: 'center', justifyContent: 'center', borderRadius: radius.card },
});
