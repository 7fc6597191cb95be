/*
 * Passes the screen and its state to the shared new-group page, titled from the route.
 */
import type { ViewOf } from '../../../components/page/ScreenHost';
import { NewGroupPage } from '../../common/writes/NewGroupPage';
import type { ChooseDevice } from './ChooseDevice';

export const ChooseDeviceView = (view: ViewOf<ChooseDevice>) => (
  <NewGroupPage title={view.screen.params.name} {...view} />
);
