import { dormant } from '../i18n/dormant';
import { en } from '../i18n/en';
import { ja } from '../i18n/ja';
import { zhHans } from '../i18n/zhHans';
import { zhHant } from '../i18n/zhHant';
import { I18n } from './I18n';

beforeEach(() => I18n.setLocale('en-US'));

test.each([
  ['zh-Hans-US', zhHans],
  ['zh-Hans-CN', zhHans],
  ['zh-CN', zhHans],
  ['zh-Hant-US', zhHant],
  ['zh-Hant-HK', zhHant],
  ['zh-TW', zhHant],
  ['zh-HK', zhHant],
  ['ja', ja],
  ['ja-JP', ja],
  ['en-US', en],
  ['zh', en],
  ['zh-SG', en],
  ['fr-FR', en],
])('the locale %s has its table', async (locale, table) => {
  await I18n.setLocale(locale);
  expect(I18n.t('bottom1')).toBe(table.bottom1);
});

test('a key without a text in the language reads in English', async () => {
  await I18n.setLocale('ja-JP');
  expect(I18n.t('save_sort')).toBe(dormant.save_sort);
  expect(I18n.t('update_info')).toBe('');
});

test.each([
  [1, 'zh-Hans-US', true],
  [2, 'en-US', false],
  [3, 'zh-Hant-US', true],
])('language %i is %s', async (language, locale, chinese) => {
  await I18n.setLanguage(language);
  expect(I18n.locale).toBe(locale);
  expect(I18n.language()).toBe(language);
  expect(I18n.isChinese()).toBe(chinese);
});

test('an unknown language number changes nothing', async () => {
  await I18n.setLocale('ja-JP');
  await I18n.setLanguage(0);
  expect(I18n.locale).toBe('ja-JP');
});

test('the language that was chosen last stays, whichever texts arrive first', async () => {
  await Promise.all([I18n.setLocale('ja-JP'), I18n.setLocale('en-US')]);
  expect([I18n.locale, I18n.t('bottom1')]).toEqual(['en-US', en.bottom1]);
});

describe.each(Object.entries({ en, zhHans, zhHant, ja }))('the table %s', (_, texts) => {
  test('tells the texts apart that screens compare', () => {
    const septum = [
      texts.sensitivity,
      texts.admission_sensitivity,
      texts.detection_range,
      texts.departure_delay_setting,
      texts.admission_filter_time,
      texts.entry_distance_indentation_setting,
      texts.probe_the_shielding_distance,
      texts.blockade_time,
    ];
    const zelto = [texts.detection_range_zelto, texts.delay_time_zelto, texts.sense_high_low];
    const markers = [texts.page1_txt1, texts.nothing, texts.never, texts.all_day, texts.please_select, texts.net_work];
    for (const group of [septum, zelto, markers]) expect(new Set(group).size).toBe(group.length);
  });

  test('names the limits that the app applies', () => {
    expect(texts.toast11).toContain('4');
    expect(texts.choose_device_over_tips1).toContain('16');
    expect(texts.choose_device_over_tips2).toContain('8');
    expect(texts.choose_device_over_tips7).toContain('7');
    expect(texts.network_error_toast2).toContain('20');
    expect(texts.orvine_bind_tips1).toContain('96');
    expect(texts.please_enter_time_tips1).toContain('60');
    expect(texts.please_enter_time_tips2).toContain('30');
  });
});

test('texts read right beside the values that screens join them with', () => {
  const joined = (texts: typeof en | typeof zhHans | typeof ja) => [
    `3${texts.air_tips1}`,
    `${texts.temperature_tips1}(0-100)`,
    `${texts.panel_switch}2${texts.number_of_keystrokes_per_keystroke}`,
    `${texts.edit_sensor_tips1}Hall？`,
    texts.name.length - texts.name.trimEnd().length,
  ];
  expect(joined(en)).toEqual([
    '3 Devices',
    'Please enter temperature:(0-100)',
    'Switch2The number of',
    'Do you want to delete Hall？',
    7,
  ]);
  expect(joined(zhHans)).toEqual(['3个设备', '请输入色温:(0-100)', '按键2的按键次数', '确定要删除Hall？', 7]);
  expect(joined(zhHant)).toEqual(['3個設備', '請輸入色溫:(0-100)', '按鍵2的按鍵次數', '確定要刪除Hall？', 7]);
  expect(joined(ja)).toEqual([
    '3個のデバイス',
    '色温度を入力してください:(0-100)',
    'キー2のキー数',
    '削除の確認：Hall？',
    7,
  ]);
});
