import { Touch } from '../../../components/controls/Touch';
import { Picture } from '../../../components/look/Picture';
import { CardHead, cardGround, cardName, cardStyles, type HeadProps } from './CardHead';

/** What has a screen of its own. */
export const LinkCard = ({ onPress, ...head }: HeadProps & { onPress: () => void }) => (
  <Touch label={cardName(head)} onPress={onPress} style={[cardStyles.card, cardStyles.head, cardGround(head)]}>
    <CardHead {...head}>
      <Picture name="ARROW_ICON_RIGHT" size={20} />
    </CardHead>
  </Touch>
);
