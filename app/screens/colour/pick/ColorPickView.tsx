/*
 * Shows the camera's picture until something is picked, then a field of the picked colour with
 * sliders to correct it. ColorPick holds the state and the timing; this view hands it the camera,
 * the size of the preview and the touches, and draws what comes back. Whether white or a hue is
 * being matched is fixed when the screen opens, and it decides the title, the note and the slider.
 */
import { StyleSheet, View } from 'react-native';
import { CameraAccess } from '../../../components/camera/CameraAccess';
import { cct2color } from '../../../components/colour/CIE1931/blackBody';
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/Switch';
import { Card } from '../../../components/lists/Card';
import { palette } from '../../../components/look/palette';
import { radius } from '../../../components/look/style';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { degreesText } from '../../../core/numberTexts';
import { Camera } from '../../../platform/camera';
import { HueSlider, LevelSlider, WhiteSlider } from '../sliders';
import type { ColorPick } from './ColorPick';

type Props = ViewOf<ColorPick>;

export function ColorPickView({ screen, state }: Props) {
  const { isWhite, white } = screen;
  const { isPicked, canPick, onOff, level, temperature, hue } = state;
  // White light has no colour of its own in the state, so it is made from the temperature; a hue
  // comes with the colour that the camera read or that setHue worked out.
  const colour = isWhite ? cct2color(white.toKelvin(temperature)) : state.colour;
  // The sliders wait for isPicked because each look of the camera overwrites the same values. The
  // preview leaves the page at that moment. After a retry it is mounted again, and its onLayout,
  // through previewShown, is what sets the camera looking once more.
  return (
    <Page
      title={I18n.t(isWhite ? 'color_temperature_matching' : 'color_picking')}
      scrolls={false}
      footer={
        <>
          <Card>
            <SwitchRow
              label={I18n.t('on_off')}
              note={isWhite ? `CCT ${white.format(temperature)}` : `H: ${degreesText(hue)}`}
              value={onOff}
              onChange={on => screen.turn(on)}
              picture={<View style={[styles.colour, { backgroundColor: colour, borderColor: palette().track }]} />}
            />
            {isPicked && isWhite && (
              <WhiteSlider
                value={temperature}
                scale={white}
                onChange={(value, type) => screen.setTemperature(value, type)}
              />
            )}
            {isPicked && !isWhite && <HueSlider value={hue} onChange={(value, type) => screen.setHue(value, type)} />}
            {isPicked && <LevelSlider value={level} onChange={(value, type) => screen.setLevel(value, type)} />}
          </Card>
          {isPicked ? (
            <Button label={I18n.t('retry')} onPress={() => screen.retry()} />
          ) : (
            <Button
              label={I18n.t(isWhite ? 'matching' : 'pick_up')}
              disabled={!canPick}
              onPress={() => screen.pick()}
            />
          )}
        </>
      }
    >
      {isPicked ? (
        <View style={[styles.preview, { backgroundColor: colour }]} />
      ) : (
        <CameraAccess reason={I18n.t('permission_tips7')}>
          <Preview screen={screen} state={state} />
        </CameraAccess>
      )}
    </Page>
  );
}

/** What the camera sees; a touch chooses the point to read. */
const Preview = ({ screen, state }: Props) => (
  <View
    style={styles.preview}
    onLayout={({ nativeEvent: { layout } }) => screen.previewShown(layout.width, layout.height)}
    onStartShouldSetResponder={() => true}
    onResponderRelease={({ nativeEvent }) => screen.aim({ x: nativeEvent.locationX, y: nativeEvent.locationY })}
  >
    <View style={styles.camera}>
      <Camera
        ref={camera => {
          // React calls this with null when the preview goes, so the screen holds a camera only
          // while one is mounted; a look without one yields no picture.
          screen.camera = camera;
        }}
      />
    </View>
    {!screen.isWhite && state.target && (
      <View style={[styles.target, { left: state.target.x - TARGET / 2, top: state.target.y - TARGET / 2 }]} />
    )}
  </View>
);

/**
 * Width of the ring round the target. Half of it is taken off each coordinate, so a target at x
 * 195 puts the left edge at 163 and the centre on the point that is read.
 */
const TARGET = 64;

/**
 * Stands after TARGET because the styles read it as the module loads. The camera and the ring take
 * no touches, so locationX and locationY are measured from the preview itself, as the target is.
 */
const styles = StyleSheet.create({
  colour: { width: 40, height: 40, borderRadius: radius.round, borderWidth: 1 },
  preview: { flex: 1, overflow: 'hidden' },
  camera: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  target: {
    position: 'absolute',
    pointerEvents: 'none',
    width: TARGET,
    height: TARGET,
    borderRadius: TARGET / 2,
    borderWidth: 3,
    borderColor: '#ffffff',
    boxShadow: '0 0 6px #000000a0',
  },
});
