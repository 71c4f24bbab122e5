/*
 * Lets two people with cameras meet, then brings in three more without, and checks that the first
 * two still see each other move. The id of the video track tells whether a picture has changed its
 * connection.
 */
import type { Page } from '@playwright/test';
import { comeIn, expectFilm, ROOM, tile } from './room';
import { expect, test } from './test';

/** Which connection somebody's picture comes over: each has a track of its own for it. */
const way = (page: Page, name: string) =>
  tile(page, name)
    .locator('video')
    .evaluate((video: HTMLVideoElement) => (video.srcObject as MediaStream).getVideoTracks()[0]?.id);

test('a call grows to five, and the pictures of those who were there go on', {
  tag: '@firefox',
}, async ({ page, newPerson }) => {
  const other = await newPerson();
  await comeIn(page, ROOM, { name: 'Nora Falk', withCamera: true });
  await comeIn(other, ROOM, { name: 'Elias Stern', withCamera: true });
  const views = [
    { viewer: page, name: 'Elias Stern' },
    { viewer: other, name: 'Nora Falk' },
  ];
  for (const { viewer, name } of views) await expectFilm(tile(viewer, name));
  const before = await Promise.all(views.map(({ viewer, name }) => way(viewer, name)));

  for (const name of ['Mira Holm', 'Ines Duarte', 'Gus Wolf'])
    await comeIn(await newPerson(), ROOM, { name });
  for (const [at, { viewer, name }] of views.entries()) {
    // Only after the track has changed does the film say anything about the new connection. A
    // missing track counts as changed too; expectFilm then catches it.
    await expect.poll(() => way(viewer, name)).not.toBe(before[at]);
    await expectFilm(tile(viewer, name));
  }
});
