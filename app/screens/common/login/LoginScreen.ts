import { HttpUtils } from '../../../cloud/HttpUtils';
import { I18n } from '../../../core/I18n';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import type { PictureName } from '../../../core/theme/pictures';
import type { TextKey } from '../../../i18n/en';

/** The requests have time limits of their own; together they stay below. */
const OVERLAY_MS = 30_000;

export type LoginFields = { ip: string; name: string; password: string };

/** What is wrong, and the field at which it stands. */
export type LoginFault = { field: keyof LoginFields; text: TextKey };

/** A form that logs in to an account. Its view is `LoginView`. */
export abstract class LoginScreen<Params = undefined> extends Screen<Params, LoginFields & { fault?: LoginFault }> {
  state: LoginFields & { fault?: LoginFault } = { ip: '', name: '', password: '' };

  readonly title: TextKey = 'login';
  /** Stands above the form. */
  readonly logo?: PictureName;
  /** The form also asks for the address of the server. */
  readonly asksForServer: boolean = false;
  /** What the account's field shows while it is empty, and what it says when it is left so. */
  abstract readonly nameTexts: { hint: TextKey; missing: TextKey };

  private isRunning = false;

  /** Asks the server, and does what follows. It tells of a failure itself, unless that is the fault of a field. */
  protected abstract login(fields: LoginFields): Promise<LoginFault | undefined>;

  protected faultOf({ name, password }: LoginFields): LoginFault | undefined {
    if (!name) return { field: 'name', text: this.nameTexts.missing };
    return password ? undefined : { field: 'password', text: 'please_input_pwd' };
  }

  /** The answer may change the account: it has to find the form still there. */
  backPressed() {
    return this.isRunning;
  }

  edit(field: keyof LoginFields, text: string) {
    this.setState({ [field]: text, fault: undefined });
  }

  async submit() {
    if (this.isRunning) return;
    const fields = { ip: this.state.ip.trim(), name: this.state.name.trim(), password: this.state.password };
    const fault = this.faultOf(fields);
    if (fault) return this.refuseEntry({ fault });

    this.isRunning = true;
    const hideLoading = this.showLoading(OVERLAY_MS, 'loading_tip3');
    try {
      if (!(await HttpUtils.getNetInfo())) return toastShort(I18n.t('check_net'));
      const wrong = await this.login(fields);
      if (wrong) this.refuseEntry({ fault: wrong });
    } finally {
      hideLoading();
      this.isRunning = false;
    }
  }
}
