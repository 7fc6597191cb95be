/*
 * Describes one lived-in home as data, which `furnish` turns into a network and its devices. A
 * resident's place in the list gives its number, its room gives its first groups, and its touches
 * then run from left to right. They run only once all devices exist and have their names, so a
 * touch may name a neighbour that stands further down. A name used in a touch must match a
 * resident's name exactly, or furnishing throws.
 */
import { TOGGLE } from '../acting/orders';
import type { SceneConfig } from '../lan/sceneConfig';
import { DIMMED } from '../light';
import type { Plan, Resident, Touch } from './furnish';
import {
  being,
  colour,
  darkening,
  inGroup,
  inScene,
  keeping,
  keyFor,
  keyForScene,
  level,
  lighting,
  off,
  oldKeyFor,
  oldKeyForScene,
  onlyIn,
  percent,
  showing,
  startingScene,
  unitsCalled,
  unlisted,
  waking,
  white,
} from './touches';

/**
 * The plan below spreads this in, so whoever imports it has the same id and password as the
 * furnished network.
 */
export const HOME = { id: '11121314', password: '1234', name: 'Home' };

/**
 * The ids must follow the order of `rooms` in the plan, where an id is the index plus 1: 'Office'
 * is fourth, so 4. Curtains add 32 and sensors 64, so a curtain in the office is in groups 32 and
 * 36.
 */
export const ROOMS = { livingRoom: 1, bedroom: 2, kitchen: 3, office: 4 };
/**
 * These ids lie above the rooms and their mirrors, which end at 68. The plan only names the
 * groups; devices become members through `inGroup`.
 */
export const GROUPS = { sofaLights: 160, nightLights: 161, bayWindow: 162, deskSpots: 163 };
/**
 * The network keeps just the names. What a scene looks like is kept by each device that has an
 * `inScene` for it.
 */
export const SCENES = { dinner: 1, movieNight: 2 };

/**
 * A room of 0 as on the awning leaves a curtain in group 32 alone, because 32 and 32 + 0 are the
 * same. The platform gateway spells out `undefined` since a touch follows it.
 */
const { livingRoom, bedroom, kitchen, office } = ROOMS;
/**
 * Touches that take a receiver tell groups from devices by type: the number 161 is written as a
 * group, while 'Desk lamp' is looked up among the neighbours and written as its address.
 */
const { sofaLights, nightLights, bayWindow, deskSpots } = GROUPS;
const { dinner, movieNight } = SCENES;

/**
 * `showing` has to come before `inScene`, which copies the present light and lays the scene's
 * values over it. The sofa now shows level 29475 and hue 5097; movie night keeps 9825 and 3641.
 */
const onTheSofa = [inGroup(sofaLights), showing(colour(45, 28)), inScene(movieNight, colour(15, 20))];
/** Of the first unit. */
const deafToMotion = keeping({
  motionStep: {
    ...{ enable: 0, funcion: 4, step1Time: 0, step1Level: 0, step1Para1: 0, step1Para2: 0 },
    ...{ step2Time: 10, step2Level: 0, finalLevel: 0, offDuration: 0 },
  },
});
/**
 * `inGroup` adds to the groups of the room, so each spot is in 0, 4 and 163.
 */
const overTheDesk = [inGroup(deskSpots), keeping({ rhythm: 1 })];

/** 70 % for a minute. */
const onMotion = keeping({
  motionStep: {
    enable: 1,
    step1Time: 60,
    funcion: DIMMED,
    step1Level: percent(70),
    step1Para1: 0,
    step1Para2: 0,
    step2Time: 10,
    step2Level: percent(50),
    finalLevel: 0,
    offDuration: 0,
  },
});

/** The blind goes up on working days; the gateway has a scene of its own, and a member that the app doesn't know. */
const withTimer: Touch = (gateway, neighbour) => {
  // The target is the blind's address without its colons, followed by 0001. Renaming the blind in
  // the list below means renaming it here too.
  const blind = `${neighbour('Roller blind').address.replaceAll(':', '')}0001`;
  const loop = { actionLoopCounter: 0, actionRoundEndTime: 5000 };
  const atOnce = { time: 0, transitionTime: 0 };
  // The timer holds no action itself: its `sceneID` 0 points to the scene with id 0, which opens
  // the blind to 65535 at 07:00. The two ids must stay equal. 'Good night' has no timer, and
  // switches off group 0, the whole home.
  gateway.sceneConfig = {
    schedule: [
      {
        onoff: true,
        id: 0,
        name: 'schedule1',
        dateType: 'week',
        date: [1, 2, 3, 4, 5],
        hour: 7,
        minute: 0,
        sceneID: 0,
      },
    ],
    advancedScene: [
      {
        id: 0,
        name: 'schedule 0',
        ...loop,
        actions: [{ type: 'single', target: blind, action: 'level', parameter: [65535], ...atOnce }],
      },
      {
        id: 10000,
        name: 'Good night',
        ...loop,
        actions: [{ type: 'group', target: '0', action: 'onoff', parameter: [0], ...atOnce }],
      },
    ],
    devices: [],
    bridgeName: 'Home bridge',
  } satisfies SceneConfig;
};

/** New devices go to the end: the address of each follows from its place. */
const residents: readonly Resident[] = [
  [
    'kelvinColourLamp',
    'Ceiling lamp',
    livingRoom,
    showing(white(80, 8000)),
    inScene(dinner, white(40, 6800)),
    inScene(movieNight, off),
  ],
  ['colourLamp', 'Floor lamp', livingRoom],
  ['colourLamp', 'Shelf lamp', livingRoom, being({ profileVersion: 4 })],
  ['loopLamp', 'Colour strip', livingRoom, showing(colour(60, 275)), inScene(movieNight, colour(30, 230))],
  ['whiteDriver', 'Spotlights', livingRoom],
  ['kelvinLamp', 'Bedroom lamp', bedroom],
  ['twoTemperatureLamp', 'Bedside lamp', bedroom, showing(white(35, 13000))],
  ['dimmer', 'Wardrobe lamp', bedroom, onMotion],
  ['currentDriver', 'Worktop light', kitchen],
  ['sensorLamp', 'Pantry lamp', kitchen],
  ['sensorLamp', 'Cooker lamp', kitchen],
  ['stepDeskLamp', 'Desk lamp', office, showing(white(100, 43000))],
  [
    'sensorDeskLamp',
    'Reading lamp',
    office,
    unitsCalled('Reading lamp(Up light)', 'Reading lamp(Down light)'),
    deafToMotion,
  ],

  [
    'backlitPanel',
    'Living room panel',
    livingRoom,
    unitsCalled('Wall lights', 'Picture light'),
    keyFor(3, 'Sofa', TOGGLE, sofaLights),
    keyForScene(4, 'Movie', movieNight),
  ],
  [
    'eightKeyPanel',
    'Kitchen panel',
    kitchen,
    unitsCalled('Extractor fan', 'Cupboard lights', 'Plinth light', 'Terrace light'),
  ],
  ['twoColourPanel', 'Office panel', office, unitsCalled('Ceiling fan', 'Pinboard light')],
  ['colourPanel', 'Colour panel', livingRoom, unitsCalled('Aquarium', 'Fairy lights')],
  ['vibrationPanel', 'Bedroom panel', bedroom, unitsCalled('Wall sconce', 'Balcony light')],
  [
    'oldPanel',
    'Old panel',
    kitchen,
    being({ profileVersion: 2 }),
    oldKeyFor(2, 'Dining lamp'),
    oldKeyForScene(3, dinner),
  ],
  ['sixKeyRemote', 'Remote', livingRoom],
  ['elevenKeyRemote', 'Large remote', livingRoom],
  ['fourKeyRemote', 'Bedside remote', bedroom],
  ['fourKeyController', 'Controller', office],

  ['batterySensor', 'Door sensor', livingRoom],
  ['motionSensor', 'Motion sensor', kitchen],
  ['switchSensor', 'Switch sensor', bedroom, unitsCalled('Shower light', 'Shower fan')],
  ['climateSensor', 'Climate sensor', livingRoom],
  ['radarSensor', 'Radar sensor', office, darkening('Desk lamp', 300)],
  ['presenceSensor', 'Presence sensor', bedroom, lighting(nightLights, 20, 30)],

  ['curtain', 'Curtain', livingRoom, inScene(movieNight, off)],
  ['angleCurtain', 'Blind', office],
  ['rollerCurtain', 'Roller blind', bedroom],

  ['wifiGateway', 'Wi Fi gateway'],
  ['platformGateway', 'Platform gateway', undefined, withTimer],

  ['mixedLamp', 'Piano lamp', livingRoom],
  ['rgbLamp', 'Party light', livingRoom],
  ['sunLamp', 'Sun lamp', bedroom, keeping({ rhythm: 1 })],
  ['presetLamp', 'Mirror lamp', bedroom, showing(white(70, 26000))],
  ['fineKelvinLamp', 'Dining lamp', kitchen, showing(white(65, 7600)), inScene(dinner, white(55, 6800))],
  ['duvDeskLamp', 'Drawing lamp', office, unitsCalled('Drawing lamp(Up light)', 'Drawing lamp(Down light)')],
  ['skyLight', 'Sky light', office],

  ['colourLamp', 'Sofa left', livingRoom, ...onTheSofa],
  ['colourLamp', 'Sofa right', livingRoom, ...onTheSofa],
  ['sensorLamp', 'Night light left', bedroom, inGroup(nightLights)],
  ['sensorLamp', 'Night light right', bedroom, inGroup(nightLights)],
  ['whiteDriver', 'Spot left', office, ...overTheDesk],
  ['whiteDriver', 'Spot right', office, ...overTheDesk],
  ['currentDriver', 'Bookcase light', office],
  ['dimmer', 'Corner lamp', office, being({ isUnplugged: true })],
  ['curtain', 'Bay left', livingRoom, inGroup(bayWindow), showing(level(60))],
  ['curtain', 'Bay right', livingRoom, inGroup(bayWindow), showing(level(60))],
  ['rollerCurtain', 'Awning', 0],

  // Sensors of the first kind stand among the lamps of their room
  ['motionSensor', 'Kitchen sensor', kitchen, onlyIn(0, kitchen)],
  ['motionSensor', 'Wardrobe sensor', bedroom, onlyIn(0, bedroom), waking('Wardrobe lamp')],
  ['climateSensor', 'Thermometer', office, onlyIn(0, office)],
  ['batterySensor', 'Terrace sensor', kitchen, startingScene(dinner, 600)],
  ['batterySensor', 'Window sensor', 0, unlisted],
];

/** A flat that people live in. */
export const home: Plan = {
  ...HOME,
  first: 1,
  rooms: ['Living room', 'Bedroom', 'Kitchen', 'Office'],
  groups: {
    [sofaLights]: 'Sofa lights',
    [nightLights]: 'Night lights',
    [bayWindow]: 'Bay window',
    [deskSpots]: 'Desk spots',
  },
  scenes: { [dinner]: 'Dinner', [movieNight]: 'Movie night' },
  residents,
};
