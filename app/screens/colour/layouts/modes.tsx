/*
 * Draws the cards for what a lamp plays by itself, for its part in a scene and for colour picking
 * by camera. ModesCard chooses one layout by product and by the route the screen was opened from,
 * and the first match wins. The cards keep no state of their own: they mark the running or checked
 * choice from the state of ColorControl and hand each press back to the screen. The number that a
 * grid passes on differs by layout: a position in a list, a mode key or a scene id.
 */
import { NameDialog } from '../../../components/dialogs/NameDialog';
import { Card } from '../../../components/lists/Card';
import { ChoiceGrid } from '../../../components/lists/ChoiceGrid';
import { Row } from '../../../components/lists/Row';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { durationText } from '../../../core/durationText';
import { I18n } from '../../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../../core/products/DeviceFunctionByPidCidUtil';
import { skyScenes } from '../../../core/products/skyScenes';
import type { ColorControl } from '../ColorControl';
import { loopsOf } from '../loops';
import { hasNamedModes, modeOfLight, NAMED_MODE_LEVEL, sceneModes } from '../sceneModes';

type Props = ViewOf<ColorControl>;

/** What the lamp plays by itself; most of it only where a lamp is controlled for its own sake. */
export function ModesCard({ screen, state }: Props) {
  const { pid, cid } = state;
  const { router, isGroup } = screen.params;
  const isOwnControl = router === 'Page2' || router === 'RoomDevice';
  // Stands before the other cases, so a skylight gets its scenes or, on the route SceneDetails,
  // nothing, even if a later test would match too.
  if (is.isSkylight(pid, cid)) return router !== 'SceneDetails' && <SkyScenes screen={screen} state={state} />;
  if (isOwnControl && hasNamedModes()) return <NamedModes screen={screen} state={state} />;
  if (isOwnControl && is.isFyrDal(pid, cid)) return <SceneModes screen={screen} state={state} />;

  // The order of pushing matters: the index of a choice becomes its key and later the value of
  // `loop`. A lamp with all three runs has colour at 0, both at 1 and white at 2, and whatever is
  // pushed after them starts at 3.
  const choices: { name: string; start: () => void }[] = [];
  if (isOwnControl) {
    for (const loop of loopsOf(pid, cid, isGroup)) {
      choices.push({ name: loop.text ? I18n.t(loop.text) : 'RGB', start: () => screen.startLoop(loop) });
    }
    if (is.isRGB2(pid, cid)) choices.push({ name: 'RGB', start: () => screen.startSingleLoop() });
  }
  // Not tied to isOwnControl, so the demo is offered on other routes as well, where it is then
  // choice 0.
  if (is.isTempDemo(pid, cid)) choices.push({ name: I18n.t('temperature_demo'), start: () => screen.startDemo() });
  if (choices.length === 0) return null;
  // Four choices stand two by two; any other number fills a single row, so three choices take
  // three columns.
  return (
    <Card title={I18n.t('mode')}>
      <ChoiceGrid
        choices={choices.map(({ name }, key) => ({ key, name, picture: 'RGB_CW_ICON', isRunning: key === state.loop }))}
        columns={choices.length === 4 ? 2 : choices.length}
        onPress={loop => {
          // The key is the index, so it finds the function to start. The same index goes into
          // `loop`, which marks the running choice here and makes isColourIdle and isWhiteIdle
          // true for the panels.
          choices[loop].start();
          screen.setState({ loop });
        }}
      />
    </Card>
  );
}

/**
 * The keys are given before slice(1) drops the first entry, so the first choice shown has key 1
 * and each key still is the index in sceneModes. Slicing first would shift every mode by one.
 */
const SceneModes = ({ screen, state }: Props) => (
  <Card title={I18n.t('mode')}>
    <ChoiceGrid
      choices={sceneModes.map(({ text }, key) => ({ key, name: I18n.t(text), isRunning: key === state.mode })).slice(1)}
      columns={3}
      onPress={mode => screen.playMode(mode)}
    />
  </Card>
);

function NamedModes({ screen, state }: Props) {
  const { level, white, namedModes, renamed } = state;
  // The checked mode is worked out from the light and not remembered: at any level other than
  // NAMED_MODE_LEVEL, or while the white is unknown, nothing is checked.
  const shown = white && level === NAMED_MODE_LEVEL ? modeOfLight(white) : undefined;
  // `renamed` doubles as the switch of the dialog: a long press puts the mode found by its key
  // there, and clearing it on close takes the dialog away.
  return (
    <Card title={I18n.t('mode')}>
      <ChoiceGrid
        choices={namedModes.map(mode => ({ ...mode, isChecked: mode.key === shown }))}
        columns={4}
        onPress={key => screen.playNamedMode(key)}
        onLongPress={key => screen.setState({ renamed: namedModes.find(mode => mode.key === key) })}
      />
      {renamed && (
        <NameDialog
          title={I18n.t('modal_txt7')}
          value={renamed.name}
          onSave={name => screen.rename(name)}
          onClose={() => screen.setState({ renamed: undefined })}
        />
      )}
    </Card>
  );
}

/**
 * The keys are scene ids and not positions, so for these lamps `mode` is compared with an id,
 * while SceneModes compares it with an index.
 */
const SkyScenes = ({ screen, state }: Props) => (
  <Card title={I18n.t('mode')}>
    <ChoiceGrid
      choices={skyScenes().map(({ sceneId, name }) => ({ key: sceneId, name, isRunning: sceneId === state.mode }))}
      columns={2}
      onPress={scene => screen.recallSkyScene(scene)}
    />
  </Card>
);

/** How the lamp joins in a scene. */
export function SceneMemberCard({ screen, state }: Props) {
  const { transitionTime, delayTime, sceneMode, namedModes, pid, cid } = state;
  // A name is looked up for modes above 0 only. When none is found the row falls back to the text
  // in sceneModes, and past the end of that list to "default".
  const modeName = hasNamedModes() && sceneMode > 0 ? namedModes.find(({ key }) => key === sceneMode)?.name : undefined;
  return (
    <Card>
      <Row
        label={I18n.t('switch_light_time')}
        value={durationText(transitionTime)}
        onPress={() => screen.editTime('transitionTime')}
      />
      <Row
        label={I18n.t('scene_delay_time')}
        value={durationText(delayTime)}
        onPress={() => screen.editTime('delayTime')}
      />
      {is.isFyrDal(pid, cid) && (
        <Row
          label={I18n.t('mode')}
          value={modeName ?? I18n.t(sceneModes[sceneMode]?.text ?? 'default')}
          onPress={() => screen.chooseSceneMode()}
        />
      )}
    </Card>
  );
}

/**
 * The numbers match the tabs of ColorPick, which takes 0 for white and anything else for a hue. A
 * lamp with both abilities gets both rows.
 */
export const CameraCard = ({ screen, state }: Props) => (
  <Card>
    {state.isCtl && (
      <Row label={I18n.t('color_temperature_matching')} picture="ICON_CAMERA" onPress={() => screen.openColorPick(0)} />
    )}
    {state.isHsl && (
      <Row label={I18n.t('color_picking')} picture="ICON_CAMERA" onPress={() => screen.openColorPick(1)} />
    )}
  </Card>
);
