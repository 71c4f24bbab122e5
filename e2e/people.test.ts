import type { Page } from '@playwright/test';
import { comeIn, control, tile, use } from './room';
import { axe, expect, test } from './test';

const HANNA = 'hanna@northlight.example';
const ROOM = '/conf/call/4829153301';
/** Its guests wait until somebody lets them in. */
const GUARDED_ROOM = '/conf/call/6183279767';

const line = (page: Page, name: string) => page.getByRole('row', { name });
const waiting = (page: Page) => page.getByRole('region', { name: /Waiting room/ }).getByRole('listitem');

async function openList(page: Page) {
  await use(page, /^Participants/);
  await expect(page.getByRole('grid', { name: 'Participants' })).toBeVisible();
}

/** Chooses in the menu of somebody's line. */
async function choose(page: Page, name: string, command: string) {
  await line(page, name).hover();
  await line(page, name).getByRole('button', { name: 'More' }).click();
  await page.getByRole('menuitem', { name: command, exact: true }).click();
}

const join = (page: Page) => page.getByRole('button', { name: 'Join Meeting', exact: true });

/** Counts how often the page enters the call. */
function watchCalls(page: Page) {
  const calls = { entered: 0 };
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      if (String(payload).includes('"body":{"type":"join"')) calls.entered += 1;
    }),
  );
  return calls;
}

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
  const calls = [watchCalls(early), watchCalls(late)];
  await askToComeIn(early, 'Amara Okafor');
  await askToComeIn(late, 'Jonas Weber');
  await expect(waiting(host)).toHaveCount(2);
  await axe(host);

  await waiting(host).filter({ hasText: 'Amara' }).getByRole('button', { name: 'Allow entry' }).click();
  await expect(tile(early, 'Hanna Berg')).toBeVisible();
  await expect(tile(host, 'Amara Okafor')).toHaveCount(1);

  // back at the page where people choose, nobody stands at the door
  await late.reload();
  await expect(join(late)).toBeVisible();
  await expect(host.getByRole('region', { name: /Waiting room/ })).toHaveCount(0);
  await join(late).click();
  await waiting(host).filter({ hasText: 'Jonas' }).getByRole('button', { name: 'Allow entry' }).click();
  await expect(tile(late, 'Amara Okafor')).toBeVisible();
  await expect(tile(host, 'Jonas Weber')).toHaveCount(1);
  expect(calls).toEqual([{ entered: 1 }, { entered: 1 }]);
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

  await host.getByRole('searchbox').fill('ines');
  await expect(line(host, 'Kwame Boateng')).toHaveCount(0);
  await host.keyboard.press('Tab');
  await host.keyboard.press('Tab');
  await expect(line(host, 'Ines Duarte')).toBeFocused();
  await host.keyboard.press('ArrowRight');
  await expect(line(host, 'Ines Duarte').getByRole('button', { name: 'More' })).toBeFocused();
  await host.keyboard.press('ArrowRight');
  await host.keyboard.press('Enter');
  await expect(line(host, 'Ines Duarte').getByRole('button', { name: 'Muted, tap to unmute' })).toBeFocused();
  await expect(control(guest, 'Audio')).toHaveAttribute('aria-pressed', 'false');

  await host.getByRole('searchbox').fill('');
  await choose(host, 'Ines Duarte', 'Make moderator');
  await expect(line(host, 'Ines Duarte').getByRole('img', { name: 'Moderator' })).toBeVisible();
  await openList(guest);
  await axe(guest);
  await choose(host, 'Kwame Boateng', 'Spotlight for everyone');
  await expect(line(guest, 'Kwame Boateng').getByRole('img', { name: 'Video spotlighted' })).toBeVisible();

  // who leads as well can send away whoever doesn't, but not the host
  await line(guest, 'Hanna Berg').hover();
  await line(guest, 'Hanna Berg').getByRole('button', { name: 'More' }).click();
  await expect(guest.getByRole('menuitem', { name: 'Remove', exact: true })).toHaveCount(0);
  await guest.keyboard.press('Escape');
  await choose(guest, 'Kwame Boateng', 'Remove');
  await guest.getByLabel('Remove and block').check();
  await guest.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click();
  await expect(other.getByRole('heading', { name: 'You have been blocked' })).toBeVisible();
  await expect(line(host, 'Kwame Boateng')).toContainText('Blocked');
  await expect(tile(host, 'Kwame Boateng')).toHaveCount(0);
  await choose(host, 'Kwame Boateng', 'Unblock');
  await expect(line(host, 'Kwame Boateng')).toContainText('Left meeting');
});
