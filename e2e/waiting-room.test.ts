/*
 * Follows a guest through a waiting room twice, and checks from both sides that camera and
 * microphone are still off after the second entry.
 */
import { comeIn, control, tile, use } from './room';
import { expect, test } from './test';

/** Its guests wait until somebody lets them in. */
const GUARDED_ROOM = '/conf/call/6183279767';

test('whoever is sent back to the waiting room returns as unseen and unheard as they were', async ({
  page: guest,
  newPerson,
}) => {
  const host = await newPerson('hanna@northlight.example');
  const letIn = host.getByRole('button', { name: 'Allow entry' });
  // Looked up anew at each use: the host finds a video in this tile while the guest's camera is
  // on, and none once it is off.
  const picture = tile(host, 'Jonas').locator('video');
  await comeIn(host, GUARDED_ROOM);
  await guest.goto(`${GUARDED_ROOM}?name=Jonas`);
  await guest.getByRole('button', { name: 'Join Meeting', exact: true }).click();
  await use(host, /^Participants/);
  await letIn.click();
  await expect(picture).toBeVisible();
  // Both go off before the guest is sent back; otherwise the final checks would have no earlier
  // choice to compare with.
  await use(guest, 'Video');
  await use(guest, 'Audio');
  await expect(picture).toHaveCount(0);

  const line = host.getByRole('row', { name: 'Jonas' });
  await line.hover();
  await line.getByRole('button', { name: 'More' }).click();
  await host.getByRole('menuitem', { name: 'Send back to waiting room' }).click();
  await expect(guest.getByText('will let you in')).toBeVisible();
  await letIn.click();
  await expect(tile(guest, 'Hanna Berg')).toBeVisible();
  await expect(control(guest, 'Audio')).toHaveClass(/--off/);
  await expect(control(guest, 'Video')).toHaveClass(/--off/);
  await expect(picture).toHaveCount(0);
});
