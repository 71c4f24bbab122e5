/*
 * Breaks things on purpose and checks what people in a meeting see: the service stops, the network
 * is cut, a page disappears, a camera is unplugged, or two browsers can't connect. Where possible
 * the fault is also mended, to show that the room recovers by itself or with one click. Faults of
 * the service and the network come from a separate product or a cable in between; those of devices
 * and connections are played by scripts that replace browser functions before the page loads.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { openCable } from './cable';
import { comeIn, control, expectToArrive, OSKARS_ROOM, ROOM, tile, use, write } from './room';
import { startProduct } from './service';
import { axe, change, expect, test } from './test';

const INES = { email: 'ines@northlight.example', room: '/conf/call/4859770585' };

const heading = (page: Page, name: string) => page.getByRole('heading', { name });

test.describe('while the service is away', () => {
  // With the service stopped, requests from the open pages are bound to fail.
  test.use({ expectedErrors: [/Failed to fetch/] });

  test('a call goes on, and what was said meanwhile arrives', async ({ page, newPerson }) => {
    // Both starts of the service share this folder, so the second finds what the first has stored.
    const DATA_DIR = mkdtempSync(join(tmpdir(), 'velmora-e2e-'));
    const before = await startProduct({ DATA_DIR });
    // The second start takes the same port, since the open pages go on calling the old address.
    const { port } = new URL(before.url);
    const other = await newPerson();
    await comeIn(page, before.url + ROOM, { name: 'Nora Falk', withCamera: true });
    await comeIn(other, before.url + ROOM, { name: 'Elias Stern' });
    const film = tile(other, 'Nora Falk').locator('video');
    // A frozen picture is still visible, so only the advancing time of the video proves that it
    // plays.
    const played = () => film.evaluate((video: HTMLVideoElement) => video.currentTime);
    await expect(film).toBeVisible();
    for (const person of [page, other]) await use(person, /^Chat/);

    await before.stop();
    await expect(page.getByText('Reconnecting to Velmora services')).toBeVisible();
    const then = await played();
    // More than a second of film after the service has gone: picture and sound don't pass through
    // it.
    await expect.poll(played).toBeGreaterThan(then + 1);
    await write(page, 'Can you hear me?');
    await expect(page.getByText('Sending...')).toBeVisible();

    const after = await startProduct({ DATA_DIR, PORT: port });
    // Nobody sends the message again; it was kept on the page and goes out once the service is
    // back.
    await expectToArrive(page, other, 'Can you hear me?');
    await write(other, 'All the time.');
    await expect(page.getByRole('list').getByText('All the time.')).toBeVisible();
    await expect(page.getByText('Reconnecting to Velmora services')).toHaveCount(0);
    // Stopped before its folder is removed, while it might still be using it.
    await after.stop();
    rmSync(DATA_DIR, { recursive: true });
  });
});

test('whoever goes away from the door is expected no longer', async ({ page: guest, newPerson }) => {
  const host = await newPerson(INES.email);
  // Set before the guest arrives, so that the guest has to wait at the door.
  await change(host, '/accounts/update/', { waiting_room_allowed: true });
  await comeIn(host, INES.room);
  await use(host, /^Participants/);
  await guest.goto(`${INES.room}?skipJoin=true&mute=camera&name=Nora%20Falk`);
  await expect(guest.getByText('Ines Duarte will let you in soon.')).toBeVisible();
  await expect(host.getByRole('button', { name: 'Deny entry' })).toBeVisible();
  // The guest doesn't press anything to leave; the lost page alone must withdraw the request.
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
  // A page of the same context shares its cookies, so the service can tell that this is the same
  // person, though no name is given.
  const again = await context.newPage();
  await comeIn(again, OSKARS_ROOM);
  await expect(heading(page, 'You joined from another device')).toBeVisible();
  await expect(tile(again, 'Elias Stern')).toBeVisible();
  // Exactly one: the new page replaces the old one in the meeting and doesn't stand beside it.
  await expect(tile(other, 'Nora Falk')).toHaveCount(1);

  await again.goto('/login');
  await expect(tile(other, 'Nora Falk')).toHaveCount(0);
  // Going back is enough to be in the meeting again, with no second round through the join page.
  await again.goBack();
  await expect(tile(other, 'Nora Falk')).toBeVisible();
});

/** What is wrong with one's own connection or devices; each has a code. */
const notice = (page: Page) => page.getByRole('alert').filter({ hasText: /\(E\d+\)/ });

test('the room says that the connection is lost, and that it is back', async ({ page, product }) => {
  // The page reaches the product through this, so its connection can be cut while the product
  // keeps running.
  const cable = await openCable(product.url);
  await comeIn(page, cable.url + ROOM, { name: 'Nora Falk' });
  // Cutting earlier would test the way into the room, not a connection that is lost within it.
  await expect(control(page, 'Video')).toBeEnabled();
  cable.pullOut();
  await expect(notice(page)).toContainText('Connection lost (E60) - Reconnecting to Velmora services');
  await axe(page);
  cable.plugIn();
  // Coming back may take much longer than the usual wait allows.
  await expect(notice(page)).toHaveCount(0, { timeout: 90_000 });
  cable.close();
});

test('the room says that the camera is gone, until there is one', async ({ page }) => {
  // Runs before the page's own scripts, so the room never gets hold of the unchanged function.
  await page.addInitScript(() => {
    const devices = navigator.mediaDevices;
    // Bound, because getUserMedia fails when it is called without its object.
    const open = devices.getUserMedia.bind(devices);
    let isOut = false;
    const cameras: MediaStreamTrack[] = [];
    devices.getUserMedia = async (constraints) => {
      // Only requests for video fail while the camera is out; the microphone alone can still be
      // opened.
      if (isOut && constraints?.video) throw new DOMException('Requested device not found', 'NotFoundError');
      const stream = await open(constraints);
      // Remembered so that pulling the plug can end the tracks already handed out.
      cameras.push(...stream.getVideoTracks());
      return stream;
    };
    Object.assign(window, {
      plug(isIn: boolean) {
        isOut = !isIn;
        if (isIn) return;
        for (const camera of cameras.filter(({ readyState }) => readyState === 'live')) {
          // stop() doesn't fire "ended" by itself, as a real unplugging would, so the event is
          // sent by hand.
          camera.stop();
          camera.dispatchEvent(new Event('ended'));
        }
      },
    });
  });
  const plug = (isIn: boolean) =>
    page.evaluate((now) => (window as unknown as { plug(isIn: boolean): void }).plug(now), isIn);
  await page.goto(`${ROOM}?skipJoin=true&name=Nora%20Falk`);
  await expect(tile(page, 'You').locator('video')).toBeVisible();
  await plug(false);
  await expect(notice(page)).toContainText('Camera not found (E55)');
  await plug(true);
  // After plugging in, the camera is switched on by a click; the notice must be gone once the
  // picture is back.
  await use(page, 'Video');
  await expect(tile(page, 'You').locator('video')).toBeVisible();
  await expect(notice(page)).toHaveCount(0);
});

test('two people between whom no connection comes about are told so', async ({ page, newPerson }) => {
  // A relay is all that this browser may use, and there is none.
  await page.addInitScript(() => {
    const Original = window.RTCPeerConnection;
    window.RTCPeerConnection = class extends Original {
      constructor(options?: RTCConfiguration) {
        // Written after the spread, so it wins over any policy the page passes.
        super({ ...options, iceTransportPolicy: 'relay' });
      }
    };
  });
  const other = await newPerson();
  await comeIn(page, ROOM, { name: 'Nora Falk', withCamera: true });
  await comeIn(other, ROOM, { name: 'Elias Stern' });
  // Only one browser is limited, yet both people must be told, each with the other's name, on the
  // tile and as a status message.
  for (const [person, name] of [
    [page, 'Elias Stern'],
    [other, 'Nora Falk'],
  ] as const) {
    const words = `You and ${name} can't reach each other`;
    await expect(tile(person, name)).toContainText(words);
    await expect(person.getByRole('status').filter({ hasText: words })).toBeVisible();
  }
  await axe(other);
  // Once the other has left there is nobody to be out of reach, so the message must go too.
  await page.close();
  await expect(other.getByText("can't reach each other")).toHaveCount(0);
});
