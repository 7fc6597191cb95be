import { Empty } from '../../components/page/Empty';
import { I18n } from '../../core/I18n';

/** What a tab shows to somebody who has no home yet: the way to one. */
export const NoNetwork = ({ onPress }: { onPress: () => void }) => (
  <Empty
    picture="IE_ICON_HOME_TOP"
    text={I18n.t('first_network_tips')}
    action={I18n.t('page1_txt6')}
    onAction={onPress}
  />
);
