/*
 * Takes the app through what it does with a cloud: logging in, making and joining homes, switching
 * lamps from afar, sharing changes between phones and sending its log. The starting state has two
 * halves that must agree, the phone's store and the cloud's records, and the helpers at the top
 * make both with the same ids. The journeys then act on the screen and check the outcome on the
 * screen, in `cloud.records`, or in what a broker receives. What arrives on its own time is polled
 * with `eventually`.
 */
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { encrypt } from '../../app/core/cipher';
import type { HomeDocument } from '../../app/core/home/homeTypes';
import { HOME } from '../../app/platform/mesh/simulated/startingWorld';
import { ACCOUNT } from '../../devcloud/accounts';
import type { Records } from '../../devcloud/records';
import { eventually, journey } from '../journey';
import type { OwnCloud } from '../ownCloud';
import { seededStore } from '../seed';
import { button, fill, isKeptLit, press, show } from '../steps';

/** An account with one home, whose mesh has this id. */
const accountWith = (name: string, meshId: string): Partial<Records> => ({
  homes: [{ uid: 'home', owner: ACCOUNT.id, name, devices: [], groups: [] }],
  meshes: [
    {
      ...{ uid: 'mesh', homeUid: 'home', meshId, name, pwd: HOME.password, themeUid: '13', accessMode: 'anonymous' },
      scenes: [{ sceneId: 1, name: 'Dinner', icon: 1, sort: 0 }],
      devices: [],
    },
  ],
});

/** The store of a phone with a private home, on which a theme was installed. */
const withTheme = (theme: string) => ({ ...seededStore({ theme }), themeUid: theme });

/** The store of a phone that is logged in, and in the furnished home as the account's. */
function inCloudHome() {
  // The store keeps the home document as JSON text, so it is parsed, changed and written back as
  // text.
  const store: Record<string, string> = withTheme('13');
  const document: HomeDocument = JSON.parse(store.data);
  // These ids are those that `accountWith` gives its home and mesh. If they differed, the phone's
  // home would not be the one in the account.
  Object.assign(document.data[0], { uuid: 'home', accessMode: 'anonymous' });
  Object.assign(document.data[0].netData[0], { uuid: 'home', meshUid: 'mesh' });
  // `data` follows the spread, so the changed document replaces the seeded one.
  return { ...store, data: JSON.stringify(document), phone: ACCOUNT.name, token: encrypt(ACCOUNT.id) };
}

/** What reaches one of the cloud's brokers on a topic, from now until its restart. */
function published(cloud: OwnCloud, broker: 'app' | 'log', wanted: string) {
  // The list is handed out at once and goes on growing, so a caller can poll it, or set its length
  // to 0 to count afresh. The listener hangs on the broker that runs now, so after
  // `cloud.restart()` a new list has to be asked for.
  const texts: string[] = [];
  cloud.listening().brokers[broker].on('publish', ({ topic, payload }) => {
    if (topic === wanted) texts.push(String(payload));
  });
  return texts;
}

async function toggle(page: Page, name: string, isOn: boolean) {
  // Looks for the switch in the opposite state, so the click waits for that state first. A lamp
  // that is already as wanted makes this time out instead of being switched the wrong way.
  await page.getByRole('switch', { name, exact: true, checked: !isOn }).click();
  await page.getByRole('switch', { name, exact: true, checked: isOn }).waitFor();
}

/**
 * Stops with the account's name filled in and the password still open, because the journeys differ
 * in what they enter next.
 */
async function openLogin(page: Page) {
  await show(page, 'Mine');
  await press(page, 'Network management');
  await press(page, 'Create network');
  await fill(page, 'Account', ACCOUNT.name);
}

async function createHome(page: Page) {
  await press(page, 'Create network');
  await fill(page, 'Name', 'Flat');
  await press(page, 'Done');
  // The tabs of the new home's rooms are the sign that it has been made; the records in the cloud
  // are read only after this.
  for (const name of ['Living room', 'Master bedroom', 'Dining hall']) await page.getByRole('tab', { name }).waitFor();
}

journey(
  "a login brings the account's networks and keeps the private one, and a new home is made in the cloud",
  { store: withTheme('13'), records: accountWith('Chalet', '4711') },
  async ({ page, cloud }) => {
    await openLogin(page);
    // A refused login comes first. The second try fills in the password alone, so the form has to
    // have kept the account's name.
    await fill(page, 'Password', 'a guess');
    await press(page, 'Log in');
    await page.getByText('Wrong password').waitFor();
    await fill(page, 'Password', ACCOUNT.pwd);
    await press(page, 'Log in');
    await button(page, /^Chalet/).waitFor();
    const { data: stored }: HomeDocument = JSON.parse(await page.evaluate('localStorage.data'));
    // The order counts too: the private home stays in front and the account's is added behind it.
    assert.deepEqual(
      stored.map(home => home.name),
      ['Home', 'Chalet'],
    );

    await createHome(page);
    const { homes, meshes } = cloud.records;
    // One home and one mesh came from `accountWith`, and the new home adds one of each.
    assert.deepEqual([homes.length, meshes.length], [2, 2]);
    // Index 0 is the mesh of Chalet, so index 1 is the new one.
    assert.deepEqual(
      meshes[1].scenes.map(scene => scene.sceneId),
      [256, 257],
    );
  },
);

journey(
  "a home on the customer's own server has its rooms there",
  { store: withTheme('14') },
  async ({ page, cloud }) => {
    await openLogin(page);
    // A name under `localhost` still reaches the cloud of this journey, as the browser's proxy
    // lets only the app's own address pass by.
    await fill(page, 'IP address', 'lights.localhost');
    await fill(page, 'Password', ACCOUNT.pwd);
    await press(page, 'Log in');
    await createHome(page);
    // The outer list has one entry for each home and the inner one the ids of its rooms, so this
    // also shows that exactly one home was made.
    assert.deepEqual(
      cloud.records.homes.map(home => home.groups.map(room => room.groupId)),
      [[0, 1, 2, 3]],
    );
    // Polled, since the app connects to the broker independently of what the screen shows.
    await eventually(() => cloud.listening().brokers.app.connectedClients === 1);
  },
);

journey(
  'out of range a lamp is switched through the broker, also after its restart and after "Remote"',
  { store: inCloudHome(), records: accountWith(HOME.name, HOME.id), expects: [/WebSocket connection/] },
  async ({ page, cloud }) => {
    const isLit = () => isKeptLit(page, 'Bedroom lamp');
    // Used as the sign that the app has begun to talk through the broker; the lamp is switched
    // only after such a command has come.
    const isAsked = (commands: string[]) => commands.some(text => JSON.parse(text).opCode === 2);
    await show(page, 'Bedroom');
    // Switched in range first, so that the later switching from afar starts from a lamp that is
    // known to be lit.
    await toggle(page, 'Bedroom lamp', true);
    await eventually(isLit);

    // Listening starts before the phone walks away; a command sent in between would otherwise be
    // missed.
    let commands = published(cloud, 'app', 'app2server/cmd');
    await page.evaluate('meshSimulation.walkAway()');
    await eventually(() => isAsked(commands));
    await toggle(page, 'Bedroom lamp', false);
    await eventually(async () => !(await isLit()));

    await cloud.restart();
    // The old list belongs to the broker from before the restart and gets nothing more. The check
    // below reads the variable at each poll, so it sees the new list.
    commands = published(cloud, 'app', 'app2server/cmd');
    await eventually(() => isAsked(commands));
    await toggle(page, 'Bedroom lamp', true);
    await eventually(isLit);

    await show(page, 'Mine');
    await press(page, 'Network management');
    await press(page, /^Home/);
    // The broker is the same as before, so emptying the list is enough. It is done before the
    // press, so that only commands sent from then on count.
    commands.length = 0;
    await press(page, 'Remote');
    await eventually(() => isAsked(commands));
    await show(page, 'Bedroom');
    await toggle(page, 'Bedroom lamp', false);
    await eventually(async () => !(await isLit()));

    await page.evaluate('meshSimulation.walkAway(false)');
    await page.getByText('Joined successful').waitFor();
    // Back in range the commands must go through the mesh. The list is emptied after the join and
    // looked at once the lamp is lit, so a command that went through the broker as well would show
    // up in it.
    commands.length = 0;
    await toggle(page, 'Bedroom lamp', true);
    await eventually(isLit);
    assert.deepEqual(commands, []);
  },
);

journey(
  'a scene that is renamed on one phone changes on the other',
  { store: inCloudHome(), records: accountWith(HOME.name, HOME.id) },
  async ({ page, cloud, openPhone }) => {
    // Both phones start from equal stores, but each has its own browser; they share nothing but
    // the cloud.
    const other = await openPhone({ store: inCloudHome() });
    for (const phone of [page, other]) {
      await phone.getByRole('tab', { name: 'Bedroom' }).waitFor();
      await show(phone, 'Home');
      await button(phone, 'Dinner').waitFor();
    }
    // One listener for each phone. Renaming before both are there could send the change out while
    // the other phone can't hear it.
    await eventually(() => cloud.listening().pushListeners.size === 2);
    await press(page, 'My Scene');
    await button(page, 'Dinner').click({ button: 'right' });
    await page.getByRole('menuitem', { name: /name/i }).click();
    await page.getByRole('textbox').fill('Supper');
    await press(page, 'Confirm');
    // Nothing is pressed on the other phone after the renaming, so the new name can only have come
    // to it through the cloud.
    await button(other, 'Supper').waitFor();
  },
);

journey(
  'support reads the log under the number that is shown, until it is switched off',
  { store: seededStore() },
  async ({ page, cloud }) => {
    await show(page, 'Mine');
    await press(page, 'Setting');
    await page.getByRole('switch', { name: 'Remote Log' }).click();
    // Matches a number shown digit by digit, such as "1 2 3 4"; without its spaces, "1234", it
    // ends the topic that is listened to.
    const digits = await page
      .getByText(/^\d( \d)* ?$/)
      .filter({ visible: true })
      .textContent();
    const lines = published(cloud, 'log', `app2manager/debugLog/${digits?.replaceAll(' ', '')}`);
    await page.keyboard.press('Escape');
    // Each poll renames a group from another phone to give the app something to log, and repeats
    // it because the first names may come before the app is connected to the log's broker.
    await eventually(async () => {
      await page.evaluate('meshSimulation.otherPhone.nameGroup(1, "Lounge")');
      return lines.length > 0;
    });
    // A line is a JSON object with `data` as its one key, ended by a carriage return and a line
    // feed.
    assert.match(lines[0], /^\{"data":".+"\}\r\n$/);

    await page.getByRole('switch', { name: 'Remote Log' }).click();
    await eventually(() => cloud.listening().brokers.log.connectedClients === 0);
  },
);

journey('a newcomer reads the privacy policy, and creates a public network', {}, async ({ page, cloud }) => {
  // Waiting for the new page starts together with the click; started after it, it could miss a
  // page that opens at once.
  const [policy] = await Promise.all([page.context().waitForEvent('page'), page.getByRole('link').click()]);
  await policy.getByRole('heading', { name: 'Privacy Policy' }).waitFor();
  await policy.close();
  await press(page, 'Agree and use');
  await press(page, 'Create network');
  await press(page, 'Use default');
  await fill(page, 'Password', '4321');
  await page.getByRole('radio', { name: /^Public/ }).click();
  await press(page, 'Done');
  await page.getByRole('tab', { name: 'Dining hall' }).waitFor();
  // This journey gives the cloud no records, so the network just made is the first mesh there.
  assert.equal(cloud.records.meshes[0].scenes.length, 2);
});

journey('joining a network brings its theme from the cloud', {}, async ({ page }) => {
  await press(page, 'Agree and use');
  await press(page, 'Warehouse');
  await fill(page, 'Password', '1234');
  await press(page, 'Confirm');
  await page.getByRole('tab', { name: 'Loading bay' }).waitFor();
  // The theme has to be in the store first; after that the missing tab can be put down to it.
  await page.waitForFunction(
    `JSON.parse(localStorage.theme).data.some(({ uid, type }) => uid === '8' && type === 'file')`,
  );
  await page.getByRole('tab', { name: 'Curtain' }).waitFor({ state: 'detached' });
});
