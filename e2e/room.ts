import { expect, type Locator, type Page } from '@playwright/test';

/*
 * What people do in a meeting's room. Whatever can be seen for a while only, or goes when nobody needs it, is handled
 * here so that it works on a slow machine too.
 */

/** A host, her room, and one whose guests wait until she lets them in. */
export const HANNA = 'hanna@northlight.example';
export const ROOM = '/conf/call/4829153301';
export const GUARDED_ROOM = '/conf/call/6183279767';
/** A room that belongs to somebody else. */
export const OSKARS_ROOM = '/conf/call/4890387869';

/** A person's picture in the room, as this page shows it. */
export const tile = (page: Page, name: string) => page.getByRole('figure').filter({ hasText: name });

/** A picture moves. Its time goes on also where it stands still: what counts is that new ones come. */
export async function expectFilm(figure: Locator) {
  const video = figure.locator('video');
  await expect(video).toBeVisible();
  const isMoving = (film: HTMLVideoElement) =>
    new Promise<boolean>((answer) => {
      film.requestVideoFrameCallback(() => film.requestVideoFrameCallback(() => answer(true)));
      setTimeout(answer, 3_000, false);
    });
  await expect.poll(() => video.evaluate(isMoving)).toBe(true);
}

interface Coming {
  /** Guests need one. */
  name?: string;
  /** Films cost the machine more than all else: only where somebody looks at them. */
  withCamera?: boolean;
  /** More of the address. */
  query?: string;
}

/** Comes into the call at once, past the page where people look at themselves first. */
export async function comeIn(page: Page, room: string, { name, withCamera, query = '' }: Coming = {}) {
  const wishes = new URLSearchParams({
    skipJoin: 'true',
    ...(!withCamera && { mute: 'camera' }),
    ...(name && { name }),
  });
  await page.goto(`${room}?${wishes}${query}`);
  // The heaviest moment of all: a machine that does much else at a time takes long for it.
  const arrived = page.getByRole('log').filter({ hasText: 'You are in the meeting.' });
  await expect(arrived, `${name ?? 'somebody'} comes into ${room}`).toHaveCount(1, { timeout: 90_000 });
}

/** The bar with what one can do. It rests when nobody needs it. */
export const bar = (page: Page) => page.getByRole('toolbar', { name: 'Meeting controls' });
export const control = (page: Page, name: string | RegExp) =>
  bar(page).getByRole('button', { name, exact: true });

/** Wakes the bar. It stays for some seconds, and as long as the pointer is on it. */
export const showControls = (page: Page) => page.keyboard.press('Tab');

/** Presses something in the bar, however long the machine takes for it. */
export async function use(page: Page, name: string | RegExp) {
  await expect(async () => {
    await showControls(page);
    await bar(page).hover({ timeout: 4_000 });
  }).toPass({ timeout: 60_000 });
  await control(page, name).click();
}

export async function shareScreen(page: Page) {
  await use(page, 'Share');
  await page.getByRole('menuitem', { name: 'Share my screen' }).click();
}

/** Goes out of the meeting as people do: by the bar's last button, and yes, they mean it. */
export async function leave(page: Page) {
  await use(page, 'Leave');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Leave', exact: true }).click();
}

/** A person's line in the open list of participants. */
export const line = (page: Page, name: string) => page.getByRole('row', { name });

/** Opens the menu of a person's line. */
export async function openMenu(page: Page, name: string) {
  await line(page, name).hover();
  await line(page, name).getByRole('button', { name: 'More' }).click();
}

/** Chooses in the menu of somebody's line. */
export async function choose(page: Page, name: string, command: string) {
  await openMenu(page, name);
  await page.getByRole('menuitem', { name: command, exact: true }).click();
}

/** A message that waited too long for its connection says so, and its writer sends it again. */
export async function expectToArrive(writer: Page, reader: Page, text: string) {
  const [again, arrived] = [
    writer.getByRole('button', { name: 'Send again' }),
    reader.locator('#chat_list_tabpanel').getByText(text),
  ];
  await expect(async () => {
    if (await again.isVisible()) await again.click({ timeout: 1_000 });
    await expect(arrived).toHaveCount(1, { timeout: 2_000 });
  }).toPass({ timeout: 90_000 });
}

/** Sends a message from the open chat. */
export async function write(page: Page, text: string) {
  await page.getByRole('textbox', { name: 'Enter message...' }).click();
  await page.keyboard.type(text);
  await page.keyboard.press('Enter');
}
