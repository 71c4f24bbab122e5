import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { comeIn, tile, use } from './room';
import { startProduct } from './service';
import { change, expect, test } from './test';

const HANNAS_ROOM = '/conf/call/4829153301';
const OSKARS_ROOM = '/conf/call/4890387869';
const INES = { email: 'ines@northlight.example', room: '/conf/call/4859770585' };

const heading = (page: Page, name: string) => page.getByRole('heading', { name });

async function write(page: Page, words: string) {
  const letter = page.getByRole('textbox', { name: /message/i });
  await letter.fill(words);
  await letter.press('Enter');
}

test.describe('while the service is away', () => {
  test.use({ expectedErrors: [/Failed to fetch/] });

  test('a call goes on, and what was said meanwhile arrives', async ({ page, newPerson }) => {
    const DATA_DIR = mkdtempSync(join(tmpdir(), 'velmora-e2e-'));
    const before = await startProduct({ DATA_DIR });
    const { port } = new URL(before.url);
    const other = await newPerson();
    await comeIn(page, before.url + HANNAS_ROOM, { name: 'Nora Falk', withCamera: true });
    await comeIn(other, before.url + HANNAS_ROOM, { name: 'Elias Stern' });
    const film = tile(other, 'Nora Falk').locator('video');
    const played = () => film.evaluate((video: HTMLVideoElement) => video.currentTime);
    await expect(film).toBeVisible();
    for (const person of [page, other]) await use(person, /^Chat/);

    await before.stop();
    await expect(page.getByText('Reconnecting to Velmora services')).toBeVisible();
    await write(page, 'Can you hear me?');
    await expect(page.getByText('Sending...')).toBeVisible();
    const then = await played();
    await expect.poll(played).toBeGreaterThan(then + 1);

    const after = await startProduct({ DATA_DIR, PORT: port });
    await expect(other.getByText('Can you hear me?')).toBeVisible();
    await write(other, 'All the time.');
    await expect(page.getByText('All the time.')).toBeVisible();
    await expect(page.getByText('Reconnecting to Velmora services')).toHaveCount(0);
    await after.stop();
    rmSync(DATA_DIR, { recursive: true });
  });
});

test('whoever goes away from the door is expected no longer', async ({ page: guest, newPerson }) => {
  const host = await newPerson(INES.email);
  await change(host, '/accounts/update/', { waiting_room_allowed: true });
  await comeIn(host, INES.room);
  await use(host, /^Participants/);
  await guest.goto(`${INES.room}?skipJoin=true&mute=camera&name=Nora%20Falk`);
  await expect(guest.getByText('Ines Duarte will let you in soon.')).toBeVisible();
  await expect(host.getByRole('button', { name: 'Deny entry' })).toBeVisible();
  await guest.close();
  await expect(host.getByRole('button', { name: 'Deny entry' })).toHaveCount(0);
});

test('one person is in the meeting once, on the page that came last, and the back button leads there', async ({
  page,
  newPerson,
  context,
}) => {
  const other = await newPerson();
  await comeIn(other, OSKARS_ROOM, { name: 'Elias Stern' });
  await comeIn(page, OSKARS_ROOM, { name: 'Nora Falk' });
  const again = await context.newPage();
  await comeIn(again, OSKARS_ROOM);
  await expect(heading(page, 'You joined from another device')).toBeVisible();
  await expect(tile(again, 'Elias Stern')).toBeVisible();
  await expect(tile(other, 'Nora Falk')).toHaveCount(1);

  await again.goto('/login');
  await expect(tile(other, 'Nora Falk')).toHaveCount(0);
  await again.goBack();
  await expect(tile(other, 'Nora Falk')).toBeVisible();
});
