import { StyleSheet, View } from 'react-native';
import { I18n } from '../../core/I18n';
import type { PictureName } from '../../core/theme/pictures';
import { Button } from '../controls/Button';
import { Label } from '../look/Label';
import { Picture } from '../look/Picture';
import { palette } from '../look/palette';
import { space } from '../look/style';

type Props = {
  text: string;
  picture?: PictureName;
  action?: string;
  onAction?: () => void;
  /** Something stands below it and needs the room. */
  isCompact?: boolean;
};

/** What stands in place of a list that has nothing to show. */
export const Empty = ({ text, picture, action, onAction, isCompact }: Props) => (
  <View style={[styles.place, isCompact ? styles.compact : styles.spacious]}>
    {picture && <Picture name={picture} size={isCompact ? 40 : 64} colour={palette().muted} />}
    <Label colour="muted" style={styles.text}>
      {text}
    </Label>
    {!!action && <Button label={action} onPress={onAction} />}
  </View>
);

/** For a list that has no words of its own for being empty. */
export const NoData = ({ picture = 'ICON_EMPTY', ...props }: Omit<Props, 'text'>) => (
  <Empty {...props} picture={picture} text={I18n.t('toast10')} />
);

const styles = StyleSheet.create({
  place: { alignItems: 'center', justifyContent: 'center' },
  spacious: { flex: 1, minHeight: 280, gap: space.l, padding: space.xl },
  compact: { gap: space.s, paddingVertical: space.s },
  text: { textAlign: 'center' },
});
