import { CurtainIconUtil } from './CurtainIconUtil';
import { DeviceIconUtil } from './DeviceIconUtil';

const row = { isHsl: false, isCtl: false, isLevel: false, onOff: false, apperanceType: 'light', cid: 32771 };
const panel = { ...row, apperanceType: 'switch' };

test.each([
  ['a group, whatever it can do', { ...row, isGroup: true, isHsl: true, onOff: true }, 'LAMPGROUP_ICON_ON'],
  ['a colour lamp before its other abilities', { ...row, isHsl: true, isCtl: true, onOff: true }, 'LAMP_ICON_RGB_PRE'],
  ['a lamp that is off', { ...row, isLevel: true }, 'LAMP_ICON_BRIGHT_NOR'],
  ['a group of curtains', { ...row, apperanceType: 'curtain', isGroup: true }, 'HOME_ICON_CHUANG'],
  ['a panel of five keys', { ...panel, pid: 123 }, 'MBKG6_ICON'],
  ['a remote of six keys', { ...panel, pid: 127 }, 'SHEBEI_YKQ_ICON6'],
  ['a remote of four keys', { ...panel, pid: 132 }, 'MBKG4_YKQ_ICON'],
  ['a panel of one key', { ...panel, pid: 20 }, undefined],
  ['an unknown panel', { ...panel, pid: 60000 }, undefined],
  ['a gateway', { ...row, apperanceType: 'gateway' }, undefined],
])('%s', (_name, look, picture) => {
  expect(DeviceIconUtil.initImg(look)).toBe(picture);
});

test('curtains that open sideways differ from blinds, and closed ones from open ones', () => {
  const pictures = (pid: number) => [
    CurtainIconUtil.initOnImg(pid, 32771),
    CurtainIconUtil.initImg(pid, 1, 32771),
    CurtainIconUtil.initImg(pid, 0, 32771),
  ];
  const sideways = ['CONTROL_CURTAIN_ICON_ON', 'CURTAIN_ICON', 'CURTAIN_ICON_CLOSE'];
  expect([pictures(118), pictures(121)]).toEqual([sideways, sideways]);
  expect(pictures(117)).toEqual(['CONTROL_CURTAIN_ICON_UP', 'CURTAIN1_ICON', 'CURTAIN1_ICON_CLOSE']);
});
