/*
 * Walks through the signed-in home page: what it shows, how a meeting is started or joined from
 * it, where its links lead, and how an idle session ends. Nearly every test begins with openHome,
 * which returns only when the page is drawn, and those that start a meeting catch its new window
 * with opened. Several tests keep one page open while something happens in another window or
 * account, to prove that the page follows without a reload.
 */
import type { Page } from '@playwright/test';
import { leave } from './room';
import { axe, expect, signIn, test } from './test';

const HANNA = 'hanna@northlight.example';
/**
 * In milliseconds, as the fake clock counts: 24 * MINUTE is 1,440,000.
 */
const MINUTE = 60_000;

/**
 * Signs in and asks for the short address, which must redirect to the list of conferences. Waiting
 * for the account region keeps later steps from acting on a half-drawn page.
 */
async function openHome(page: Page, email: string) {
  await signIn(page, email);
  await page.goto('/conf');
  await expect(page).toHaveURL('/conf/conferences');
  await expect(page.getByRole('region', { name: 'Account details' })).toBeVisible();
}
/**
 * Runs inside the page, so the context needs leave to read the clipboard first.
 */
const clipboard = (page: Page) => page.evaluate(() => navigator.clipboard.readText());

test('a host sees who they are and what today holds, and knows how others get in', async ({
  page,
  context,
  baseURL,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await openHome(page, HANNA);
  await expect(page.getByRole('heading', { name: 'Hi Hanna Berg!' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Portfolio weekly' })).toBeVisible();
  // The link's name carries the number of meetings in progress, so this checks the count as well
  // as the mark for the current page.
  await expect(page.getByRole('link', { name: /^Meet 1 in progress/ })).toHaveAttribute(
    'aria-current',
    'page',
  );
  await expect(page).toHaveTitle('Meet');
  await axe(page);

  await page.getByRole('button', { name: /Copy my meeting room link/ }).click();
  await expect(page.getByText('Copied to clipboard').first()).toBeVisible();
  expect(await clipboard(page)).toBe(`${baseURL}/conf/call/4829153301`);

  await page.getByRole('button', { name: 'Audio conferencing details' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Copy details' }).click();
  await expect(dialog.getByRole('button', { name: 'Copied' })).toBeVisible();
  // The s flag lets a dot match line breaks, so one pattern checks the whole text in order: title,
  // link, telephone number, access code. The code has the same digits as the end of the link.
  expect(await clipboard(page)).toMatch(
    /^Join Northlight Studio Meeting:\n.+\/conf\/call\/4829153301\n.+\+1 202 555 0143.+Access code: 4829153301/s,
  );
  await dialog.getByRole('button', { name: 'Phone controls' }).click();
  await expect(dialog.getByText('*6')).toBeVisible();
  await expect(dialog.getByText('Mute or unmute your line')).toBeVisible();
  await axe(page, '[role=dialog]');
  await dialog.getByRole('button', { name: 'Back' }).click();

  await dialog.getByRole('button', { name: 'Dial-in numbers' }).click();
  const numbers = dialog.getByRole('list', { name: 'Dial-in numbers' }).getByRole('listitem');
  // The host's own first; of 3,000 only those in sight are drawn.
  await expect(numbers.first()).toContainText('Washington, United States');
  expect(await numbers.count()).toBeLessThan(40);
  // Typed without clicking into the search field, so it works only if the opened list has put the
  // focus there or passes the keys on.
  await page.keyboard.type('reykj');
  await expect(numbers.first()).toContainText('Reykjavík, Iceland');
  // The same field finds a place by the beginning of its number.
  await page.getByRole('searchbox').fill('+44 20');
  await expect(numbers.first()).toContainText('London, United Kingdom');
  await page.getByRole('searchbox').fill('atlantis');
  await expect(dialog.getByText('No dial-in numbers found')).toBeVisible();
  await axe(page, '[role=dialog]');
  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
});

/** Meetings open in a window of their own. */
async function opened(page: Page, open: () => Promise<unknown>): Promise<Page> {
  // The wait for the new page starts before the click. Were the click awaited first, the window
  // could open before anybody listened, and the wait would never end well.
  const [meeting] = await Promise.all([page.context().waitForEvent('page'), open()]);
  return meeting;
}
const self = (meeting: Page) => meeting.getByRole('figure', { name: 'You' });

test('a host starts their own room with the camera or with sound alone, and the home page follows', async ({
  page,
}) => {
  await openHome(page, 'marta@northlight.example');
  // Exact, because the button for the start options also has a name that begins with this word.
  const start = page.locator('.start').getByRole('button', { name: 'Start', exact: true });
  const meeting = await opened(page, () => start.click());
  await expect(self(meeting).locator('video')).toBeVisible();
  // The home page isn't reloaded in this test, so the heading must come and go by itself as the
  // meeting starts and ends.
  const live = page.getByRole('heading', { name: "Marta Lindqvist's meeting" });
  await expect(live).toBeVisible();
  await leave(meeting);
  await expect(live).toHaveCount(0);
  // Leaving may have closed the window already.
  if (!meeting.isClosed()) await meeting.close();

  await page.getByRole('button', { name: 'Start meeting options' }).click();
  // A click turns the setting over. The first start showed a picture, so video was on, and this
  // switches it off.
  await page.getByRole('menuitemcheckbox', { name: 'Join with video on' }).click();
  await page.keyboard.press('Escape');
  const quiet = await opened(page, () => start.click());
  await expect(self(quiet)).toBeVisible();
  // Waits until the controls are drawn. The check for no video would otherwise pass at once in a
  // room still empty.
  await expect(quiet.getByRole('button', { name: 'Audio', exact: true })).toBeVisible();
  await expect(self(quiet).locator('video')).toHaveCount(0);
});

test('somebody joins another meeting by its code, and is told when it is wrong', async ({ page }) => {
  await openHome(page, 'jonas@northlight.example');
  await page.locator('.start').getByRole('button', { name: 'Join', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Join another meeting' });
  // The next keys go to whatever has the focus, so it must be in the field by now.
  await expect(dialog.getByLabel('Enter access code')).toBeFocused();
  await page.keyboard.type('99 99');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('alert')).toHaveText('The access code entered is not valid.');
  await axe(page, '[role=dialog]');
  // Blanks and hyphens don't count: "4829 153-301" leads to the room 4829153301.
  await dialog.getByLabel('Enter access code').fill('4829 153-301');
  const meeting = await opened(page, () => page.keyboard.press('Enter'));
  await expect(meeting).toHaveURL(/\/conf\/call\/4829153301/);
  await expect(dialog).toHaveCount(0);
});

test('every place that is offered is there', async ({ page }) => {
  await openHome(page, HANNA);
  // The menu is opened first, so that its links are in the page when they are gathered.
  await page.getByRole('button', { name: HANNA }).click();
  await expect(page.getByRole('menuitem', { name: 'Settings' })).toBeVisible();
  const offered = page.locator('header a[href^="/conf"], [role=menuitem][href^="/conf"]');
  // Addresses are kept as plain strings, since the elements are gone after the first navigation.
  // The set drops a place offered both in the header and in the menu.
  const places = new Set(
    await offered.evaluateAll((links) => links.map((link) => link.getAttribute('href')!)),
  );
  // With nothing gathered the loop below would run zero times and the test would pass without
  // looking at anything.
  expect(places.size).toBeGreaterThan(1);
  for (const place of places) {
    await page.goto(place);
    await expect(page.getByRole('heading').first()).toBeVisible();
    await expect(page.getByText("This page isn't here yet.")).toHaveCount(0);
  }
});

test('a notice of the service stands on every page until it is closed', async ({ page, newPerson }) => {
  await openHome(page, 'leila@northlight.example');
  const reseller = await newPerson('priya@velmora.example');
  await reseller.goto('/conf');
  const message = 'Calls by phone are disturbed in Sweden.';
  // The request is sent from within the page, so it carries that person's session, and the token
  // is taken from the page's own meta tag.
  await reseller.evaluate(async (text) => {
    const token = document.querySelector<HTMLMetaElement>('meta[name="csrf-token"]')!.content;
    await fetch('/customer_notifications', {
      method: 'POST',
      headers: { 'X-CSRF-Token': token, 'Content-Type': 'application/json' },
      body: JSON.stringify({ message: text }),
    });
  }, message);
  const notice = page.getByRole('status').filter({ hasText: message });
  // This page was open before the message was sent, so the notice has to reach it live.
  await expect(notice).toBeVisible();
  await page.getByRole('button', { name: 'leila@northlight.example' }).click();
  await page.getByRole('menuitem', { name: 'Settings' }).click();
  await expect(page.getByRole('link', { name: 'Picture' })).toBeVisible();
  // Going to another page must neither close the notice nor lose it.
  await expect(notice).toBeVisible();
  await notice.getByRole('button', { name: 'Close' }).click();
  await expect(notice).toHaveCount(0);
});

test('everything is there on a phone, and by the keyboard one gets out', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await openHome(page, 'yuki@northlight.example');
  await expect(page.getByRole('button', { name: 'Join another meeting' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Schedule' })).toBeVisible();
  await axe(page);

  await page.getByRole('button', { name: 'Yuki' }).focus();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('menuitem', { name: 'Settings' })).toBeFocused();
  await expect(page.getByRole('menuitem', { name: 'Connection test' })).toBeVisible();
  await axe(page);
  // End goes to the last item of the menu, and Enter chooses it. That the login page follows shows
  // that this item signs out.
  await page.keyboard.press('End');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/\/login/);
  // A page that guests may see too.
  await page.goto('/conf/apps/downloads');
  await expect(page.getByRole('link', { name: 'Sign in' })).toBeVisible();
});

test('an idle account is warned, stays while its owner is busy in any window, and is signed out even if the service is away at first', async ({
  page,
  context,
}) => {
  // Installed before any page is opened, so that the timers of both windows run on the fake clock.
  await context.clock.install();
  await openHome(page, 'priya@velmora.example');
  const other = await context.newPage();
  await other.goto('/conf/drive');
  await expect(other.getByRole('heading').first()).toBeVisible();
  const warning = page.getByRole('alertdialog', { name: 'Inactive' });

  // By the check below, this page has been idle for 24 + 2 = 26 minutes, but the other window for
  // only 2. No warning may show, so the windows must share what their owner does.
  await context.clock.runFor(24 * MINUTE);
  await other.mouse.move(10, 10);
  await context.clock.runFor(2 * MINUTE);
  await expect(warning).toHaveCount(0);
  // Now 2 + 24 = 26 minutes have passed since the last movement in either window, and the warning
  // is due.
  await context.clock.runFor(24 * MINUTE);
  await expect(warning).toBeVisible();
  await page.mouse.move(20, 20);
  await expect(warning).toHaveCount(0);

  // From here every attempt to sign out fails on the way. The page must still hide the account
  // when the time is up.
  await context.route('**/login/logout', (route) => route.abort());
  await context.clock.runFor(29 * MINUTE);
  await expect(page.getByText('Priya')).toHaveCount(0);
  await context.unroute('**/login/logout');
  // Each try moves the fake clock on by six seconds, so that a repeated attempt to sign out falls
  // due without six real seconds of waiting.
  await expect(async () => {
    await context.clock.runFor(6000);
    expect(page.url()).toContain('/login');
  }).toPass();
});
