/*
 * Tries the doors of a meeting room: passcodes, the waiting room, the lock, blocking, a full room
 * and a booking that lacks its number. In most tests a host first sets the room up, through
 * change() or in the meeting itself, and other people from newPerson then try to come in. The
 * order of steps matters, for what a person sees depends on what the host has done by then. Many
 * checks load the page anew, to show that a decision outlives the page it was shown on.
 */
import type { Page } from '@playwright/test';
import { choose, comeIn, leave, tile, use } from './room';
import { axe, change, expect, signIn, test } from './test';

// Whoever isn't let in is told so by the service too.
test.use({ expectedErrors: [/status of 4\d\d/] });

// Each test has a host of its own, whose room is as they like it.
const KWAME = { email: 'kwame@northlight.example', room: '/conf/call/4875079227' };
const LEILA = { email: 'leila@northlight.example', room: '/conf/call/4882733548' };
const RAFAEL = { email: 'rafael@northlight.example', room: '/conf/call/4898042190' };
const YUKI = { email: 'yuki@northlight.example', room: '/conf/call/4905696511' };
const BOOKED_MEETING = '/conf/call/6434607183';
/** Two find a place there. */
const SMALL_ROOM = '/conf/call/6466023110';

/**
 * A plain string matches any part of a heading's name here, whatever its case. The helper for
 * buttons below is strict instead.
 */
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name });
/**
 * Exact, because Playwright refuses to click when two elements match: "Lock" must not also find a
 * longer name that contains it.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a passcode opens the meeting, and nobody finds it by trying', async ({ page, newPerson }) => {
  await signIn(page, KWAME.email);
  // With type 1 and this code, the door asks everybody for the same shared passcode. The next test
  // sets type 2 and no code, and reads a person's own passcode from their invitation.
  await change(page, '/accounts/update/', {
    additional_security_type: 1,
    conference_security_code: '270418',
  });
  const guest = await newPerson();
  await guest.goto(KWAME.room);
  await expect(heading(guest, 'Please enter the shared passcode')).toBeVisible();
  await axe(guest);
  const [passcode, go] = [guest.getByLabel('Shared passcode'), button(guest, 'Continue')];
  // A wrong code first: the refusal has to leave the form usable, as the right one goes into the
  // same field next. One try is sent by the button and the other by Enter, so both ways are
  // covered.
  await passcode.fill('1');
  await go.click();
  await expect(guest.getByText('Shared passcode is invalid.')).toBeVisible();
  await passcode.fill('270418');
  await passcode.press('Enter');
  await expect(guest.getByLabel('Enter your name')).toBeVisible();
  // they have shown it once
  await guest.reload();
  await expect(guest.getByLabel('Enter your name')).toBeVisible();

  // Somebody new, since the guest has shown the passcode already and is no longer asked for it.
  const thief = await newPerson();
  await thief.goto(KWAME.room);
  // A locator looks at the page anew whenever it is asked, so it can be made before the text
  // exists.
  const tried = thief.getByText('You’ve made too many recent attempts.');
  // Tries 0, 1, 2 and so on until the warning shows. The codes 0 to 14 may be tried; if there is
  // still no warning after them, the expectation fails at 15 instead of letting the loop run for
  // ever.
  for (let code = 0; !(await tried.isVisible()); code++) {
    expect(code).toBeLessThan(15);
    await thief.getByLabel('Shared passcode').fill(String(code));
    await button(thief, 'Continue').click();
    // isVisible() in the loop's condition looks once and doesn't wait. The answer must therefore
    // be on the screen before the next round begins.
    await expect(thief.getByRole('alert')).toBeVisible();
    await expect(button(thief, 'Continue')).toBeEnabled();
  }
  // The right code this time: once the tries are used up, even that must be refused, or guessing
  // on would still pay.
  await thief.getByLabel('Shared passcode').fill('270418');
  // The wait for the response starts before the click; started afterwards, it could miss a quick
  // answer.
  const [answer] = await Promise.all([
    thief.waitForResponse(/validate_security_code/),
    button(thief, 'Continue').click(),
  ]);
  expect(answer.status()).toBe(429);
  await expect(tried).toBeVisible();
});

test('a passcode of one’s own says who comes', async ({ page: guest, newPerson, context }) => {
  const host = await newPerson(YUKI.email);
  await change(host, '/accounts/update/', { additional_security_type: 2 });
  await comeIn(host, YUKI.room);
  // The number in the address is not the id that the invitation needs, so the host's page asks for
  // it. The function runs in the browser and can't see this file's variables, which is why the
  // last part of the path, "4905696511", is handed in as pin.
  const [id] = await host.evaluate(async (pin) => {
    const answer = await fetch(`/conf/fetch/${pin}`, { headers: { Accept: 'application/json' } });
    return [(await answer.json()).id];
  }, YUKI.room.split('/').at(-1));
  await change(host, '/conf/add_participants', {
    id,
    guest_invite: { name: 'Ann Moe', email: 'ann@cafe.example' },
  });
  // Opened beside the guest's page, in the same browser context. The article is picked by the
  // address it was sent to, as the mailbox may hold other mail.
  const mailbox = await context.newPage();
  await mailbox.goto('/mailbox');
  const mail = mailbox.getByRole('article').filter({ hasText: 'ann@cafe.example' });
  // Takes the digits that follow the word "Passcode". Without a match the test ends here with a
  // TypeError.
  const code = /Passcode\s+(\d+)/.exec(await mail.innerText())![1]!;

  // No name in the address: that the host sees "Ann Moe" can then come only from the passcode.
  await guest.goto(`${YUKI.room}?skipJoin=true&mute=camera`);
  await guest.getByLabel('Your passcode').fill(code);
  await button(guest, 'Continue').click();
  await expect(tile(host, 'Ann Moe')).toBeVisible();
});

test('whoever waits hears music, can silence it, and learns what the host decides', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(LEILA.email);
  await change(host, '/accounts/update/', { waiting_room_allowed: true });
  // The guest comes before the host, so the page first says "when they arrive". It turns to "soon"
  // once the host is in, and back again when the host leaves.
  await guest.goto(`${LEILA.room}?skipJoin=true&mute=camera&name=Nora%20Falk`);
  await expect(heading(guest, 'Hello Nora Falk!')).toBeVisible();
  await expect(guest.getByText('Leila Haddad will let you in when they arrive.')).toBeVisible();
  await expect(guest.getByText('Hold music: Quiet mornings')).toBeVisible();
  await axe(guest);
  await button(guest, 'Pause').click();
  await expect(button(guest, 'Play')).toBeVisible();

  await comeIn(host, LEILA.room);
  await expect(guest.getByText('Leila Haddad will let you in soon.')).toBeVisible();
  await leave(host);
  await expect(guest.getByText('will let you in when they arrive.')).toBeVisible();
  await button(host, 'Rejoin meeting').click();
  await use(host, /^Participants/);
  await expect(host).not.toHaveURL(/#ended/);
  await host.getByRole('button', { name: 'Deny entry' }).click();
  await expect(guest.getByText('the host has denied your entry')).toBeVisible();
  // A denial has to hold after a reload too, or the guest could simply ask again.
  await guest.reload();
  await expect(guest.getByText('the host has denied your entry')).toBeVisible();
  await button(guest, 'Leave Meeting Room').click();
  await expect(guest).toHaveURL(/login/);
});

test('a locked meeting stops whoever comes later, and a blocked person stays out', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(RAFAEL.email);
  await comeIn(host, RAFAEL.room);
  // Nora has to be inside before the lock is set: she is the one to be removed later, while
  // whoever comes after the lock gets no further than the heading.
  await comeIn(guest, RAFAEL.room, { name: 'Nora Falk' });
  await use(host, 'More');
  await host.getByRole('menuitem', { name: 'Moderator controls' }).click();
  await button(host, 'Lock').click();
  await expect(host.getByText('Meeting locked')).toBeVisible();
  await host.keyboard.press('Escape');
  const late = await newPerson();
  await late.goto(`${RAFAEL.room}?name=Elias%20Stern`);
  await expect(heading(late, 'Meeting locked')).toBeVisible();
  await axe(late);
  await button(late, 'Close').click();
  await expect(late).toHaveURL(/login/);

  await use(host, /^Participants/);
  await choose(host, 'Nora Falk', 'Remove');
  // This box makes the difference between removed and blocked. The last test leaves it alone, and
  // its guest reads "You were removed from this meeting" instead.
  await host.getByLabel('Remove and block').check();
  await host.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click();
  await expect(heading(guest, 'You have been blocked')).toBeVisible();
  await axe(guest);
  await guest.reload();
  await expect(heading(guest, 'You have been blocked')).toBeVisible();
  await button(guest, 'OK').click();
  await expect(guest).toHaveURL(/login/);
});

test('a full room offers the telephone', async ({ page, newPerson }) => {
  // These two take both places. Each comeIn below is awaited before the page goes there, so that
  // it is surely the third to come.
  const [first, second] = [await newPerson(), await newPerson()];
  await comeIn(first, SMALL_ROOM, { name: 'Ines Duarte' });
  await comeIn(second, SMALL_ROOM, { name: 'Jonas Weber' });
  await page.goto(`${SMALL_ROOM}?name=Nora%20Falk`);
  await expect(heading(page, 'Meeting room full')).toBeVisible();
  await axe(page);
  await button(page, 'Call by phone').click();
  const details = page.getByRole('dialog');
  await expect(details.getByText('+1 202 555 0143')).toBeVisible();
  // The meeting's number may stand in the dialog more than once, and an expectation on several
  // matches would fail; hence the first.
  await expect(details.getByText('6466023110').first()).toBeVisible();
  await button(page, 'Back').click();
  await expect(heading(page, 'Meeting room full')).toBeVisible();
});

test('an organizer books the meeting to a number', async ({ page }) => {
  await signIn(page, LEILA.email);
  await page.goto(BOOKED_MEETING);
  const [number, next] = [page.getByLabel('Meeting reference number'), button(page, 'Next')];
  await expect(next).toBeDisabled();
  await number.fill('ab');
  await expect(page.getByText('The reference number must be numerical.')).toBeVisible();
  await expect(next).toBeDisabled();
  await axe(page);
  // Digits with letters behind them get through, while "ab", which has no digit, keeps the button
  // disabled. click() waits until the button is enabled.
  await number.fill('12ab');
  await next.click();
  await expect(button(page, 'Join Meeting')).toBeVisible();
  // The number must have been kept by the service, so the page may not ask for it a second time.
  await page.reload();
  await expect(button(page, 'Join Meeting')).toBeVisible();
});

test('whoever was removed from a locked meeting is out, however often they load the page anew', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(LEILA.email);
  await change(host, '/accounts/update/', { waiting_room_allowed: true });
  await comeIn(host, LEILA.room);
  await guest.goto(`${LEILA.room}?skipJoin=true&mute=camera&name=Nora%20Falk`);
  await use(host, /^Participants/);
  // The guest comes in through the waiting room while the meeting is still open. Their view of the
  // host's tile then proves that they are inside before the lock is set.
  await host.getByRole('button', { name: 'Allow entry' }).click();
  await expect(tile(guest, 'Leila Haddad')).toBeVisible();
  await use(host, 'More');
  await host.getByRole('menuitem', { name: 'Moderator controls' }).click();
  await button(host, 'Lock').click();
  await expect(host.getByText('Meeting locked')).toBeVisible();
  await host.keyboard.press('Escape');
  await choose(host, 'Nora Falk', 'Remove');
  await host.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click();
  await expect(heading(guest, 'You were removed from this meeting')).toBeVisible();
  await expect(tile(host, 'Nora Falk')).toHaveCount(0);
  // Twice, because the first attempt must not leave anything behind that opens the door to the
  // second.
  for (let times = 0; times < 2; times++) {
    await guest.goto(`${LEILA.room}?skipJoin=true&mute=camera&name=Nora%20Falk`);
    await expect(heading(guest, 'Meeting locked')).toBeVisible();
  }
  await expect(tile(host, 'Nora Falk')).toHaveCount(0);
});
