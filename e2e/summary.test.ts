/*
 * Takes one past meeting from the list to its summary page, plays it from a sentence, searches the
 * transcript and visits the other tabs. Then the link copied there is opened by a second person
 * without an account. The link is the thread between both halves: it is caught in the first page,
 * parsed, and opened once without its query and then in full.
 */
import { axe, expect, signIn, test } from './test';

test('people look back on a meeting: hear it from any sentence, search it, and show it to others', {
  tag: '@firefox',
}, async ({ page, newPerson }) => {
  await signIn(page, 'hanna@northlight.example');
  await page.goto('/conf/conferences/create/past');
  await page.getByText('Product weekly').click();
  await page.getByRole('link', { name: 'Summary', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Product weekly' })).toBeVisible();
  await expect(page.getByRole('list', { name: 'Attendees' }).getByRole('listitem')).toHaveCount(4);

  const playedTo = () => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime);
  await page.getByRole('button', { name: 'Which question did they stop asking?' }).click();
  // The sentence stands at 0:31, so the video must have jumped there; a start from 0 would take
  // half a minute.
  await expect.poll(playedTo).toBeGreaterThan(29);
  await expect(page.locator('[aria-current=true]', { hasText: 'Which question' })).toBeVisible();
  await page.getByRole('button', { name: 'Pause' }).first().click();
  // Read after the pause, so the time no longer moves. The upper bound shows that it didn't land
  // far beyond the sentence.
  expect(await playedTo()).toBeLessThan(60);

  await page.getByRole('combobox', { name: 'Highlight terms...' }).selectOption('Places');
  await expect(page.getByText('references to "Places"')).toBeVisible();
  await page.getByRole('searchbox', { name: 'Search transcript' }).fill('lisbon');
  await expect(page.getByText('2 references to "lisbon"')).toBeVisible();
  await expect(page).toHaveURL(/search=lisbon/);
  await expect(page.locator('mark').first()).toBeVisible();
  await axe(page);

  await page.getByRole('tab', { name: 'Chat' }).click();
  await expect(page.getByText('Sign-ups up 8 %')).toBeVisible();
  // The search belongs to the transcript, and leaves the address with it.
  await expect(page).not.toHaveURL(/search=/);
  await page.getByRole('tab', { name: 'Documents' }).click();
  await expect(page.getByRole('link', { name: 'Download: A shorter checkout.png' })).toBeVisible();

  // Somebody without an account sees it by the organizer's link, and not without: the passage that was looked at.
  await page.evaluate(() => {
    // Keeps the text on the window instead of the real clipboard, which may need a permission. It
    // must be in place before the copying.
    navigator.clipboard.writeText = async (text) => void Object.assign(window, { copied: text });
  });
  await page.getByRole('tab', { name: 'Transcript' }).click();
  await page.getByRole('button', { name: 'Which question did they stop asking?' }).click();
  await page.getByRole('button', { name: 'Copy link to 0:31' }).click();
  const link = new URL(await page.evaluate(() => (window as unknown as { copied: string }).copied));
  const guest = await newPerson();
  // The path alone lacks the query that opens the meeting to guests.
  await guest.goto(link.pathname);
  await expect(guest.getByText('Please sign in to view this meeting.')).toBeVisible();
  // on a phone the transcript lies below all else
  await guest.setViewportSize({ width: 390, height: 844 });
  await guest.goto(link.href);
  await expect(guest.locator('[aria-current=true]', { hasText: 'Which question' })).toBeInViewport();
  // Appending with & works because the copied link already has a query.
  await guest.goto(`${link.href}&search=cake`);
  await expect(guest.getByText('1 reference to "cake"')).toBeVisible();
  await expect(guest.getByRole('heading', { name: 'Product weekly' })).toBeVisible();
});
