/*
 * Checks uploaded hold music from end to end: who can choose, hear and remove it, which uploads
 * are refused, and what is left when its owner's account ends. The tests share one service and two
 * signed-in visitors. The last one ends Marta's account, so whatever needs her has to run before
 * it.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { endAccount } from '../../people/accounts/accountEnds';

let service: Awaited<ReturnType<typeof startTestService>>;
let hanna: Visitor;
let marta: Visitor;
const enter = (username: string) => Visitor.open(service, username);
beforeAll(async () => {
  service = await startTestService();
  hanna = await enter('hanna@northlight.example');
  marta = await enter('marta@northlight.example');
});
afterAll(() => service.close());

/**
 * Starts with the marker of an ID3 tag, as many MP3 files do, which is enough for the service to
 * take it as music.
 */
const SONG = `ID3 ${'la '.repeat(20)}`;

/**
 * Sets no content type, because `fetch` derives it from the form together with the boundary. The
 * raw response is returned, so callers can read either its status or its body.
 */
async function upload(visitor: Visitor, name: string, bytes: string) {
  const body = new FormData();
  body.append('name', name);
  body.append('file', new File([bytes], 'song.mp3', { type: 'audio/mpeg' }));
  const headers = { 'x-csrf-token': visitor.token };
  return visitor.fetch('/hold_music_playlists/files', { method: 'POST', body, headers });
}

it('plays an account’s own music in its meetings, and in nobody else’s', async () => {
  const own = await (await upload(hanna, 'Jonas’ waltz', SONG)).json();
  expect(own).toMatchObject({ files: [{ filename: 'Jonas’ waltz' }] });
  const choice = { selected_hold_music_playlist_id: own.id };
  // The playlist exists, but belongs to Hanna.
  expect((await marta.put('/accounts/', choice)).status).toBe(422);
  const { conference_code } = (await hanna.put('/accounts/', choice)).body;
  const guest = await Visitor.open(service);
  const { body: meeting } = await guest.get(`/conf/fetch/${conference_code}`);
  expect(meeting.hold_music_playlist_name).toBe(own.name);
  // A guest who isn't signed in can load the very bytes that were uploaded.
  expect(await (await guest.fetch(meeting.hold_music_urls[0])).text()).toBe(SONG);

  // The last piece takes its playlist along, and the meetings have what everybody has.
  const remove = (visitor: Visitor) => visitor.delete(`/hold_music_playlists/files/${own.files[0].id}`);
  const names = async (visitor: Visitor) =>
    (await visitor.get('/hold_music_playlists')).body.map(({ name }: { name: string }) => name);
  expect([await names(hanna), await names(marta)].map((list) => list.includes(own.name))).toEqual([
    true,
    false,
  ]);
  // Marta has to try first: once Hanna has removed the piece, a 404 would prove nothing about
  // ownership.
  expect([(await remove(marta)).status, (await remove(hanna)).status]).toEqual([404, 200]);
  expect(await names(hanna)).not.toContain(own.name);
  expect((await guest.get(`/conf/fetch/${conference_code}`)).body.hold_music_playlist_name).toBe(
    'Quiet mornings',
  );
  expect((await guest.fetch(meeting.hold_music_urls[0])).status).toBe(404);
});

// Each row spoils one thing and leaves the other valid.
it.each([
  ['a page that calls itself music', 'Song', '<script>'],
  ['music without a name', ' ', SONG],
  ['a name with marks', '<b>Song</b>', SONG],
])('refuses %s', async (_, name, bytes) => {
  expect((await upload(hanna, name, bytes)).status).toBe(422);
});

it('goes with the account of whoever brought it', async () => {
  const { id } = await (await upload(marta, 'Waltz', SONG)).json();
  // Read before the account ends, since the file's key can't be looked up once the playlist is
  // gone.
  const { account_id, files } = service.data.holdMusic.find((playlist) => playlist.id === id)!;
  const owner = service.data.accounts.find((account) => account.id === account_id)!;
  await endAccount(service, owner);
  expect(service.data.holdMusic.some((playlist) => playlist.id === id)).toBe(false);
  // Ending an account doesn't wait for its files to be deleted, so this has to poll.
  await vi.waitFor(() => expect(service.files.size(files[0]!.key)).toBeUndefined());
});
