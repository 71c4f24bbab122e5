import { PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { comeIn, tile, use } from './room';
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

test('somebody sends three cameras as one picture, takes one out, and all see how well she is connected', async ({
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
  /** How tall it is for its width: three stand in a wide picture, two one above the other. */
  const shape = () =>
    picture.evaluate((video: HTMLVideoElement) => (video.videoHeight / video.videoWidth).toFixed(2));
  await expect.poll(shape, { timeout: 60_000 }).toBe('0.56');

  await use(page, 'Sources');
  await page.getByText('Table', { exact: true }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect.poll(shape, { timeout: 60_000 }).toBe('1.13');

  const bars = tile(guest, 'Yuki Tanabe').getByRole('button', {
    name: /Connection quality: (Excellent|Average|Poor)/,
  });
  await bars.click();
  await expect(guest.getByRole('tooltip')).toContainText('Packet loss');
});
