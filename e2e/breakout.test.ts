/*
 * Takes a host and two participants through breakout rooms: assigning, opening, messaging, a call
 * for help, moving somebody while the rooms are open, and closing. Each person has a browser page
 * of their own, and what one does is checked on the pages of the others. The two participants
 * start with opposite audio states, which are noted at the beginning and compared after moves, so
 * that a move that switches the audio on or off is noticed. The host works in one dialog, which
 * has to be open whenever its rooms are addressed.
 */
import type { Page } from '@playwright/test';
import { comeIn, control, HANNA, ROOM, tile, use } from './room';
import { axe, expect, test } from './test';

const rooms = (host: Page) => host.getByRole('dialog', { name: 'Breakout rooms' });
/**
 * The name is matched as a whole, and looked up anew at each use, so a renamed room has to be
 * addressed by its new name.
 */
const room = (host: Page, name: string) => rooms(host).getByRole('region', { name, exact: true });
const isHeard = (page: Page, heard: boolean) =>
  expect(control(page, 'Audio')).toHaveAttribute('aria-pressed', String(heard));

test('a host splits the meeting, comes when a room calls, and has everybody back as they were', async ({
  page: ines,
  newPerson,
}) => {
  test.setTimeout(240_000);
  const [host, kwame] = [await newPerson(HANNA), await newPerson()];
  await comeIn(host, ROOM);
  await comeIn(ines, ROOM, { name: 'Ines Duarte' });
  await comeIn(kwame, ROOM, { name: 'Kwame Boateng' });
  // Switches the audio of one of the two, so that both states, on and off, are carried through the
  // rooms.
  await use(kwame, 'Audio');
  const [inesWas, kwameWas] = await Promise.all(
    [ines, kwame].map(async (page) => (await control(page, 'Audio').getAttribute('aria-pressed')) === 'true'),
  );
  // With equal states the later checks could pass although every move set the audio to that one
  // value.
  expect(kwameWas).toBe(!inesWas);

  // one by dragging, one by keyboard
  await use(host, 'Breakout');
  await rooms(host).getByLabel('Assign participants manually').check();
  await rooms(host).getByRole('button', { name: 'Next' }).click();
  await room(host, 'Room 1').getByRole('textbox').fill('Prices');
  // The region went by the name "Room 1" until the line above; from here on it is "Prices".
  await room(host, 'Main room').getByRole('button', { name: 'Ines Duarte' }).dragTo(room(host, 'Prices'));
  await expect(room(host, 'Prices')).toContainText('Ines Duarte');
  await room(host, 'Main room').getByRole('button', { name: 'Kwame Boateng' }).press('Enter');
  // Enter on a person opens a menu of rooms. Afterwards the focus must have gone along with the
  // person, or somebody at the keyboard would lose their place.
  await host.getByRole('menuitem', { name: 'Room 2' }).press('Enter');
  await expect(room(host, 'Room 2').getByRole('button', { name: 'Kwame Boateng' })).toBeFocused();
  await axe(host);
  await rooms(host).getByRole('button', { name: 'Open rooms' }).click();
  await expect(rooms(host).getByRole('button', { name: 'Edit rooms' })).toBeVisible();

  for (const page of [ines, kwame]) {
    const question = page.getByRole('dialog', { name: 'Join breakout room' });
    await question.getByRole('button', { name: 'Join' }).click();
  }
  await expect(ines.getByText('You are in the Prices breakout room')).toBeVisible();
  await isHeard(ines, inesWas!);
  await expect(kwame.getByText('You are in the Room 2 breakout room')).toBeVisible();
  await isHeard(kwame, kwameWas!);
  // Kwame is in the other room, so his tile must be gone from the page of Ines.
  await expect(tile(ines, 'Kwame Boateng')).toHaveCount(0);

  await rooms(host).getByRole('textbox', { name: 'Message all rooms' }).fill('Ten minutes left');
  await host.keyboard.press('Enter');
  for (const page of [ines, kwame]) await expect(page.getByText('Ten minutes left').first()).toBeVisible();

  // a call for help waits until the host has closed what they are at
  await ines.getByRole('button', { name: 'Ask for help' }).click();
  await expect(room(host, 'Prices').getByRole('img', { name: 'Asks for help' })).toBeVisible();
  await axe(host);
  // Closes the dialog of the rooms, which is what the waiting call needs in order to appear.
  await host.keyboard.press('Escape');
  const call = host.getByRole('dialog', { name: 'Help requested' });
  await expect(call).toContainText('Ines Duarte in Prices asked for help.');
  await call.getByRole('button', { name: 'Join breakout room' }).click();
  await expect(tile(ines, 'Hanna Berg')).toBeVisible();
  await expect(tile(host, 'Ines Duarte')).toBeVisible();
  // The button is offered again once the host has come, so help can be asked for another time.
  await expect(ines.getByRole('button', { name: 'Ask for help' })).toBeVisible();
  await axe(ines);

  // whoever is put elsewhere is taken there, and everybody finds back by themselves
  await host.getByRole('button', { name: 'Return to main room' }).click();
  // The dialog was closed before the host went to help, so it has to be opened again.
  await use(host, 'Breakout');
  await rooms(host).getByRole('button', { name: 'Edit rooms' }).click();
  // While the rooms are open, a drag is a plan at first; Kwame is taken along when the changes are
  // saved.
  await room(host, 'Room 2').getByRole('button', { name: 'Kwame Boateng' }).dragTo(room(host, 'Prices'));
  await rooms(host).getByRole('button', { name: 'Save changes' }).click();
  await expect(tile(kwame, 'Ines Duarte')).toBeVisible();
  await isHeard(kwame, kwameWas!);
  await rooms(host).getByRole('button', { name: 'Close all rooms' }).click();
  await expect(kwame.getByText(/closing in \d+ seconds/)).toBeVisible();
  // Kwame doesn't wait for the countdown to end but leaves by himself.
  await kwame.getByRole('button', { name: 'Return to main room' }).click();
  await expect(tile(kwame, 'Hanna Berg')).toBeVisible();
  await isHeard(kwame, kwameWas!);
});
