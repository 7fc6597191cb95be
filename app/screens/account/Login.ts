import { ServerErrorWords, submitLogin } from '../../cloud/account';
import { HttpUtils } from '../../cloud/HttpUtils';
import { hasOwnServer } from '../../core/cloudUse';
import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { appEvents } from '../../core/events';
import { editHomes } from '../../core/home/homes';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import { toastShort } from '../../core/screen/ToastUtil';
import { leaveDemo } from '../../mesh/demo/demoHome';
import { leaveHome } from '../../mesh/joinHome';
import { ZiRuzUdi } from '../../platform/mesh';
import { type LoginFault, type LoginFields, LoginScreen } from '../common/login/LoginScreen';

const IPV4 = /^(?:(?:25[0-5]|2[0-4]\d|1\d\d|[1-9]?\d)(?:\.(?!$)|$)){4}$/;
/** Its last part begins with a letter: digits alone would be read as an address. */
const HOST_NAME = /^(?:[a-z\d](?:[a-z\d-]*[a-z\d])?\.)*[a-z](?:[a-z\d-]*[a-z\d])?$/i;

/** The phone begins anew with the account: in no home, and without the homes of the user before. */
function beginAnew() {
  const netId = SyncStorage.getText('using');
  leaveHome();
  leaveDemo();
  if (netId) {
    ZiRuzUdi.clearStoreAll();
    ZiRuzUdi.clearMeshGroupNameInfo(netId);
    ZiRuzUdi.clearFingerPrint(netId);
  }
  // On the customer's own server the phone's copy is the master.
  if (constant.THEME_UID !== constant.SELF_THEME_UID)
    editHomes(homes => homes.splice(0, homes.length, ...homes.filter(home => !home.isInAccount)));
  appEvents.emit('create', HomeChange.REMOVED);
}

/** The cloud account of the themes whose homes can be reached from afar. */
export class Login extends LoginScreen {
  readonly asksForServer = hasOwnServer();
  readonly nameTexts = { hint: 'please_input_name', missing: 'please_input_phone' } as const;

  mounted() {
    constant.PING_STATUS = 0;
    this.setState({ name: SyncStorage.getText('phone') });
  }

  protected faultOf(fields: LoginFields): LoginFault | undefined {
    const { ip } = fields;
    if (!this.asksForServer || IPV4.test(ip) || HOST_NAME.test(ip)) return super.faultOf(fields);
    return { field: 'ip', text: ip ? 'server_address_fault' : 'gateway_tips1' };
  }

  protected async login({ ip, name, password }: LoginFields): Promise<LoginFault | undefined> {
    const reply = await submitLogin(name, password, ip);
    const { error } = reply ?? {};
    if (error?.includes(ServerErrorWords.USER_NOT_FOUND)) return { field: 'name', text: 'user_not_found' };
    if (error?.includes(ServerErrorWords.USER_PASSWORD_ERROR)) return { field: 'password', text: 'user_pwd_error' };

    if (!reply) toastShort(I18n.t('check_net'));
    else if (error !== undefined) toastShort(error || I18n.t('login_failed'));
    else await this.finish();
    return undefined;
  }

  private async finish() {
    beginAnew();
    this.setState({ password: '' });
    // Without an answer the list is empty, which is news too.
    if (!(await HttpUtils.getHomeList())) appEvents.emit('home_list', 0);
    this.navigation.goBack();
  }
}
