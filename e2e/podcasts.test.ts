/*
 * Follows a podcast from its making to its hearing: a signed-in host creates the show and an
 * episode, then a second person plays it on the public page and fetches the feed. The address made
 * from the title links the two halves, as page and feed are both found by it.
 */
import { axe, expect, signIn, test } from './test';

test('a host makes a podcast, and strangers hear it on its page and by its feed', async ({
  page,
  newPerson,
}) => {
  await signIn(page, 'oskar@northlight.example');
  await page.goto('/conf/shows/add');
  await page.locator('input[type=file]').setInputFiles('public/images/pormiel/show-placeholder.png');
  await page.getByLabel('Title').fill('Night & Trains');
  await page.getByLabel('Title').press('Tab');
  // Leaving the title field makes the address: "Night & Trains" becomes "night-trains", with a
  // single hyphen for the sign and its spaces.
  await expect(page.getByText('night-trains')).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'Night & Trains' })).toBeVisible();

  await page.getByRole('link', { name: 'New episode' }).click();
  await page.getByLabel('Title').fill('The 22:40');
  await page.locator('input[type=file]').setInputFiles('public/sounds/hold_music/quiet_harbour.mp3');
  // the connection fails for a moment
  await page.route('**/uploads/**', (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: 'Save' }).click();
  // Just the first upload request is cut off, so the second try goes through.
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('link', { name: 'The 22:40', exact: true })).toBeVisible();
  await axe(page);

  const listener = await newPerson();
  await listener.goto('/show/night-trains');
  await listener.getByRole('button', { name: 'The 22:40: 1 min' }).click();
  const player = listener.locator('audio');
  // A position above zero shows that sound really runs, not just that the button changed.
  await expect.poll(() => player.evaluate((audio: HTMLAudioElement) => audio.currentTime)).toBeGreaterThan(0);
  await axe(listener);
  await listener.getByRole('button', { name: /Pause.*22:40/ }).click();
  await expect(listener.getByRole('button', { name: /Play.*22:40/ })).toBeVisible();
  expect(await player.evaluate((audio: HTMLAudioElement) => audio.paused)).toBe(true);

  const feed = await (await listener.request.get('/feeds/night-trains.xml')).text();
  const [, sound = '', length] =
    /<enclosure url="([^"]+)" length="(\d+)" type="audio\/mpeg"/.exec(feed) ?? [];
  const piece = await listener.request.get(sound, { headers: { range: 'bytes=0-9' } });
  // Ten bytes are asked for, and the total after the slash must equal the length the feed states.
  expect([piece.status(), piece.headers()['content-range']]).toEqual([206, `bytes 0-9/${length}`]);
});
