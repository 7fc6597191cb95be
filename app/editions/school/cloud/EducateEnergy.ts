import type { Reply } from '../../../cloud/request';
import { I18n } from '../../../core/I18n';
import { SyncStorage } from '../../../core/SyncStorage';
import { toastShort } from '../../../core/screen/ToastUtil';
import { type LoginFields, LoginScreen } from '../../../screens/common/login/LoginScreen';
import { accepted, SchoolUtil } from './SchoolUtil';

/** For all three requests. They would go on trying for longer than anybody waits. */
const PATIENCE_MS = 20_000;

/** Logs in to the school cloud, and leads on to the gateway of the classroom in the user's school. */
export class EducateEnergy extends LoginScreen {
  readonly title = 'energy_management';
  readonly logo = 'SCHOOL_LOGO_ICON';
  readonly nameTexts = { hint: 'please_input_account', missing: 'please_input_account' } as const;

  mounted() {
    this.setState({ name: SyncStorage.getText('educateLoginName') });
  }

  protected async login({ name, password }: LoginFields) {
    const ask = this.beginAsking();
    const user = await ask(SchoolUtil.educateLogin(name, password));
    if (!user) return undefined;
    SyncStorage.putValue('educateLoginName', name);

    const memberships = await ask(SchoolUtil.getSchools());
    const schoolUid = memberships?.schoolUsers[0]?.schoolUid;
    if (memberships && !schoolUid) toastShort(I18n.t('educate_tips1'));
    if (!schoolUid) return undefined;

    const school = await ask(SchoolUtil.getSchoolName(schoolUid));
    if (school) this.navigation.navigate('EducateGateway', { uid: user.uid, schoolUid, name: school.name });
    return undefined;
  }

  /** An answer that comes too late is none; one that comes after the screen has gone isn't even mentioned. */
  private beginAsking() {
    let isOpen = true;
    const givenUp = new Promise<undefined>(resolve => this.after(PATIENCE_MS, () => resolve(undefined)));
    this.untilEnd(() => {
      isOpen = false;
    });
    return async <Fields>(request: Promise<Reply<Fields> | undefined>) => {
      const reply = await Promise.race([request, givenUp]);
      return isOpen ? accepted(reply) : undefined;
    };
  }
}
