/*
 * Puts one to three browser pages into the same meeting room and checks what the first of them
 * shows: arrangements, pins and spotlight, pages of tiles, and controls that hide; the last test
 * watches from a second page. People join through the helpers of ./room, and each step waits for
 * something visible before the next one acts. The first test also keeps state inside the page:
 * markVideos leaves titles and a counter there which countSame reads later, so the marking has to
 * come first and the page must not reload in between.
 */
import type { Page } from '@playwright/test';
import { choose, comeIn, control, HANNA, ROOM, shareScreen, tile, use } from './room';
import { axe, expect, test } from './test';

/**
 * The button bears the name of the arrangement now in force, so it is found by the ending of its
 * name, whichever that is.
 */
async function arrange(page: Page, name: string) {
  await page.getByRole('button', { name: /view$/ }).click();
  await page.getByRole('menuitemradio', { name }).click();
}

/** Marks the videos that play now: whoever counts later knows them again. */
const markVideos = (page: Page) =>
  page.evaluate(() => {
    const counts = { paused: 0 };
    // Pause events don't bubble. Listening on the document in the capture phase hears them from
    // every video, even from one that is added later.
    document.addEventListener('pause', () => counts.paused++, true);
    const videos = [...document.querySelectorAll('.stage video')];
    // The title sits on the element itself, so a video that is taken out and built anew comes back
    // without it.
    for (const video of videos) (video as HTMLElement).title = 'the same';
    // The window gets the same object that the listener counts in, so later pauses show up there.
    Object.assign(window, { counts });
    return videos.length;
  });
/**
 * Gives the marked videos still on the stage and the pauses since the marking. With two marked,
 * [2, 0] means nothing was touched; one rebuilt element makes the first number 1. Without
 * markVideos before it there are no counts, and the call throws.
 */
const countSame = (page: Page) =>
  page.evaluate(() => [
    document.querySelectorAll('.stage video[title="the same"]').length,
    (window as unknown as { counts: { paused: number } }).counts.paused,
  ]);

test('a shared screen takes the stage, the gallery returns, and nobody’s picture stops for it', async ({
  page,
  newPerson,
}) => {
  await comeIn(page, ROOM, { name: 'Nora Falk', withCamera: true });
  const [other, third] = [await newPerson(), await newPerson()];
  await comeIn(other, ROOM, { name: 'Elias Stern', withCamera: true });
  await comeIn(third, ROOM, { name: 'Mira Holm' });
  await expect(tile(page, 'Elias Stern').locator('video')).toBeVisible();
  await expect(tile(page, 'Mira Holm')).toBeVisible();
  await axe(page);

  // Only videos present at this moment are marked, which is why the picture from the second person
  // is awaited above.
  const videos = await markVideos(page);
  for (const name of ['Left sidebar view', 'Bottom bar view', 'Gallery view']) {
    await arrange(page, name);
    await expect(page.getByRole('button', { name }), name).toBeVisible();
    // The counts are read once, without retry; the line before has already waited for the new
    // arrangement.
    expect(await countSame(page), name).toEqual([videos, 0]);
  }

  await shareScreen(other);
  await expect(other.getByText('You are sharing your screen with everyone')).toBeVisible();
  // Nobody chose this view: the shared screen alone moves the page out of the gallery, where the
  // loop above left it.
  await expect(page.getByRole('button', { name: 'Left sidebar view' })).toBeVisible();
  await expect(
    tile(page, 'Elias Stern').filter({ has: page.getByRole('img', { name: 'Screen sharing' }) }),
  ).toBeVisible();
  await axe(page);
  // the gallery has no room for what all look at
  await page.getByRole('button', { name: /view$/ }).click();
  await expect(page.getByRole('menuitemradio', { name: 'Gallery view' })).toHaveCount(0);
  await page.keyboard.press('Escape');

  await other.getByRole('button', { name: 'Stop sharing' }).click();
  await expect(page.getByRole('button', { name: 'Gallery view' })).toBeVisible();
  // Only the pauses matter here; how many marked elements remain is left open.
  expect((await countSame(page))[1]).toBe(0);
});

test('pins hold until they are loosened, and a spotlight stands above them', async ({ page, newPerson }) => {
  const host = await newPerson(HANNA);
  await comeIn(host, ROOM);
  await comeIn(page, ROOM, { name: 'Nora Falk' });
  const other = await newPerson();
  await comeIn(other, ROOM, { name: 'Elias Stern' });

  await tile(page, 'Elias Stern').hover();
  await tile(page, 'Elias Stern').getByRole('button', { name: 'Pin video' }).click();
  // An assertion on this locator fails if it matches two elements, so the text checks also demand
  // a single large place.
  const stage = page.locator('.stage__large');
  await expect(stage).toContainText('Elias Stern');
  await tile(page, 'Hanna Berg').hover();
  await tile(page, 'Hanna Berg').getByRole('button', { name: 'Pin video' }).click();
  await expect(stage).toContainText('Hanna Berg');

  await use(host, /^Participants/);
  await choose(host, 'Elias Stern', 'Spotlight for everyone');
  // it stands there for five seconds
  await expect(other.getByText('The host has spotlighted your video for everyone.')).toBeVisible();
  await expect(stage).toContainText('Elias Stern');
  // The pattern covers both "Pin video" and "Unpin": a spotlight offers neither.
  await expect(stage.getByRole('button', { name: /pin/i })).toHaveCount(0);
  await choose(host, 'Elias Stern', 'Remove spotlight');
  // The earlier pin doesn't return after the spotlight. The large place is gone, so the next step
  // has to pin anew.
  await expect(stage).toHaveCount(0);

  await tile(page, 'Hanna Berg').hover();
  await tile(page, 'Hanna Berg').getByRole('button', { name: 'Pin video' }).click();
  await stage.getByRole('button', { name: 'Unpin' }).click();
  await expect(stage).toHaveCount(0);
});

test('a large meeting has pages, which keys turn for all who don’t write', async ({ page, newPerson }) => {
  // Two tiles a page and three people make two pages: the person themself with one other, then the
  // remaining one alone.
  await comeIn(page, ROOM, { name: 'Nora Falk', query: '&tiles=2' });
  for (const name of ['Elias Stern', 'Mira Holm']) await comeIn(await newPerson(), ROOM, { name });
  const place = page.getByText(/^Page \d of \d$/);
  await expect(place).toHaveText('Page 1 of 2');
  const others = page.getByRole('figure').filter({ hasText: /Elias Stern|Mira Holm/ });
  await expect(others).toHaveCount(1);
  await page.keyboard.press('PageDown');
  await expect(place).toHaveText('Page 2 of 2');
  await expect(others).toHaveCount(1);
  await expect(tile(page, 'You')).toHaveCount(0);
  // This press goes beyond the last page. The way back to page 1 must still be offered afterwards.
  await page.keyboard.press('PageDown');
  await page.getByRole('button', { name: 'Go to page 1 (PageUp)' }).click();
  await expect(tile(page, 'You')).toBeVisible();
});

test('the controls leave when nobody needs them, and come back for the mouse and the keyboard', async ({
  page,
}) => {
  await comeIn(page, ROOM, { name: 'Nora Falk' });
  const leave = control(page, 'Leave');
  // to and fro: the page looks at the pointer five times a second at most
  const moveUntilVisible = () =>
    expect(async () => {
      for (const x of [500, 600]) {
        await page.mouse.move(x, 400);
        // Five looks a second are 200 ms apart, so a rest of 250 ms lets each position be noticed.
        await page.waitForTimeout(250);
      }
      // A short limit, so that a miss leads to moving again rather than to waiting with a pointer
      // at rest.
      await expect(leave).toBeVisible({ timeout: 100 });
    }).toPass();
  await moveUntilVisible();
  const place = () => tile(page, 'You').boundingBox();
  const before = await place();
  await expect(leave).toBeHidden();
  // The box must be exactly the same: hiding the controls may not shift or resize the tile.
  expect(await place(), 'the pictures stay where they are').toEqual(before);

  await moveUntilVisible();
  await expect(leave).toBeHidden();
  await page.keyboard.press('Tab');
  await expect(leave).toBeVisible();

  // a panel takes room from the pictures, and gives it back
  await use(page, 'Chat');
  // The layout may need a moment, so the box is measured repeatedly until it differs.
  await expect.poll(place).not.toEqual(before);
  await use(page, 'Chat');
  await expect.poll(place).toEqual(before);
});

test('the microphone is open while the space bar is held, and closes with the window', async ({
  page,
  newPerson,
}) => {
  await comeIn(page, ROOM, { name: 'Nora Falk' });
  const other = await newPerson();
  await comeIn(other, ROOM, { name: 'Elias Stern' });
  const nora = tile(other, 'Nora Falk');
  await use(page, 'Audio');
  await expect(nora).toContainText('Muted');
  // A focused button would take the space bar as a press, so the focus first leaves the audio
  // control.
  await page.locator('.stage').click();
  await page.keyboard.down('Space');
  await expect(nora).not.toContainText('Muted');
  // A window that loses the focus may never hear the key being released. The key is still down
  // here, so only the blur can have closed the microphone.
  await page.evaluate(() => window.dispatchEvent(new Event('blur')));
  await expect(nora).toContainText('Muted');
  await page.keyboard.up('Space');
});
