/*
 * Describes the networks around the home, each with something the home lacks: lamps without
 * storage, rare products, a theme or lamps placed by group. `furnish` numbers devices from
 * `first`, and their addresses follow from those numbers, so the ranges of two plans must not
 * overlap. Numbers from 501 are where `simulation.place` looks for a free address for a new
 * device.
 */
import { TOGGLE } from '../acting/orders';
import type { Plan, Resident } from './furnish';
import {
  being,
  colour,
  inGroup,
  inScene,
  keeping,
  keyFor,
  level,
  onlyIn,
  showing,
  unitsCalled,
  unlisted,
} from './touches';

/** The networks around "Home". New devices go to the end of a list: the address of each follows from its place. */

const password = '1234';
/**
 * Changes only the flag that `newNode` sets to true. The name still goes into the device's record,
 * because neighbours are found by it.
 */
const withoutStorage = being({ supportStorage: false });
/**
 * Takes the place of the 26 that `newNode` gives.
 */
const firstProfile = being({ profileVersion: 0 });

/** Old lamps, which keep no names, and no clock among them. */
const workshop: Plan = {
  id: '15161718',
  password,
  name: 'Workshop',
  first: 201,
  residents: [
    ['dimmer', 'Left lamp', 0, withoutStorage],
    ['dimmer', 'Right lamp', 0, withoutStorage],
    ['kelvinLamp', 'Bench lamp', 0, withoutStorage],
  ],
};

/** Old devices beside new ones, and a clock but no gateway that keeps timers. */
const cottage: Plan = {
  id: '13141516',
  password,
  name: 'Cottage',
  first: 601,
  rooms: ['Parlour'],
  residents: [
    ['kelvinLamp', 'Table lamp', 1],
    ['dimmer', 'Old lantern', 1, withoutStorage, firstProfile, inScene(3, level(30))],
    ['backlitPanel', 'Parlour panel', 1, unitsCalled('Porch light', 'Stair light'), showing({ on: true })],
    ['motionSensor', 'Old sensor', 1, firstProfile, onlyIn(0, 1)],
    ['gateway', 'Gateway'],
    ['batterySensor', 'Gate sensor', 1, firstProfile],
  ],
};

/**
 * These must follow the order of `rooms` below. With `onlyIn(0, lamps)` a sensor is in groups 0
 * and 2 with the lamps, not in the mirrored 64 and 66.
 */
const [panels, lamps, others] = [1, 2, 3];

/** Products that few homes have. */
const showroom: Plan = {
  id: '14151617',
  password,
  name: 'Showroom',
  first: 701,
  rooms: ['Panels', 'Lamps', 'Others'],
  residents: [
    ['colourLamp', 'Display lamp', lamps, showing(colour(80, 200))],
    ['oneKeyPanel', 'One key', panels, unitsCalled('Sign')],
    ['threeKeyPanel', 'Three keys', panels, unitsCalled('Left shelf', 'Middle shelf', 'Right shelf')],
    ['tenKeyPanel', 'Ten keys', panels, keyFor(9, 'Display', TOGGLE, 'Display lamp')],
    ['fourKeyGridPanel', 'Four key grid', panels, unitsCalled('Counter', 'Till')],
    ['sixKeyGridPanel', 'Six key grid', panels, unitsCalled('Entrance', 'Exit')],
    ['partnerPanel', 'Partner panel', panels, unitsCalled('Poster', 'Cabinet')],
    ['secondFourKeyRemote', 'Scene remote', panels],
    ['roomRemote', 'Room remote', panels],
    ['energyStore', 'Energy store', others],
    ['channelController', 'Channel controller', lamps],
    ['bridge', 'Bridge'],
    ['plantLight', 'Plant light', lamps],
    ['fiveOutputWhite', 'Cove light', lamps, showing(level(70))],
    ['fiveOutputDimmer', 'Step light', lamps],
    ['fiveStrips', 'Shelves', lamps, unitsCalled(...[1, 2, 3, 4, 5].map(number => `Shelf ${number}`))],
    ['fixedCurtain', 'Stage curtain', others],
    ['breathSensor', 'Breath sensor', lamps, onlyIn(0, lamps)],
    ['fixedSensor', 'Fixed sensor', lamps, onlyIn(0, lamps)],
    ['colourAndWhiteStrip', 'Bar strip', lamps, unitsCalled('Bar strip(CW)', 'Bar strip(RGB)')],
    ['lanGateway', 'LAN gateway'],
    ['sunTrackingLight', 'Sun mirror', others, showing(level(60))],
  ],
};

/**
 * The same number as the sofa lights at home, without a clash: group names belong to one network.
 */
const highBays = 160;

/** In ten-minute slots and percents, two to a number: periods from 06:00, 18:00 and 22:00. */
const dayPlan = keeping({
  motionStep: {
    enable: 36,
    step1Time: 60,
    funcion: (108 << 8) | 132,
    step1Level: (100 << 8) | 30,
    step1Para1: (80 << 8) | 20,
    step1Para2: (50 << 8) | 0,
    step2Time: 300,
    step2Level: (102 << 8) | 141,
    finalLevel: 100,
    offDuration: 60,
  },
  sensors: { 2: { onoff: 0, sensitivity: 0 } },
});

/**
 * In the day plan, 36 slots of ten minutes are 06:00, and (108 << 8) | 132 holds 18:00 and 22:00.
 * The lamps take the numbers 801 to 807 and the controller 808, so one more aisle would shift the
 * addresses of all that follow it. Giving a theme also makes `furnish` set the network's
 * `meshType`.
 */
const warehouse: Plan = {
  id: '16171819',
  password,
  name: 'Warehouse',
  first: 801,
  theme: 8,
  rooms: ['Aisles', 'Loading bay'],
  groups: { [highBays]: 'High bays' },
  residents: [
    ...[1, 2, 3].map((number): Resident => ['sensorLamp', `Aisle ${number}`, 1, dayPlan, showing(level(80))]),
    ...[1, 2].map((number): Resident => ['sensorLamp', `High bay ${number}`, 1, dayPlan, inGroup(highBays)]),
    ...[1, 2].map((number): Resident => ['sensorLamp', `Dock ${number}`, 2, dayPlan]),
    ['lampController', 'Dock controller', 2, unlisted],
  ],
};

/**
 * The opening scene changes only one head visibly: the north one already shows its 80 %, a level
 * of 52400, while the south one goes to 40 %, which is 26200.
 */
const gallery: Plan = {
  id: '17181910',
  password,
  name: 'Gallery',
  first: 901,
  theme: 11,
  rooms: ['Main hall'],
  scenes: { 1: 'Opening' },
  residents: [
    ['lightHead', 'North head', 1, inScene(1, level(80)), showing(level(80))],
    ['lightHead', 'South head', 1, inScene(1, level(40))],
    ['sunTrackingLight', 'Sun tracker', 1],
    ['lightHeadRemote', 'Gallery remote', 1],
  ],
};

/**
 * The index is the group, so the order must stay: Blackboard1 is 0, Classroom1 is 3 and Classroom9
 * is 11. Here group 0 is thus a single place and not the whole home. The art room picks from the
 * same list, where place 7 is Classroom5, but its addresses count only the lamps present: that one
 * is number 406.
 */
const lampPlaces = [
  ...[1, 2, 3].map(number => `Blackboard${number}`),
  ...[1, 2, 3, 4, 5, 6, 7, 8, 9].map(number => `Classroom${number}`),
];

/** The place of a lamp in the classroom is its group. */
const classroom: Plan = {
  id: '1203',
  password,
  name: 'Grade 12 class 3',
  first: 301,
  theme: 9,
  residents: [
    ...lampPlaces.map(
      (name, place): Resident => ['dimmer', name, undefined, onlyIn(place), ...(place < 3 ? [showing(level(90))] : [])],
    ),
    ['backlitPanel', 'Wall switch'],
  ],
};

/** Half its places are free and it has no panel yet. Its id reaches the phone without the zero. */
const artRoom: Plan = {
  id: '0401',
  password,
  name: 'Art room',
  first: 401,
  theme: 9,
  residents: [0, 1, 3, 4, 5, 7].map(
    (place): Resident => [place === 4 ? 'colourLamp' : 'dimmer', lampPlaces[place], undefined, onlyIn(place)],
  ),
};

export const neighbours = { workshop, cottage, showroom, warehouse, gallery, classroom, artRoom };
