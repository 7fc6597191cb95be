/*
 * Finds out whether there is a newer app and starts its download. check() merely asks the mesh
 * module for the running version; the answer arrives as an event, upon which ask() queries the
 * server and, if the reply holds up, sets isUpdateApk. start() then uses the path that ask() left
 * in AppUpdateInfo. The listeners are set in mounted(), so it has to run before check() can have
 * an effect.
 */
import { Platform } from 'react-native';
import * as v from 'valibot';
import { HttpUtils } from '../../cloud/HttpUtils';
import { address } from '../../cloud/request';
import { constant } from '../../core/constant';
import { I18n } from '../../core/I18n';
import type { Screen } from '../../core/screen/Screen';
import { toastShort } from '../../core/screen/ToastUtil';
import { meshEvents, ZiRuzUdi } from '../../platform/mesh';
import { flag, number, orElse, readAs, text } from '../../platform/shapes';
import { AppUpdateInfo } from './AppUpdateInfo';

export type AppUpdateState = {
  /** There is a newer app. */
  isUpdateApk: boolean;
  /** In percent, while it is being fetched. */
  progress?: number;
};

const DOWNLOADING = 4;

/**
 * Every platform other than iOS counts as android here, a browser included.
 */
const osType = () => (Platform.OS === 'ios' ? 'ios' : 'android');

/** What is fetched gets installed: it must come from where nobody can swap it on the way. */
const isTrusted = (url: string) => /^https:\/\//i.test(url) || (osType() === 'ios' && /^itms-appss?:\/\//i.test(url));

/**
 * Loose, so that the other fields survive for the second reading with newerApp. A reply without a
 * newer app needn't carry any of them.
 */
const anyAnswer = v.looseObject({ exists: orElse(flag, false) });

/**
 * The address has no fallback, unlike the rest: without an acceptable one the reply doesn't count
 * as an update.
 */
const newerApp = v.object({
  downloadUrl: v.pipe(text, v.check(isTrusted)),
  force: orElse(flag, false),
  major: orElse(number, 0),
  minor: orElse(number, 0),
  revision: orElse(number, 0),
});

/** Asks whether there is a newer app, and has the mesh module fetch and install it. */
export class AppUpdate {
  constructor(private readonly screen: Screen<undefined, AppUpdateState>) {}

  mounted() {
    this.screen.listen(meshEvents, 'version', version => this.ask(version));
    // In any state but downloading the percentage is cleared, which also lets start() run again.
    this.screen.listen(meshEvents, 'dowanloadApk', ({ state, progress }) =>
      this.screen.setState(state === DOWNLOADING ? { isUpdateApk: true, progress } : { progress: undefined }),
    );
  }

  check = () => ZiRuzUdi.getVersion();

  private async ask(version: string) {
    AppUpdateInfo.APP_CURRENT_VERSION = version;
    const query = address`v3/appUpgrade?appName=${constant.APP_NAME}&osType=${osType()}&version=${version}`;
    const reply = await HttpUtils.newGet(constant.DOVRATEK_BASE_URL + query, anyAnswer);
    const newer = reply?.exists && readAs(newerApp, reply, 'app update');
    if (!newer) return;
    AppUpdateInfo.APP_UPDATE_PATH = newer.downloadUrl;
    AppUpdateInfo.APP_UPDATE_FORCE = newer.force;
    // Parts 2, 0 and 5 become 2.0.5; a missing part counts as 0.
    AppUpdateInfo.APP_UPDATE_VERSION = [newer.major, newer.minor, newer.revision].join('.');
    this.screen.setState({ isUpdateApk: true });
  }

  /**
   * A percentage, even 0, means that a download is under way, so a second press does nothing.
   */
  start = () => {
    if (this.screen.state.progress !== undefined) return;
    toastShort(I18n.t('app_update_tips2'));
    ZiRuzUdi.goToMarket(AppUpdateInfo.APP_UPDATE_PATH, osType());
  };
}
