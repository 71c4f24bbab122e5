/*
 * Runs meetings with several browser pages at once, one of them the host's, and checks on one page
 * what an action on another brings about: entry from the waiting room, muting, promotion,
 * spotlight, removal, being sent back, and encryption. The helpers open the participants list,
 * bring a person as far as the door, or count joins in the socket traffic. Within a test the steps
 * build on each other, since a role, a search or an open panel left by one decides what the next
 * can find.
 */
import type { Page } from '@playwright/test';
import { choose, comeIn, control, GUARDED_ROOM, HANNA, line, openMenu, ROOM, tile, use } from './room';
import { axe, expect, test } from './test';

const waiting = (page: Page) => page.getByRole('region', { name: /Waiting room/ }).getByRole('listitem');

async function openList(page: Page) {
  await use(page, /^Participants/);
  await expect(page.getByRole('grid', { name: 'Participants' })).toBeVisible();
}

/**
 * Exact matching also minds upper and lower case, which tells this button from the "Join meeting"
 * button of the name form before it.
 */
const join = (page: Page) => page.getByRole('button', { name: 'Join Meeting', exact: true });

/** Counts how often the page enters the call. */
function watchCalls(page: Page) {
  const calls = { entered: 0 };
  // Playwright reports sockets as they open, so this has to listen before the page enters. The
  // listener belongs to the page and outlives a reload.
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      // A payload may be text or bytes, hence the conversion. The object counted up here is the
      // one the caller holds, so later joins show there too.
      if (String(payload).includes('"body":{"type":"join"')) calls.entered += 1;
    }),
  );
  return calls;
}

/**
 * Leaves the person waiting, not in the call. The last check makes sure the request has been made
 * before the test turns to the host.
 */
async function askToComeIn(page: Page, name: string) {
  await page.goto(GUARDED_ROOM);
  await page.getByLabel('Enter your name').fill(name);
  await page.getByRole('button', { name: 'Join meeting' }).click();
  await join(page).click();
  await expect(page.getByText('will let you in')).toBeVisible();
}

test('whoever is let in is in the call once, also if they turned back to choose anew', async ({
  page: early,
  newPerson,
}) => {
  const [host, late] = [await newPerson(HANNA), await newPerson()];
  await comeIn(host, GUARDED_ROOM);
  await openList(host);
  // Both are watched before either page is opened, so no join can slip by uncounted.
  const calls = [watchCalls(early), watchCalls(late)];
  await askToComeIn(early, 'Amara Okafor');
  await askToComeIn(late, 'Jonas Weber');
  await expect(waiting(host)).toHaveCount(2);
  await axe(host);

  await waiting(host)
    .filter({ hasText: 'Amara' })
    .getByRole('button', { name: 'Allow entry' })
    .press('Enter');
  // by keyboard one goes on with whoever still waits
  await expect(waiting(host).getByRole('button').first()).toBeFocused();
  await expect(tile(early, 'Hanna Berg')).toBeVisible();
  await expect(tile(host, 'Amara Okafor')).toHaveCount(1);

  // back at the page where people choose, nobody stands at the door
  await late.reload();
  await expect(join(late)).toBeVisible();
  // The first guest is in and the second has gone back to choosing, so the whole region
  // disappears, not just a line in it.
  await expect(host.getByRole('region', { name: /Waiting room/ })).toHaveCount(0);
  await join(late).click();
  await waiting(host).filter({ hasText: 'Jonas' }).getByRole('button', { name: 'Allow entry' }).click();
  await expect(tile(late, 'Amara Okafor')).toBeVisible();
  await expect(tile(host, 'Jonas Weber')).toHaveCount(1);
  // The late guest asked twice but was let in once: a join sent with each request would make the
  // second count 2. Polling reads the same two objects again until they match.
  await expect.poll(() => calls).toEqual([{ entered: 1 }, { entered: 1 }]);
});

test('a host mutes, promotes, shows and removes people, by keyboard too, and sees what comes of it', async ({
  page: guest,
  newPerson,
}) => {
  const [host, other] = [await newPerson(HANNA), await newPerson()];
  await comeIn(host, ROOM);
  await comeIn(guest, ROOM, { name: 'Ines Duarte' });
  await comeIn(other, ROOM, { name: 'Kwame Boateng' });
  await openList(host);
  await expect(line(host, 'Kwame Boateng')).toBeVisible();

  // Lower case finds the name as well. With the other guest filtered out, two presses of Tab lead
  // from the search field to the one line that matters.
  await host.getByRole('searchbox').fill('ines');
  await expect(line(host, 'Kwame Boateng')).toHaveCount(0);
  await host.keyboard.press('Tab');
  await host.keyboard.press('Tab');
  await expect(line(host, 'Ines Duarte')).toBeFocused();
  // Arrow keys walk through the buttons inside a line, while Tab moved between the larger parts.
  await host.keyboard.press('ArrowRight');
  await expect(line(host, 'Ines Duarte').getByRole('button', { name: /^Private message/ })).toBeFocused();
  await host.keyboard.press('ArrowRight');
  await expect(line(host, 'Ines Duarte').getByRole('button', { name: 'More' })).toBeFocused();
  // a menu gives the focus back to its button, not to the line around it
  await host.keyboard.press('Enter');
  await expect(host.getByRole('menuitem', { name: 'Make moderator' })).toBeFocused();
  await host.keyboard.press('Escape');
  await expect(line(host, 'Ines Duarte').getByRole('button', { name: 'More' })).toBeFocused();
  await host.keyboard.press('ArrowRight');
  await host.keyboard.press('Enter');
  // The button changes its name once the guest is muted and has to keep the focus through that
  // change.
  await expect(line(host, 'Ines Duarte').getByRole('button', { name: 'Muted, tap to unmute' })).toBeFocused();
  // The guest's own control shows it too, so the mute has reached the other page and isn't just
  // drawn in the host's list.
  await expect(control(guest, 'Audio')).toHaveAttribute('aria-pressed', 'false');

  // While the search stands, the other guest's line is hidden and the later steps on it would find
  // nothing.
  await host.getByRole('searchbox').fill('');
  await choose(host, 'Ines Duarte', 'Make moderator');
  await expect(line(host, 'Ines Duarte').getByRole('img', { name: 'Moderator' })).toBeVisible();
  await openList(guest);
  await axe(guest);
  await choose(host, 'Kwame Boateng', 'Spotlight for everyone');
  await expect(line(guest, 'Kwame Boateng').getByRole('img', { name: 'Video spotlighted' })).toBeVisible();

  // who leads as well can send away whoever doesn't, but not the host
  await openMenu(guest, 'Hanna Berg');
  await expect(guest.getByRole('menuitem', { name: 'Remove', exact: true })).toHaveCount(0);
  await guest.keyboard.press('Escape');
  await choose(guest, 'Kwame Boateng', 'Remove');
  await guest.getByLabel('Remove and block').check();
  await guest.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click();
  await expect(other.getByRole('heading', { name: 'You have been blocked' })).toBeVisible();
  // Someone blocked loses the tile but keeps a line in the list, from which the block can be
  // lifted. Unblocking then moves them to the folded group of those who left.
  await expect(line(host, 'Kwame Boateng')).toContainText('Blocked');
  await expect(tile(host, 'Kwame Boateng')).toHaveCount(0);
  await choose(host, 'Kwame Boateng', 'Unblock');
  await expect(line(host, 'Kwame Boateng')).toHaveCount(0);
  await host.getByRole('button', { name: '1 person left the meeting' }).click();
  await expect(line(host, 'Kwame Boateng')).toContainText('Left meeting');
});

test('whoever is sent back to the waiting room returns as unseen and unheard as they were', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(HANNA);
  const letIn = host.getByRole('button', { name: 'Allow entry' });
  // A locator is looked up anew at each use, so this one serves before the guest arrives, after
  // they are sent back and after they return.
  const picture = tile(host, 'Jonas').locator('video');
  await comeIn(host, GUARDED_ROOM);
  await guest.goto(`${GUARDED_ROOM}?name=Jonas`);
  await guest.getByRole('button', { name: 'Join Meeting', exact: true }).click();
  await use(host, /^Participants/);
  await letIn.click();
  // The picture has to be seen once, or its absence further down would prove nothing.
  await expect(picture).toBeVisible();
  await use(guest, 'Video');
  await use(guest, 'Audio');
  await expect(picture).toHaveCount(0);

  await choose(host, 'Jonas', 'Send back to waiting room');
  await expect(guest.getByText('will let you in')).toBeVisible();
  await letIn.click();
  await expect(tile(guest, 'Hanna Berg')).toBeVisible();
  // Entering the call a second time must not turn on what the guest had turned off. The host's
  // missing picture confirms it from the other side.
  await expect(control(guest, 'Audio')).toHaveClass(/--off/);
  await expect(control(guest, 'Video')).toHaveClass(/--off/);
  await expect(picture).toHaveCount(0);
});

test('a host encrypts the meeting for everybody, and all of them are told', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(HANNA);
  await comeIn(host, ROOM);
  await comeIn(guest, ROOM, { name: 'Ines Duarte', withCamera: true });
  await expect(tile(host, 'Ines Duarte').locator('video')).toBeVisible();
  // The order matters: the second round turns off what the first turned on. Video has to be
  // visible after both, so the switch doesn't cost the call its picture.
  for (const [press, told] of [
    ['Turn on end-to-end encryption', 'End-to-end encryption has been turned on.'],
    ['Turn off end-to-end encryption', 'End-to-end encryption has been turned off.'],
  ] as const) {
    await use(host, 'More');
    await host.getByRole('menuitem', { name: 'End-to-end encryption' }).click();
    await host.getByRole('button', { name: press }).click();
    for (const page of [host, guest]) await expect(page.getByText(told)).toBeVisible();
    await expect(tile(host, 'Ines Duarte').locator('video')).toBeVisible();
  }
});
