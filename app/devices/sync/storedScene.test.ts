/*
 * Feeds hexadecimal records, as a unit would report them, to readStoredScene and compares the
 * whole light that comes back, including fade and delay.
 */
import { readStoredScene } from './storedScene';

const ONOFF = 2;
const LEVEL = 3;
const CTL = 4;
const HSL = 5;

/**
 * The expected rows override only what their record sets; everything else has to keep these
 * values.
 */
const off = { onOff: false, level: 0, temperature: 0, hue: -1, saturation: 0, deltaUv: 0 };
const atOnce = { transitionTime: 0, delayTime: 0 };
const slowly = { transitionTime: 1000, delayTime: 500 };
/**
 * Little-endian: e8030000 is 0x3e8, a fade of 1000 ms, and 0500 is 5 steps of 100 ms, a delay of
 * 500 ms.
 */
const times = 'e80300000500';

// Level bytes are little-endian too: 0080 is 0x8000, about half of the range, hence 50. The record
// that is cut off has 4 of the 6 bytes its layout needs, so even its full level is dropped.
test.each([
  ['switched on', ONOFF, `01${times}`, { ...off, onOff: true, ...slowly }],
  ['switched off, an old record', ONOFF, '00', { ...off, ...atOnce }],
  ['dimmed', LEVEL, '0080', { ...off, onOff: true, level: 50, ...atOnce }],
  ['as dark as it goes', LEVEL, `0100${times}`, { ...off, onOff: true, level: 1, ...slowly }],
  [
    'white',
    CTL,
    `ffff3412ff7f${times}`,
    { ...off, onOff: true, level: 100, temperature: 0x1234, deltaUv: 0x7fff, ...slowly },
  ],
  ['white without times', CTL, 'ffff34120000', { ...off, onOff: true, level: 100, temperature: 0x1234, ...atOnce }],
  [
    'coloured',
    HSL,
    `0080fffe0100${times}`,
    { ...off, onOff: true, level: 50, temperature: -1, hue: 0xfeff, saturation: 1, ...slowly },
  ],
  [
    'a mode of the lamp',
    0x8000,
    `020000000000${times}`,
    { ...off, onOff: true, level: 100, fyrdalSceneMode: 8, ...slowly },
  ],
  ['cut off', CTL, 'ffff3412', { ...off, ...atOnce }],
  ['of an unknown function', 99, 'ffff', { ...off, ...atOnce }],
])('%s', (_, funcId, data, light) => {
  expect(readStoredScene({ funcId, data })).toEqual(light);
});
