import { StyleSheet, View } from 'react-native';
import type { PictureName } from '../../core/theme/pictures';
import { Button } from '../controls/Button';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { space } from '../look/style';

type Props = { text: string; picture?: PictureName; action?: string; onAction?: () => void };

/** What stands in place of a list that has nothing to show. */
export const Empty = ({ text, picture, action, onAction }: Props) => (
  <View style={styles.place}>
    {picture && <Picture name={picture} size={64} colour={palette().muted} />}
    <Label colour="muted" style={styles.text}>
      {text}
    </Label>
    {!!action && <Button label={action} onPress={onAction} />}
  </View>
);

const styles = StyleSheet.create({
  place: { flex: 1, minHeight: 280, alignItems: 'center', justifyContent: 'center', gap: space.l, padding: space.xl },
  text: { textAlign: 'center' },
});
