import type { Page } from '@playwright/test';
import { openCable } from './cable';
import { axe, expect as expectAtOnce, leave, test } from './test';

/** Coming into a call takes a while when the machine has much to do. */
const expect = expectAtOnce.configure({ timeout: 15_000 });
test.describe.configure({ timeout: 90_000 });

const HANNA = 'hanna@northlight.example';
const ROOM = '/conf/call/4829153301';

/** The person's tile in the room, as one of the others sees it. */
const tile = (page: Page, name: string) => page.getByRole('figure').filter({ hasText: name });

/** Comes in at once, and without a camera: films cost the machine more than all else here. */
async function comeIn(page: Page, name: string, room = ROOM) {
  await page.goto(`${room}?skipJoin=true&mute=camera&${new URLSearchParams({ name })}`);
  await expect(tile(page, 'You')).toBeVisible();
}

test('two guests give their names, see each other, raise a hand, mute themselves and go', async ({
  page,
  newPerson,
}) => {
  await page.goto(ROOM);
  await expect(page.getByRole('heading', { name: "Hanna Berg's Meeting" })).toBeVisible();
  await axe(page);
  const [name, join] = [
    page.getByLabel('Enter your name'),
    page.getByRole('button', { name: 'Join meeting' }),
  ];
  await name.fill('   ');
  await join.click();
  await expect(page.getByText('Sorry, a name is required')).toBeVisible();
  await name.fill('Guest 12');
  await join.click();
  await expect(page.getByText('Sorry, that name is reserved')).toBeVisible();
  await name.fill('Nora Falk');
  await join.click();
  await page.getByRole('button', { name: 'Join Meeting', exact: true }).click();
  await expect(tile(page, 'You')).toBeVisible();

  const other = await newPerson();
  await other.goto(`${ROOM}?skipJoin=true&name=Elias%20Stern`);
  await expect(tile(page, 'Elias Stern')).toBeVisible();
  await expect(tile(other, 'Nora Falk')).toBeVisible();
  await other.getByRole('button', { name: 'Raise hand' }).click();
  await expect(tile(page, 'Elias Stern').getByTitle('Hand raised').first()).toBeVisible();
  await expect(tile(page, 'Elias Stern').locator('video')).toBeVisible();
  const audio = other.getByRole('button', { name: 'Audio', exact: true });
  await audio.click();
  await expect(tile(page, 'Elias Stern')).toContainText('Muted');
  await audio.click();
  await expect(tile(page, 'Elias Stern')).not.toContainText('Muted');
  await leave(other);
  await expect(other.getByRole('heading', { name: 'Thank you for joining' })).toBeVisible();
  await expect(tile(page, 'Elias Stern')).toHaveCount(0);
});

test('a dropped connection comes back with nothing missing', async ({ page, newPerson, product }) => {
  const room = '/conf/call/4836807622';
  const cable = await openCable(product.url);
  await comeIn(page, 'Nora Falk', room);
  const other = await newPerson();
  await comeIn(other, 'Elias Stern', cable.url + room);
  await expect(tile(other, 'Nora Falk')).toBeVisible();

  cable.pullOut();
  await page.getByRole('button', { name: 'Raise hand' }).click();
  const late = await newPerson();
  await comeIn(late, 'Mira Holm', room);
  await expect(tile(other, 'Mira Holm')).toHaveCount(0);
  await expect(tile(other, 'Nora Falk')).toBeVisible();

  cable.plugIn();
  await expect(tile(other, 'Mira Holm')).toBeVisible();
  await expect(tile(other, 'Nora Falk').getByTitle('Hand raised').first()).toBeVisible();
  await expect(tile(page, 'Elias Stern')).toBeVisible();
  cable.close();
});

test('a name in the address is taken over, and leaves the address', async ({ page }) => {
  await page.goto(`${ROOM}?name=Ada%20Blom&inviterContactName=Hanna`);
  await expect(page.getByRole('heading', { name: 'Video call from Hanna' })).toBeVisible();
  await expect(tile(page, 'Ada Blom')).toBeVisible();
  await expect(page).toHaveURL(ROOM);
});

test('a reserved name in the address leads to the form', async ({ page }) => {
  await page.goto(`${ROOM}?name=Guest%205`);
  await expect(page.getByText('Sorry, that name is reserved')).toBeVisible();
  await expect(page.getByLabel('Enter your name')).toHaveValue('Guest 5');
});

test('a wrong code says so, and an early guest is let in when the meeting begins', async ({
  page,
  newPerson,
}) => {
  await page.goto('/conf/call/99');
  await expect(page.getByRole('heading', { name: 'Oops, incorrect access code' })).toBeVisible();
  await expect(page.getByText('(99)')).toBeVisible();

  const early = '/conf/call/6151863840';
  await page.goto(early);
  await expect(page.getByRole('heading', { name: 'Weekly studio round' })).toBeVisible();
  const host = await newPerson(HANNA);
  await host.goto(`${early}?skipJoin=true`);
  await expect(tile(host, 'You')).toBeVisible();
  await expect(page.getByLabel('Enter your name')).toBeVisible({ timeout: 30_000 });
});
