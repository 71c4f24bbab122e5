/*
 * Takes one poll through its life with three people: the host on a wide screen, one guest on a
 * phone and one on a desktop. The host writes and starts it, both guests vote, and the checks
 * compare what each may see before the results are shown, after that, and once the poll has ended.
 */
import type { Page } from '@playwright/test';
import { comeIn, control, HANNA, ROOM, showControls, use } from './room';
import { axe, expect, test } from './test';

const panel = (page: Page) => page.getByRole('complementary', { name: 'Polls' });
const poll = (page: Page) => panel(page).getByRole('region', { name: 'Which day?' });
/**
 * Takes a pattern because a button's text can have the count of votes behind the answer.
 */
const answer = (page: Page, name: RegExp) => poll(page).getByRole('button', { name });

test('a host asks, people vote with one press, and each sees what they may', async ({
  page: phone,
  newPerson,
}) => {
  test.setTimeout(240_000);
  const [host, guest] = [await newPerson(HANNA), await newPerson()];
  // no room for the polls' own button
  await phone.setViewportSize({ width: 390, height: 780 });
  await comeIn(host, ROOM);
  await comeIn(phone, ROOM, { name: 'Nora Falk' });
  await comeIn(guest, ROOM, { name: 'Elias Stern' });
  await showControls(guest);
  await expect(control(guest, /^Polls/)).toHaveCount(0);

  await use(host, 'Polls');
  await panel(host).getByRole('button', { name: 'Create poll' }).click();
  // Nothing is clicked between the words: the focus starts in the question, and Enter leads on to
  // the next field.
  for (const words of ['Which day?', 'Monday', 'Friday']) {
    await host.keyboard.type(words);
    await host.keyboard.press('Enter');
  }
  await host.keyboard.type('Saturday');
  await panel(host).getByRole('button', { name: 'Start poll' }).click();
  // Three people are in the call but two can vote, so the host isn't counted.
  await expect(poll(host)).toContainText('0 of 2 voted');

  const news = phone.getByRole('alert').filter({ hasText: 'A new poll has been launched: "Which day?"' });
  // it stays while the pointer is on it
  await news.hover();
  await showControls(phone);
  await expect(control(phone, /^More/).locator('.badge')).toBeVisible();
  // the keyboard has come to a sign on a tile, whose explanation stays below the news
  await news.click();
  await answer(phone, /Friday/).click();
  await use(guest, /^Polls/);
  await answer(guest, /Monday/).click();
  await answer(guest, /Friday/).click();
  // A second choice replaces the first. That is why Friday ends with 2 votes, one from each guest.
  await expect(answer(guest, /Monday/)).toHaveAttribute('aria-pressed', 'false');
  await axe(guest, '.panel');

  // the host knows who, the others not even how many, until they are shown
  const friday = poll(host).getByRole('listitem').filter({ hasText: 'Friday' });
  await expect(friday).toContainText('2');
  await expect(friday).toContainText(/Nora Falk, Elias Stern|Elias Stern, Nora Falk/);
  await expect(answer(guest, /Friday/)).toHaveText('Friday');
  await axe(host, '.panel');
  const shown = poll(host).getByLabel('Show everyone the poll results');
  await shown.click();
  await expect(shown).toBeChecked();
  // The text is compared whole: "Friday" before, and the answer with its count directly behind it
  // now.
  await expect(answer(guest, /Friday/)).toHaveText('Friday2');

  await poll(host).getByRole('button', { name: 'End poll' }).click();
  await expect(poll(phone)).toContainText('Poll Ended - Results, 2 votes');
  // Showing the results gives away numbers, not who voted for what.
  await expect(poll(phone)).not.toContainText('Elias');
  await axe(phone, '.panel');
  await expect(panel(host).getByRole('button', { name: 'Create poll' })).toBeVisible();
});
