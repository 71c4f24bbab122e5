import type { Page } from '@playwright/test';
import { openCable } from './cable';
import { comeIn, HANNA, leave, OSKARS_ROOM, ROOM, tile, use, write } from './room';
import { axe, expect, test } from './test';

/** From the next address on, the page knows how much sound has come in. */
const countSound = (page: Page) =>
  page.addInitScript(() => {
    const connections: RTCPeerConnection[] = [];
    window.RTCPeerConnection = class extends RTCPeerConnection {
      constructor(configuration?: RTCConfiguration) {
        super(configuration);
        connections.push(this);
      }
    };
    Object.assign(window, {
      async readSounds() {
        const reports = await Promise.all(connections.map((connection) => connection.getStats()));
        return reports.map((report) =>
          [...report.values()].reduce(
            (sum, { type, totalAudioEnergy = 0 }) => sum + (type === 'inbound-rtp' ? totalAudioEnergy : 0),
            0,
          ),
        );
      },
    });
  });
/** The sound that has come in by each connection of the page. One that has ended counts as nothing. */
const readSounds = (page: Page): Promise<number[]> => page.evaluate('readSounds()');
const isLouder = async (page: Page, before: number[]) =>
  (await readSounds(page)).some((sound, connection) => sound > (before[connection] ?? 0));
async function growsLouder(page: Page) {
  const before = await readSounds(page);
  await expect.poll(() => isLouder(page, before)).toBe(true);
}
/** The microphone of the tests beeps every second. */
async function staysSilent(page: Page) {
  await page.waitForTimeout(1_000);
  const before = await readSounds(page);
  await page.waitForTimeout(3_000);
  expect(await isLouder(page, before)).toBe(false);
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
  await comeIn(other, ROOM, { name: 'Elias Stern', withCamera: true });
  await expect(tile(page, 'Elias Stern')).toBeVisible();
  await expect(tile(other, 'Nora Falk')).toBeVisible();
  await use(other, 'Raise hand');
  await expect(tile(page, 'Elias Stern').getByTitle('Hand raised').first()).toBeVisible();
  await expect(tile(page, 'Elias Stern').locator('video')).toBeVisible();
  await use(other, 'Audio');
  await expect(tile(page, 'Elias Stern')).toContainText('Muted');
  await use(other, 'Audio');
  await expect(tile(page, 'Elias Stern')).not.toContainText('Muted');
  await leave(other);
  await expect(other.getByRole('heading', { name: 'Thank you for joining' })).toBeVisible();
  await expect(other).toHaveURL(/#ended$/);
  await expect(tile(page, 'Elias Stern')).toHaveCount(0);
  // nobody is on air again unasked, though they came in past the door
  await other.reload();
  await expect(other.getByRole('button', { name: 'Join Meeting' })).toBeVisible();
});

test('a dropped connection comes back with nothing missing', async ({ page, newPerson, product }) => {
  const cable = await openCable(product.url);
  await comeIn(page, ROOM, { name: 'Nora Falk' });
  const other = await newPerson();
  await comeIn(other, cable.url + ROOM, { name: 'Elias Stern' });
  await expect(tile(other, 'Nora Falk')).toBeVisible();

  cable.pullOut();
  await use(page, 'Raise hand');
  const late = await newPerson();
  await comeIn(late, ROOM, { name: 'Mira Holm' });
  await expect(tile(other, 'Mira Holm')).toHaveCount(0);
  await expect(tile(other, 'Nora Falk')).toBeVisible();

  cable.plugIn();
  await expect(tile(other, 'Mira Holm')).toBeVisible();
  await expect(tile(other, 'Nora Falk').getByTitle('Hand raised').first()).toBeVisible();
  await expect(tile(page, 'Elias Stern')).toBeVisible();
  cable.close();
});

test('somebody who mutes themselves while the connection is gone is heard no more, nor when it is back', async ({
  page,
  newPerson,
  product,
}) => {
  const cable = await openCable(product.url);
  const other = await newPerson();
  await countSound(other);
  await comeIn(other, ROOM, { name: 'Elias Stern' });
  await comeIn(page, cable.url + ROOM, { name: 'Nora Falk' });
  await expect(tile(other, 'Nora Falk')).not.toContainText('Muted');
  await growsLouder(other);

  cable.pullOut();
  await expect(page.getByText('Reconnecting to Velmora services')).toBeVisible();
  await growsLouder(other);
  await use(page, 'Audio');
  await expect(tile(page, 'You')).toContainText('Muted');
  await staysSilent(other);

  cable.plugIn();
  await expect(page.getByText('Reconnecting to Velmora services')).toHaveCount(0);
  await expect(tile(other, 'Nora Falk')).toContainText('Muted');
  await staysSilent(other);
  await expect(tile(page, 'You')).toContainText('Muted');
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
  await comeIn(host, early);
  await expect(page.getByLabel('Enter your name')).toBeVisible();
});

/** What was written, in the open panel: a notice may show it too. */
const chat = (page: Page) => page.locator('#chat_list_tabpanel');

test('whoever goes on into another meeting takes nothing of the first along', async ({ page, newPerson }) => {
  const [first, second] = [await newPerson(), await newPerson()];
  await comeIn(first, ROOM, { name: 'Elias Stern' });
  await comeIn(second, OSKARS_ROOM, { name: 'Mira Holm' });
  await use(second, /^Chat/);
  await write(second, 'Welcome to the second');

  // a browser that blocks windows shows the next meeting in the same page
  await page.addInitScript(() => Object.assign(window, { open: () => null }));
  await comeIn(page, ROOM, { name: 'Nora Falk' });
  await expect(tile(page, 'Elias Stern')).toBeVisible();
  await use(page, 'Raise hand');
  await use(page, /^Chat/);
  await write(page, 'Only for the first');
  await use(first, /^Chat/);
  await expect(chat(first)).toContainText('Only for the first');
  await leave(page);
  await page.evaluate(() => Object.assign(window, { isSamePage: true }));
  await page.getByRole('link', { name: 'Go to the start page' }).click();
  await page.getByRole('link', { name: 'Join a meeting' }).click();
  await page.getByLabel('access code').fill(OSKARS_ROOM.slice(-10));
  await page.keyboard.press('Enter');
  await page.getByLabel('Enter your name').fill('Nora Berg');
  await page.getByRole('button', { name: 'Join meeting' }).click();
  // she decides anew how she comes in
  await page.getByRole('button', { name: 'Join Meeting', exact: true }).click();

  await expect(tile(page, 'Mira Holm')).toBeVisible();
  await expect(tile(second, 'Nora Berg')).toBeVisible();
  await write(first, 'She has gone');
  await write(second, 'Hello Nora');
  await use(page, /^Chat/);
  await expect(chat(page)).toContainText('Hello Nora');
  await expect(page.getByRole('figure')).toHaveCount(2);
  await expect(page.locator('body')).not.toContainText(
    /Nora Falk|Elias Stern|Only for the first|She has gone/,
  );
  await expect(page.getByTitle('Hand raised')).toHaveCount(0);
  expect(await page.evaluate('isSamePage')).toBe(true);
});
