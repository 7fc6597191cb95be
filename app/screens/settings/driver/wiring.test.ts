import { readWiring, wiringMap, wiringNames } from './wiring';

const factory = [11, 12, 13, 14, 15];

test.each<[what: string, used: number[], isWhite: boolean, isCool: boolean, choice: number, map: number[]]>([
  ['a dimmer moves to green', factory, false, true, 3, [14, 12, 13, 11, 15]],
  ['and stays there', [14, 12, 13, 11, 15], false, true, 3, [14, 12, 13, 11, 15]],
  ['and goes back', [14, 12, 13, 11, 15], false, true, 0, factory],
  ['cold moves to red', factory, true, true, 2, [13, 12, 11, 14, 15]],
  ['warm moves to blue', [13, 12, 11, 14, 15], true, false, 4, [13, 15, 11, 12, 14]],
  ['cold takes the output of warm', [13, 15, 11, 12, 14], true, true, 4, [15, 13, 11, 12, 14]],
  ['warm takes the output of cold', factory, true, false, 0, [12, 11, 13, 14, 15]],
])('five outputs: %s', (_, used, isWhite, isCool, choice, map) => {
  expect(wiringMap({ pins: [...factory, ...used], isWhite }, isCool, choice)).toEqual(map);
  expect(readWiring({ pins: [...factory, ...map], isWhite }, isCool)).toBe(choice);
});

test('two outputs are as they left the factory, or exchanged', () => {
  const exchanged = { pins: [1, 2, 2, 1], isWhite: true };
  expect(readWiring(exchanged, true)).toBe(1);
  expect([0, 1].map(choice => wiringMap(exchanged, true, choice).join())).toEqual(['1,2', '2,1']);
});

test('a report of another length offers nothing', () => {
  expect(wiringNames({ pins: [1, 2, 3, 1, 2, 3], isWhite: true })).toEqual([]);
});
