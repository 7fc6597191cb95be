/*
 * Reads the lock hours of a panel, lets the user change them, and writes them back on saving. An
 * answer is split into an on/off state and a period, which the view edits apart; saving joins them
 * into one set of hours again. It sends those along with the state that puts them into force, and
 * leaves the screen only if the writes succeed.
 */
import { isDemo } from '../../../core/constant/modes';
import { appEvents } from '../../../core/events';
import { I18n } from '../../../core/I18n';
import type { Routes } from '../../../core/screen/routes';
import { Screen } from '../../../core/screen/Screen';
import { toastShort } from '../../../core/screen/ToastUtil';
import { deviceWrite, verdictOf } from '../../../devices/confirmed';
import { type LockTime, SwitchUtil } from '../../../devices/SwitchUtil';
import { allDay, type DayPeriod, periodBetween, windowOf } from '../../common/period/period';
import { askAll } from '../../common/reading/askAll';
import { DeviceValues } from '../../common/reading/DeviceValues';
import { hearDevice } from '../../common/reading/hearDevice';
import { brandWrite } from '../../common/settings/brandWrites';
import { writeAndTell } from '../../common/writes/writeAll';

const NEVER: LockTime = [0, 0, 0, 0];
const ALWAYS: LockTime = [0, 0, 24, 0];
/** The state that puts the hours into force. */
const BY_HOURS = 255;

/**
 * Arrays are compared by their text, such as "0,0,24,0", since two with equal numbers are still
 * different objects. Undefined matches no hours.
 */
const isSame = (one: LockTime | undefined, other: LockTime) => String(one) === String(other);

/** The child lock of a wall panel. Whether it is on is told by its hours alone. */
export class LockSetting extends Screen<Routes['LockSetting']> {
  state = {};

  readonly values = new DeviceValues<{ isLocked: boolean; period: DayPeriod }>(this);

  mounted() {
    const { btAddr } = this.params;
    hearDevice(this, btAddr, appEvents, {
      switch_lock_time: ({ data }) => {
        const time = SwitchUtil.readLockTime(data);
        if (!time) return;
        this.values.read({
          isLocked: !isSame(time, NEVER),
          period: isSame(time, ALWAYS) ? allDay : periodBetween(...time),
        });
      },
    });
    this.ask();
  }

  private ask() {
    const { btAddr } = this.params;
    const question = deviceWrite(
      btAddr,
      () => SwitchUtil.getLockTime(btAddr),
      'switch_lock_time',
      ({ data }) => SwitchUtil.readLockTime(data) !== undefined,
    );
    askAll(this, [question]);
  }

  get period() {
    return this.values.now.period ?? allDay;
  }

  /** From 00:00 to 00:00 is the whole day. */
  choosePeriod = (period: DayPeriod) => this.values.choose({ period: periodBetween(...windowOf(period)) });

  save = async () => {
    const { btAddr } = this.params;
    const { isLocked } = this.values.now;
    // Outside demo mode a choice alone isn't enough to save: the panel must have told its hours
    // first. Until it has, saving only asks again and tells the user.
    if (!isDemo() && this.values.asRead.isLocked === undefined) {
      this.ask();
      return toastShort(I18n.t('panel_unanswered'));
    }
    if (isLocked === undefined) return;
    const hours = windowOf(this.period);
    // All zeros stand for unlocked, so a locked whole day that comes out as 0,0,0,0 is sent as
    // 0,0,24,0 instead. A window of 8,0,18,0 goes out unchanged, and unlocking sends zeros
    // whatever the period.
    const time = !isLocked ? NEVER : isSame(hours, NEVER) ? ALWAYS : hours;
    const writes = [
      brandWrite(btAddr, 73, () => SwitchUtil.setLock(btAddr, BY_HOURS)),
      deviceWrite(
        btAddr,
        () => SwitchUtil.setLockTime(btAddr, ...time),
        'switch_lock_time',
        ({ data }) => {
          // Some panels answer with their hours, others with a status alone
          const held = SwitchUtil.readLockTime(data);
          return held ? isSame(held, time) : verdictOf(data[1]);
        },
      ),
    ];
    if (await writeAndTell(this, writes)) this.navigation.goBack();
  };
}
