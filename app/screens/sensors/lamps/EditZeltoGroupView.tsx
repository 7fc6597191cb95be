import type { ViewOf } from '../../../components/page/ScreenHost';
import { I18n } from '../../../core/I18n';
import { NewGroupPage } from '../../common/writes/NewGroupPage';
import type { EditZeltoGroup } from './EditZeltoGroup';

export const EditZeltoGroupView = (view: ViewOf<EditZeltoGroup>) => (
  <NewGroupPage title={I18n.t('edit_group')} {...view} />
);
