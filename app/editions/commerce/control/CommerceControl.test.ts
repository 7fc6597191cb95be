/*
 * Opens the control sheet from a tile of the home page and drives its methods without drawing it.
 * The tests follow a command to the tile, to a single member and to the groups of the units.
 */
import { FINAL } from '../../../screens/colour/lamp';
import { stateText } from '../home/tiles';
import { navigation, openHome, unitOf, wait } from '../testing';

async function openSheet(name: string) {
  const home = await openHome();
  home.page.openTile(home.tile(name));
  const { popup } = home.page.state;
  if (popup?.kind !== 'control') throw new Error(`${name} has no sheet`);
  return { ...home, sheet: popup.sheet };
}

test('a group is dimmed as one, and its tile follows', async () => {
  const { sheet, tile } = await openSheet('Sofa lights');
  sheet.state.control.setLevel(70, FINAL);
  await wait();
  expect(stateText(tile('Sofa lights'))).toBe('70%');
  sheet.state.control.turn(false);
  await wait();
  expect(stateText(tile('Sofa lights'))).toBe('Off');
});

test('a member that is pressed is shown, controlled and edited alone', async () => {
  const { sheet, page } = await openSheet('Sofa lights');
  const [left, right] = sheet.state.members;
  // Choosing changes the sheet, so the order counts. With left shown, right gives 45, left gives
  // 10, and left once more returns to the group with 45.
  const levelOf = (member: typeof left) => {
    sheet.choose(member);
    return sheet.state.control.state.level;
  };
  sheet.choose(left);
  sheet.state.control.setLevel(10, FINAL);
  await wait();
  // The last press leads back to the group, which shows its brightest.
  expect([right, left, left].map(levelOf)).toEqual([45, 10, 45]);

  sheet.choose(left);
  sheet.edit();
  // The sheet is gone before the settings open.
  expect(page.state.popup).toBeUndefined();
  expect(navigation.navigate).toHaveBeenCalledWith(
    'DeviceSetting',
    expect.objectContaining({
      updateControlId: left.controlId,
      updateName: 'Sofa left',
      isUpdateGroup: false,
      roomId: 1,
    }),
  );
});

test('members leave the group, but not the last one', async () => {
  const { sheet, names } = await openSheet('Bay window');
  sheet.choose(sheet.state.members[0]);
  // The loop keeps running over the first list, since release puts a new one in the state. The
  // second member is then the only one left, and its release does nothing.
  for (const member of sheet.state.members) {
    sheet.release(member);
    await wait();
  }
  expect([unitOf('Bay left').groups, unitOf('Bay right').groups]).toEqual([
    [32, 33],
    [32, 33, 162],
  ]);
  // Bay left was the one shown, so the sheet turns back to the group, and the lamp gets a tile of
  // its own.
  expect([sheet.state.target.name, names().includes('Bay left')]).toEqual(['Bay window', true]);
});
