import type { Page } from '@playwright/test';
import { axe, expect as expectAtOnce, leave, showControls, test } from './test';

/** Coming into a call takes a while when the machine has much to do. */
const expect = expectAtOnce.configure({ timeout: 15_000 });
test.describe.configure({ timeout: 90_000 });

const HANNA = 'hanna@northlight.example';
const ROOM = '/conf/call/4829153301';
const OTHER_ROOM = '/conf/call/4836807622';

const control = (page: Page, name: string) =>
  page.getByRole('toolbar', { name: 'Meeting controls' }).getByRole('button', { name, exact: true });
const voice = (page: Page) => page.getByRole('log');

async function comeIn(page: Page, room: string, name?: string) {
  await page.goto(`${room}?skipJoin=true${name ? `&name=${encodeURIComponent(name)}` : ''}`);
  await expect(voice(page)).toContainText('You are in the meeting.');
}

test('somebody finds, switches and leaves by keyboard, and hears what happens', async ({ page }) => {
  await comeIn(page, OTHER_ROOM, 'Nora Falk');
  await expect(voice(page)).toContainText('The others can hear you. Your camera is on.');
  await control(page, 'More').focus();
  for (const name of ['Share', 'Audio settings', 'Audio']) {
    await page.keyboard.press('ArrowRight');
    await expect(control(page, name)).toBeFocused();
  }
  await page.keyboard.press('Enter');
  await expect(control(page, 'Audio')).toHaveAttribute('aria-pressed', 'false');
  await expect(voice(page)).toContainText('You are muted.');
  await page.keyboard.press('Alt+v');
  await expect(voice(page)).toContainText('Your camera is off.');

  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Enter');
  const microphones = page.getByRole('group', { name: 'Microphone' }).getByRole('menuitemradio');
  await expect(microphones.first()).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(control(page, 'Audio settings')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(microphones.nth(1)).toBeChecked();
  await page.keyboard.press('Escape');

  await control(page, 'Leave').focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alertdialog', { name: 'Leave' })).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Thank you for joining' })).toBeVisible();
  await expect(voice(page)).toContainText('You have left the meeting.');
});

test('a host decides who is seen and heard, closes the door, and ends the meeting for all', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(HANNA);
  await comeIn(host, ROOM);
  await comeIn(guest, ROOM, 'Nora Falk');
  await showControls(guest);
  await control(guest, 'Share').click();
  await expect(voice(guest)).toContainText('Everybody sees what you share.');

  await showControls(host);
  await control(host, 'More').click();
  await host.getByRole('menuitem', { name: 'Moderator controls' }).click();
  await host.getByLabel('Presentation mode').click();
  await expect(host.getByLabel('Presentation mode')).toBeChecked();
  for (const said of ["You don't share anything any more.", 'Your camera is off.', 'You are muted.'])
    await expect(voice(guest)).toContainText(said);
  await showControls(guest);
  for (const [name, why] of [
    ['Share', 'Only moderators can share'],
    ['Video', 'Only moderators can enable their video'],
    ['Audio', 'Muted by the moderator'],
  ] as const) {
    await expect(control(guest, name)).toBeDisabled();
    await expect(control(guest, name)).toHaveAttribute('aria-description', why);
  }
  // the keys can't do what the buttons refuse
  await guest.keyboard.press('Alt+v');
  await guest.keyboard.press('Alt+a');

  await host.getByLabel('Conversation mode').click();
  await host.getByRole('button', { name: 'Lock', exact: true }).click();
  await expect(host.getByText('Meeting locked')).toBeVisible();
  await axe(host);
  await host.keyboard.press('Escape');
  await showControls(guest);
  await expect(control(guest, 'Audio')).toBeEnabled();
  await expect(control(guest, 'Audio')).toHaveAttribute('aria-pressed', 'false');
  await expect(control(guest, 'Video')).toHaveAttribute('aria-pressed', 'false');

  await showControls(host);
  await control(host, 'Leave').click();
  await host.getByRole('button', { name: 'End for all' }).click();
  for (const page of [host, guest])
    await expect(page.getByRole('heading', { name: 'Meeting ended' })).toBeVisible();
});

test('the bar folds into its menu, goes at rest, and stays while it is used', async ({ page }) => {
  await comeIn(page, OTHER_ROOM, 'Mira Holm');
  for (const theme of ['light', 'dark'])
    for (const [width, height] of [
      [390, 844],
      [768, 1024],
      [1440, 900],
    ] as const) {
      await page.setViewportSize({ width, height });
      await page.evaluate((name) => document.documentElement.setAttribute('data-theme', name), theme);
      await showControls(page);
      const edges = await page.locator('.control-bar__item').evaluateAll((items) => {
        const boxes = items.map((item) => item.getBoundingClientRect());
        return boxes.every(({ left, right }) => left >= 0 && right <= innerWidth);
      });
      expect(edges, `${width} px`).toBe(true);
      await control(page, 'More').click();
      await expect(page.getByRole('menuitem', { name: 'Meeting details' })).toBeVisible();
      await axe(page);
      await page.keyboard.press('Escape');
    }

  const bar = page.getByRole('toolbar', { name: 'Meeting controls' });
  await control(page, 'Audio settings').click();
  await page.waitForTimeout(6_000);
  await expect(page.getByRole('menu')).toBeVisible();
  await expect(bar).toBeVisible();
  await page.mouse.click(700, 300);
  await page.mouse.click(700, 300);
  await page.mouse.move(600, 300);
  await expect(bar).toBeHidden();
  await showControls(page);
  await expect(bar).toBeVisible();
  await leave(page);
});
