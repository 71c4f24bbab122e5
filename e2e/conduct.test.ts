/*
 * Plays meetings with several pages at once: one person acts, and the effect is looked for on
 * somebody else's page. The first test has a host change who may speak and lock the room, while a
 * guest's banner and a latecomer's page are watched. The second goes through the feedback after a
 * call.
 */
import { comeIn, HANNA, leave, ROOM, use } from './room';
import { axe, expect, test } from './test';

test('a host sets the mode and locks, every page follows, and the door opens again by itself', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson(HANNA);
  await comeIn(host, ROOM);
  await comeIn(guest, ROOM, { name: 'Nora Falk' });
  const facts = guest.getByRole('banner');
  await expect(facts).toContainText(/\d\d:\d\d/);
  // No speaking rule is shown at first, so the banner checks further down prove a change.
  await expect(facts).not.toContainText('speak');

  await use(host, 'More');
  await host.getByRole('menuitem', { name: 'Moderator controls' }).click();
  await host.getByRole('radio', { name: 'Moderators, who see everyone' }).click();
  await expect(guest.getByText('Moderators may speak, and see everyone.')).toBeVisible();
  await expect(facts).toContainText('Moderators may speak');
  await host.getByRole('radio', { name: 'Anyone who unmutes' }).click();
  await expect(facts).toContainText('Anyone who unmutes may speak');
  // Without `exact` the name would match "Unlock" as well, because names are compared as
  // substrings regardless of case.
  await host.getByRole('button', { name: 'Lock', exact: true }).click();
  await expect(facts).toContainText('Locked');

  const late = await newPerson();
  // This page isn't loaded again after the unlock, so the join button has to appear there by
  // itself.
  await late.goto(`${ROOM}?name=Elias%20Stern`);
  await expect(late.getByRole('heading', { name: 'Meeting locked' })).toBeVisible();
  await host.getByRole('button', { name: 'Unlock', exact: true }).click();
  await expect(late.getByRole('button', { name: 'Join Meeting', exact: true })).toBeVisible();
  await expect(facts).not.toContainText('Locked');
});

test('after the call people say how it was, and those who liked it tell others', async ({ page: guest }) => {
  await comeIn(guest, ROOM, { name: 'Nora Falk' });
  await leave(guest);
  await guest.getByRole('button', { name: 'Excellent' }).click();
  await expect(guest.getByRole('heading', { name: 'Tell your network about Velmora!' })).toBeVisible();
  await axe(guest);
  // The first rating isn't final: after "Excellent" another one can still be chosen, and this one
  // leads to a text field.
  await guest.getByRole('button', { name: 'Average' }).click();
  await guest.getByRole('textbox').fill('A little echo');
  await guest.getByRole('button', { name: 'Send feedback' }).click();
  await expect(guest.getByText('Feedback received, thank you!')).toBeVisible();
});
