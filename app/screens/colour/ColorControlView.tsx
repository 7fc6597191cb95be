/*
 * Puts the layout that suits the lamp on a page titled with the route's `name`. Lamps that
 * `isVestrel` accepts also get a title bar button, which flips `isProfessional` in the screen's
 * state; `VestrelLayout` picks its half by the same flag.
 */
import { Page } from '../../components/page/Page';
import type { ViewOf } from '../../components/page/ScreenHost';
import { I18n } from '../../core/I18n';
import { DeviceFunctionByPidCidUtil as is } from '../../core/products/DeviceFunctionByPidCidUtil';
import type { ColorControl } from './ColorControl';
import { StandardLayout } from './layouts/StandardLayout';
import { VestrelLayout } from './layouts/VestrelLayout';

export function ColorControlView(view: ViewOf<ColorControl>) {
  const { screen, state } = view;
  const { name } = screen.params;
  if (!is.isVestrel(state.pid, state.cid)) {
    return (
      <Page title={name}>
        <StandardLayout {...view} />
      </Page>
    );
  }
  // The button names where it leads: it reads `quit` while the professional mode is on.
  return (
    <Page
      title={name}
      part={state.isProfessional ? 'professional' : 'simple'}
      right={I18n.t(state.isProfessional ? 'quit' : 'professional_Mode')}
      onRight={() => screen.setState({ isProfessional: !state.isProfessional })}
    >
      <VestrelLayout {...view} />
    </Page>
  );
}
