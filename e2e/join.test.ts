/*
 * Checks what becomes of camera and microphone between the door of a meeting and the call, in a
 * browser with pretended devices where each test grants permission or leaves it out. watchTracks
 * notes the tracks a page opens, and lights later tells which kinds are still live, whatever the
 * buttons claim. For that it has to be set up before the page is loaded.
 */
import type { Locator, Page } from '@playwright/test';
import { findChromium } from '../scripts/chromium.mjs';
import { comeIn, control, ROOM, showControls, tile, use } from './room';
import { axe, expect, test } from './test';

// Without the answer that the other tests give by themselves: here each person decides, and a whole browser asks them.
test.use({
  launchOptions: { executablePath: findChromium(), args: ['--use-fake-device-for-media-stream'] },
});
// One after the other: each worker would start that browser anew.
test.describe.configure({ mode: 'default' });

/** Notes every track that the page opens. */
const watchTracks = (page: Page) =>
  page.addInitScript(() => {
    // This runs anew with each load, before the page's own scripts. After a reload the list is
    // empty again, so it tells only what the new page has opened.
    const tracks: MediaStreamTrack[] = [];
    Object.assign(window, { tracks });
    const devices = navigator.mediaDevices;
    // Bound, as the browser's function fails when it is called without its object. If it rejects,
    // the page gets that error as usual and nothing is noted.
    const open = devices.getUserMedia.bind(devices);
    devices.getUserMedia = async (constraints) => {
      const stream = await open(constraints);
      tracks.push(...stream.getTracks());
      return stream;
    };
  });
/** What the lights of camera and microphone show. */
const lights = (page: Page) =>
  page.evaluate(() => {
    const { tracks } = window as unknown as { tracks: MediaStreamTrack[] };
    // Each kind once and in a fixed order, so that the result can be compared with a list: two
    // live microphones and an ended camera give just "audio". A track that is muted but not
    // stopped is still live.
    return [
      ...new Set(tracks.filter(({ readyState }) => readyState === 'live').map(({ kind }) => kind)),
    ].sort();
  });

async function comeToDoor(page: Page, name: string) {
  // Before goto, because the script applies only to pages loaded after it was added.
  await watchTracks(page);
  await page.goto(ROOM);
  await page.getByLabel('Enter your name').fill(name);
  await page.getByRole('button', { name: 'Join meeting' }).click();
}
/** The pretended microphone beeps for a moment, twice a second: whoever looks once a second may never see it. */
const expectVoice = (level: Locator) =>
  expect.poll(() => level.getAttribute('aria-valuenow'), { intervals: [70] }).not.toBe('0');
/**
 * Exact, since the form that asks for the name has a button "Join meeting", which differs only in
 * one capital.
 */
const join = (page: Page) => page.getByRole('button', { name: 'Join Meeting', exact: true });

test('people see and hear themselves, choose their devices, and arrive as they are', async ({
  page,
  context,
  newPerson,
}) => {
  await context.grantPermissions(['camera', 'microphone']);
  await comeToDoor(page, 'Nora Falk');
  await expect(tile(page, 'Nora Falk').locator('video')).toHaveJSProperty('paused', false);
  await page.getByRole('button', { name: 'Settings' }).click();
  const level = page.getByRole('meter', { name: 'Microphone' });
  await expectVoice(level);
  await page.getByRole('combobox', { name: 'Microphone' }).selectOption({ label: 'Fake Audio Input 1' });
  // the tone takes two seconds
  const tone = page.getByRole('button', { name: 'Test' });
  // The button is disabled only while the tone plays, so the watching starts before the click and
  // doesn't come too late.
  await Promise.all([expect(tone).toBeDisabled(), tone.click()]);
  await expect(page.getByRole('button', { name: 'Test' })).toBeEnabled();
  await expectVoice(level);
  await axe(page);
  await join(page).click();

  // Elias comes without a camera of his own. What counts is that Nora's picture, opened at the
  // door, reaches somebody else.
  const other = await newPerson();
  await comeIn(other, ROOM, { name: 'Elias Stern' });
  await expect(tile(other, 'Nora Falk').locator('video')).toHaveJSProperty('paused', false);
  expect(await lights(page)).toEqual(['audio', 'video']);
});

test('a camera that is switched off at the door stays off', async ({ page, context }) => {
  await context.grantPermissions(['camera', 'microphone']);
  await comeToDoor(page, 'Nora Falk');
  await expect(tile(page, 'Nora Falk').locator('video')).toBeVisible();
  await page.getByRole('button', { name: 'Video' }).click();
  await expect(page.getByText('Camera is off')).toBeVisible();
  await expect.poll(() => lights(page)).toEqual(['audio']);
  // The choice must survive the reload, and the new page may not open the camera for good just
  // because permission is there.
  await page.reload();
  await expect(page.getByText('Camera is off')).toBeVisible();
  await expect.poll(() => lights(page)).toEqual(['audio']);
  await join(page).click();
  await expect(control(page, 'Leave')).toBeVisible();
  await expect.poll(() => lights(page)).toEqual(['audio']);
});

test('the call takes over what is open at the door, but for a camera that is switched off at last', async ({
  newPerson,
}) => {
  const comeWithCamera = async (name: string) => {
    const page = await newPerson();
    await page.context().grantPermissions(['camera', 'microphone']);
    await comeToDoor(page, name);
    // A picture that plays means the devices are open, so the tracks can be counted from here on.
    await expect(tile(page, name).locator('video')).toHaveJSProperty('paused', false);
    return page;
  };
  const countTracks = (page: Page) =>
    page.evaluate(() => (window as unknown as { tracks: unknown[] }).tracks.length);

  const nora = await comeWithCamera('Nora Falk');
  const opened = await countTracks(nora);
  await join(nora).click();
  await expect(tile(nora, 'You').locator('video')).toHaveJSProperty('paused', false);
  // The same number as at the door: the call has taken over the open tracks and hasn't asked the
  // browser for new ones.
  expect([await countTracks(nora), await lights(nora)]).toEqual([opened, ['audio', 'video']]);
  await use(nora, 'Video');
  await expect.poll(() => lights(nora)).toEqual(['audio']);

  const elias = await comeWithCamera('Elias Stern');
  // in one breath
  const enter = await join(elias).elementHandle();
  // Both clicks happen within one call in the page. Two clicks from the test would leave time in
  // between for the camera to stop, and the tight case would go untested.
  await elias.getByRole('button', { name: 'Video' }).evaluate((camera: HTMLElement, next) => {
    camera.click();
    (next as HTMLElement).click();
  }, enter);
  await expect(control(elias, 'Leave')).toBeVisible();
  // Asked once, without polling: when the controls of the call are there, the camera has to be off
  // already.
  expect(await lights(elias)).toEqual(['audio']);
  // The tile comes first, as a tile that isn't there would have no video either and the next line
  // would prove nothing.
  await expect(tile(nora, 'Elias Stern')).toBeVisible();
  await expect(tile(nora, 'Elias Stern').locator('video')).toHaveCount(0);
});

test('a reload puts nobody on air who had switched themselves off', async ({ page, context }) => {
  await context.grantPermissions(['camera', 'microphone']);
  await watchTracks(page);
  await comeIn(page, ROOM, { name: 'Nora Falk', withCamera: true });
  const states = async () => {
    // Called on every look, since the buttons' state can be read only while they are there.
    await showControls(page);
    return Promise.all(['Audio', 'Video'].map((name) => control(page, name).getAttribute('aria-pressed')));
  };
  await expect.poll(states).toEqual(['true', 'true']);
  await page.reload();
  await expect.poll(states).toEqual(['true', 'true']);
  await use(page, 'Audio');
  await use(page, 'Video');
  await expect.poll(states).toEqual(['false', 'false']);
  await page.reload();
  // Waits until the call stands again, so that the states below are those after the return.
  await expect(page.getByRole('log').first()).toContainText('You are in the meeting.');
  await expect.poll(states).toEqual(['false', 'false']);
  // The microphone is switched off and yet its track stays live, so "audio" is right here; of the
  // camera no live track may be left.
  await expect.poll(() => lights(page)).toEqual(['audio']);
  await expect(tile(page, 'You').locator('video')).toHaveCount(0);
});

test('people come in without any device, and read what to do about it', async ({ page }) => {
  await comeToDoor(page, 'Nora Falk');
  await expect(page.getByRole('alert')).toContainText('have been blocked by the browser');
  await axe(page);
  // Permission is still missing, so this changes nothing. The way into the meeting has to stay
  // open all the same.
  await page.getByRole('button', { name: 'Retry' }).click();
  await join(page).click();
  await expect(control(page, 'Leave')).toBeVisible();
  await expect(tile(page, 'You')).toBeVisible();
  expect(await lights(page)).toEqual([]);
});

test('a phone has all of it on one screen', async ({ page, context }) => {
  await context.grantPermissions(['camera', 'microphone']);
  await page.setViewportSize({ width: 390, height: 844 });
  await page.emulateMedia({ colorScheme: 'dark' });
  await comeToDoor(page, 'Nora Falk');
  await expect(tile(page, 'Nora Falk').locator('video')).toBeVisible();
  // A ratio of 1 asks for the whole button on the screen. Below it must hold with the settings
  // open too.
  await expect(join(page)).toBeInViewport({ ratio: 1 });
  await page.getByRole('button', { name: 'Settings' }).click();
  await expect(join(page)).toBeInViewport({ ratio: 1 });
  await axe(page);
  await join(page).click();
  await expect(control(page, 'Leave')).toBeVisible();
});

test('a guest says who they are while the room is still on its way', async ({ page }) => {
  let letGo = () => {};
  // The function given to a Promise runs at once, so letGo is the real one before the route below
  // can need it.
  const held = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  // Keeps the script of the room back until letGo is called, so the name is surely entered before
  // the room is there.
  await page.route(/\/assets\/inside-/, async (route) => {
    await held;
    await route.continue();
  });
  // goto would otherwise wait for the load event, which the held script can keep from coming.
  await page.goto(ROOM, { waitUntil: 'commit' });
  const name = page.getByLabel('Enter your name');
  await name.fill('Guest 7');
  await name.press('Enter');
  await expect(page.getByText('that name is reserved')).toBeVisible();
  await name.fill('Ada Winter');
  await name.press('Enter');
  letGo();
  await expect(join(page)).toBeVisible();
  await expect(page.getByText('You come in as Ada Winter.')).toBeVisible();
});
