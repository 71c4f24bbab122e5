/*
 * Puts a plain green picture behind a person who is filmed in front of their room, and checks that
 * nobody is ever shown the room itself. A script put into each page before its own code runs
 * samples every watched video and adds words such as "green person" to a list on the window. The
 * test reads that list from outside. Because entries are never removed, a single wrong picture
 * makes the comparison fail for good, however long it is polled.
 */
import type { Page } from '@playwright/test';
import { PNG } from 'pngjs';
import { personFilm } from './personFilm';
import { comeIn, HANNA, ROOM, use } from './room';
import { test as base, expect, signIn } from './test';

/** The camera shows a person before the things of their room. */
const test = base.extend({});
test.use({
  launchOptions: async ({ launchOptions }, use) => {
    const film = `--use-file-for-fake-video-capture=${await personFilm()}`;
    // The flags set elsewhere are kept and the film is added behind them, since a plain assignment
    // of args would drop them.
    await use({ ...launchOptions, args: [...(launchOptions.args ?? []), film] });
  },
});

/** Notes what every video of the page shows in its upper corners, picture by picture, from the first one on. */
const watchCorners = (page: Page) =>
  page.addInitScript(() => {
    const seen: string[] = [];
    Object.assign(window, { seen });
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width: 32, height: 18 });
    const context = canvas.getContext('2d', { willReadFrequently: true })!;
    const look = (video: HTMLVideoElement) => {
      // The whole picture is shrunk to 32 by 18, so (1, 1) and (30, 1) lie in the upper corners
      // and (16, 9) in the middle, whatever the size of the video.
      context.drawImage(video, 0, 0, 32, 18);
      const colourAt = (x: number, y: number) => context.getImageData(x, y, 1, 1).data;
      const isGreen = (x: number, y: number) => {
        const [red = 0, green = 0, blue = 0] = colourAt(x, y);
        // Green has to be bright and to outweigh red and blue by half. The uploaded 0, 180, 0
        // passes; a grey wall of 120, 120, 120 fails, as 120 is not above 180.
        return green > 90 && green > red * 1.5 && green > blue * 1.5;
      };
      // a camera that is just switched on or off sends black
      const isBlack = [1, 16, 30].every((x) => Math.max(...colourAt(x, x === 16 ? 9 : 1).slice(0, 3)) < 8);
      // Both corners must be green, so a background that covers one side alone still counts as
      // "room".
      const words = [
        isGreen(1, 1) && isGreen(30, 1) ? 'green' : 'room',
        isGreen(16, 9) ? 'nobody' : 'person',
      ];
      if (!isBlack) seen.push(words.join(' '));
      // A frame callback fires once, so each look asks for the next picture.
      video.requestVideoFrameCallback(() => look(video));
    };
    const { play } = HTMLMediaElement.prototype;
    const watched = new WeakSet<HTMLMediaElement>();
    HTMLMediaElement.prototype.play = function () {
      // A video may be played repeatedly; the set keeps it from getting a second loop, which would
      // count its pictures twice.
      if (this instanceof HTMLVideoElement && this.isConnected && !watched.has(this)) {
        watched.add(this);
        this.requestVideoFrameCallback(() => look(this as HTMLVideoElement));
      }
      return play.call(this);
    };
  });
/** All that could ever be seen since the page was opened: one picture of the room is one too many. */
const seen = (page: Page) =>
  page.evaluate(() => [...new Set((window as unknown as { seen: string[] }).seen)]);
/**
 * Counts repeated entries too, unlike the list above, so it grows as long as pictures arrive.
 */
const count = (page: Page) => page.evaluate(() => (window as unknown as { seen: string[] }).seen.length);

function greenPicture(): Buffer {
  const picture = new PNG({ width: 640, height: 360 });
  // Four bytes make a pixel: red, green, blue and opacity.
  for (let at = 0; at < picture.data.length; at += 4) picture.data.set([0, 180, 0, 255], at);
  return PNG.sync.write(picture);
}

test('others see the person before a picture of their own, and never the room', async ({
  page,
  newPerson,
}) => {
  test.setTimeout(180_000);
  await signIn(page, HANNA);
  await page.goto('/conf/settings/general/virtual_backgrounds');
  const file = { name: 'Meadow.PNG', mimeType: 'image/png', buffer: greenPicture() };
  await page.locator('input[type=file]').setInputFiles(file);
  await page.getByRole('radio', { name: 'Custom Background 1' }).check({ force: true });

  const guest = await newPerson();
  await watchCorners(guest);
  await comeIn(guest, ROOM, { name: 'Gus' });
  // An init script takes effect with the next page load, so it has to be added before entering the
  // room.
  await watchCorners(page);
  await comeIn(page, ROOM, { withCamera: true });
  for (const somebody of [page, guest])
    await expect.poll(() => seen(somebody), { timeout: 60_000 }).toEqual(['green person']);

  // the camera opens anew
  await use(page, 'Video');
  // The camera is off by now. If 40 pictures were noted so far, at least 46 are needed below, and
  // black ones don't count.
  const before = await count(guest);
  await use(page, 'Video');
  await expect.poll(() => count(guest), { timeout: 60_000 }).toBeGreaterThan(before + 5);
  expect(await seen(guest)).toEqual(['green person']);
});
