/*
 * Walks whole meetings from sign-in or a new account to the goodbye, with host and guest in pages
 * of their own. The first test covers the waiting room, screen sharing, chat, files and ending for
 * all; the second pairs a host on a phone with a guest who uses nothing but keys. The helpers
 * start the meeting and write in the chat, and each relies on the state the steps before it have
 * left, such as an open chat with the focus in its field.
 */
import type { Locator, Page } from '@playwright/test';
import { expectFilm, leave, shareScreen, tile, use } from './room';
import { change, expect, test } from './test';

// The whole way that people go, from the first page to the goodbye.

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

const chat = (page: Page) => page.getByRole('complementary', { name: 'Chat' });
const messages = (page: Page) => chat(page).getByRole('list');

/** One's own room; today's meetings have buttons of the same name. */
const start = (home: Page) => home.locator('.start').getByRole('button', { name: 'Start', exact: true });

/** Meetings open in a window of their own. */
async function startMeeting(page: Page, press: () => Promise<unknown>) {
  // The wait for the new window starts together with the press; begun after it, it could miss a
  // window that opens quickly.
  const [room] = await Promise.all([page.context().waitForEvent('page'), press()]);
  await expect(tile(room, 'You').locator('video')).toBeVisible();
  return room;
}

async function say(page: Page, text: string) {
  // in Firefox one window at a time has the keyboard
  await page.bringToFront();
  const field = page.getByRole('textbox', { name: 'Enter message...' });
  // Checks the focus instead of clicking, so opening the chat has to put it in the field. Callers
  // therefore open the chat first.
  await expect(field).toBeFocused();
  await page.keyboard.type(text);
  await page.keyboard.press('Enter');
}

test('a host signs in, lets a guest in, and they talk, show, write, send files, and part', {
  tag: '@firefox',
}, async ({ page: home, context, newPerson }) => {
  // The invitation link is read back from the clipboard further down, which needs this leave.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await home.goto('/');
  await home.getByRole('button', { name: /^Sign in/ }).click();
  await home.getByLabel('Email address or username').fill('marta@northlight.example');
  await home.getByLabel('Password', { exact: true }).fill('Velmora-2027');
  await button(home, 'Sign in').click();
  await expect(home.getByRole('heading', { name: 'Hi Marta Lindqvist!' })).toBeVisible();
  // Set before the meeting starts, so that the guest has to wait and be admitted.
  await change(home, '/accounts/', { waiting_room_allowed: true });
  const host = await startMeeting(home, () => start(home).click());
  await button(host, 'Meeting details').click();
  await host.getByRole('dialog').getByRole('button', { name: /^http/ }).click();
  const link = await host.evaluate(() => navigator.clipboard.readText());
  await host.keyboard.press('Escape');
  // Closing the dialog has to return the focus to the button that opened it.
  await expect(button(host, 'Meeting details')).toBeFocused();

  const guest = await newPerson();
  await guest.goto(link);
  await guest.getByLabel('Enter your name').fill('Ines Duarte');
  await guest.getByRole('button', { name: 'Join meeting' }).click();
  // Here the guest hasn't joined yet: this is their own picture on the page before the call.
  await expectFilm(tile(guest, 'Ines Duarte'));
  await button(guest, 'Join Meeting').click();
  await expect(guest.getByText('Please wait, Marta Lindqvist will let you in soon.')).toBeVisible();
  await expect(host.getByText('Ines Duarte is waiting to join')).toBeVisible();
  await button(host, 'Admit').click();
  await expectFilm(tile(host, 'Ines Duarte'));
  // Both directions are checked, as one side can receive film while the other doesn't.
  await expectFilm(tile(guest, 'Marta Lindqvist'));

  await shareScreen(guest);
  await expect(guest.getByText('You are sharing your screen with everyone')).toBeVisible();
  await expect(host.getByRole('img', { name: 'Screen sharing' }).first()).toBeVisible();
  await button(guest, 'Stop sharing').click();
  await expect(host.getByRole('img', { name: 'Screen sharing' })).toHaveCount(0);

  await use(host, /^Chat/);
  await say(host, 'Do you have the plan?');
  // The guest's chat is still closed, so the message has to announce itself.
  await expect(guest.getByRole('alert').filter({ hasText: 'Do you have the plan?' })).toBeVisible();
  await use(guest, /^Chat/);
  await say(guest, 'Here it is');
  const plan = { name: 'Plan.txt', mimeType: 'text/plain', buffer: Buffer.from('Paper samples by Friday') };
  // The label may fit more than one element, and files can be set just on the input itself.
  await guest.getByLabel('Upload file').and(guest.locator('input')).setInputFiles(plan);
  await expect(messages(host).getByText('Here it is')).toBeVisible();
  await expect(chat(host).getByText('Plan.txt')).toBeVisible();

  await use(guest, 'Audio');
  // Muting is checked on the host's page, where it has to arrive over the connection.
  await expect(tile(host, 'Ines Duarte')).toContainText('Muted');
  await leave(guest);
  await expect(guest.getByRole('heading', { name: 'Thank you for joining' })).toBeVisible();
  await expect(tile(host, 'Ines Duarte')).toHaveCount(0);
  await use(host, 'Leave');
  await button(host, 'End for all').click();
  // the meeting's window has done its work
  await expect.poll(() => host.isClosed()).toBe(true);
});

test.describe('on a phone', () => {
  // Without touch turned on, the taps in this test would fail.
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, colorScheme: 'dark' });

  test('a new person opens an account and meets somebody who has only a keyboard', async ({
    page: home,
    newPerson,
  }) => {
    await home.goto('/login/login');
    await home.getByRole('link', { name: 'Create an account' }).tap();
    await home.getByLabel('Your name').fill('Mira Holm');
    await home.getByLabel('Email address').fill('mira@holm.example');
    await home.getByLabel('Create password').fill('Autumn-leaves-44');
    await home.getByRole('checkbox').check();
    await button(home, 'Create account').tap();
    await expect(home.getByRole('heading', { name: 'Hi Mira Holm!' })).toBeVisible();
    const host = await startMeeting(home, () => start(home).tap());

    const guest = await newPerson();
    const press = (key: string) => guest.keyboard.press(key);
    // Goes forward with Tab until the target has the focus, and fails instead of circling for ever
    // when it can't be reached. It looks before it presses: a target already focused costs no key,
    // and one three stops away is found in the fourth round.
    const walkTo = async (target: Locator) => {
      // the bar may rest
      if (!(await target.isVisible())) await press('Tab');
      await expect(target).toBeVisible();
      for (let steps = 0; steps < 60; steps += 1) {
        if (await target.evaluate((element) => element === document.activeElement)) return;
        await press('Tab');
      }
      throw new Error(`No way by keyboard to ${target}`);
    };
    // Takes the bare path of the host's address, without any query that belongs to the host's own
    // window.
    await guest.goto(new URL(host.url()).pathname);
    await expect(guest.getByLabel('Enter your name')).toBeFocused();
    await guest.keyboard.type('Elias Stern');
    await press('Enter');
    // The focus has to move to the next button by itself, as the Enter that follows is sent to
    // whatever has it.
    await expect(button(guest, 'Join Meeting')).toBeFocused();
    await press('Enter');
    await expectFilm(tile(host, 'Elias Stern'));
    await expectFilm(tile(guest, 'Mira Holm'));
    // the button that was pressed has gone
    await expect(guest.getByRole('main')).toBeFocused();

    await press('Tab');
    await walkTo(guest.getByRole('button', { name: /^Chat/ }));
    await press('Enter');
    await say(guest, 'Hello from my keyboard');
    // On the narrow screen the chat is reached through the menu, not by a button in the bar.
    await use(host, 'More');
    await host.getByRole('menuitem', { name: /^Chat/ }).tap();
    await expect(messages(host).getByText('Hello from my keyboard')).toBeVisible();
    await host.getByRole('button', { name: 'Close sidebar' }).tap();
    await expect(button(host, 'Leave')).toBeVisible();

    await walkTo(button(guest, 'Audio'));
    await press('Enter');
    await expect(tile(host, 'Elias Stern')).toContainText('Muted');
    await walkTo(button(guest, 'Leave'));
    await press('Enter');
    // Looked for inside the dialog, since the bar has a button of the same name.
    await walkTo(guest.getByRole('alertdialog').getByRole('button', { name: 'Leave', exact: true }));
    await press('Enter');
    await expect(guest.getByRole('heading', { name: 'Thank you for joining' })).toBeVisible();
    await walkTo(button(guest, 'Rejoin meeting'));
    // The host's call goes on without the guest, whose tile must be gone although rejoining is on
    // offer.
    await expect(tile(host, 'Elias Stern')).toHaveCount(0);
  });
});
