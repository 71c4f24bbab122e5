import { PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { comeIn, tile } from './room';
import { expect, signIn, test } from './test';

/** Her room has places for three cameras. */
const YUKI = 'yuki@northlight.example';
const STUDIO = '/conf/call/4905696511';

test.use({
  launchOptions: async ({ launchOptions }, give) => {
    const [, ...others] = PRETENDED_DEVICES;
    const args = (launchOptions.args ?? []).filter((flag: string) => !PRETENDED_DEVICES.includes(flag));
    await give({
      ...launchOptions,
      args: [...args, ...others, '--use-fake-device-for-media-stream=device-count=3'],
    });
  },
});

test('somebody sends three cameras as one picture, and all see how well she is connected', async ({
  page,
  newPerson,
}) => {
  await signIn(page, YUKI);
  // a picture that moves slowly leaves the machine time for everything else
  await page.goto(`${STUDIO}?fps=3`);
  const place = page.getByRole('group', { name: 'Camera 3 Whole room' });
  await expect(place.getByRole('combobox').first()).toHaveValue(/./);
  await page.getByRole('button', { name: 'Join Meeting' }).click();
  await expect(page.getByRole('log').filter({ hasText: 'You are in the meeting.' })).toHaveCount(1);

  const guest = await newPerson();
  await comeIn(guest, STUDIO, { name: 'Ines' });
  const picture = tile(guest, 'Yuki Tanabe').locator('video');
  /** Colours in the middle of the upper right camera and of the lower one: black, and green. */
  const colours = () =>
    picture.evaluate((video: HTMLVideoElement) => {
      const context = Object.assign(document.createElement('canvas'), { width: 16, height: 16 }).getContext(
        '2d',
      )!;
      context.drawImage(video, 0, 0, 16, 16);
      const greenAt = (x: number, y: number) => context.getImageData(x, y, 1, 1).data[1]! > 80;
      return [greenAt(9, 5), greenAt(8, 12), greenAt(1, 12)];
    });
  await expect.poll(colours, { timeout: 60_000 }).toEqual([false, true, false]);

  const bars = tile(guest, 'Yuki Tanabe').getByRole('button', {
    name: /Connection quality: (Excellent|Average|Poor)/,
  });
  // they show where somebody points
  await tile(guest, 'Yuki Tanabe').hover();
  await bars.click();
  await expect(guest.getByRole('tooltip')).toContainText('Packet loss');
});
