/*
 * Runs a real service and talks to it as browsers do, over HTTP and cable channels, to fix how a
 * shared file lives: announced by a POST, filled by a PUT to its `upload_url`, confirmed with
 * `uploaded: true`, then shown, taken back or given up. The tests share one service, but those
 * that need a meeting plan their own, so their files and messages don't mix. Two tests stop that
 * service and start another on the same folder, and whatever runs after them uses the new one.
 */
import { randomUUID } from 'node:crypto';
import { PNG } from 'pngjs';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { disk } from '../../../ground/disk';
import { startTestService, Visitor } from '../../../testing';
import { planMeeting } from '../../../testing/planMeeting';

/**
 * Reassigned by the tests that restart the service. Helpers read the variable when they are
 * called, so they follow the change.
 */
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
// The arrow function reads `service` only at the end, so it closes the one that was started last.
afterAll(() => service.close());

/** One red point. */
const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8DwHwAFBQIAX8jx0gAAAABJRU5ErkJggg==',
  'base64',
);

/**
 * Plans one meeting, and `enter` can be called several times to bring a new guest into it. The
 * guest is marked as inside by writing to the meeting's own data, because no real call is joined
 * here and `mayPresent` wants `inside` above zero.
 */
async function openMeeting() {
  const meeting = planMeeting(service);
  const enter = async () => {
    const visitor = await Visitor.open(service);
    const { body } = await visitor.get(`/conf/fetch/${meeting.access_code}`);
    const { token: participant_token, participant_id } = body.participant;
    // they are in the call
    meeting.participants.find(({ id }) => id === participant_id)!.inside = 1;
    return { visitor, participant_token };
  };
  return { meeting, enter };
}
/**
 * The content type stays `image/png` whatever the bytes are. Node's `fetch` refuses a stream as
 * body unless `duplex: 'half'` is given, so it is added for streams alone.
 */
const send = (visitor: Visitor, address: string, bytes: Uint8Array | ReadableStream) =>
  visitor.fetch(address, {
    method: 'PUT',
    body: bytes as BodyInit,
    headers: { 'content-type': 'image/png' },
    ...(bytes instanceof ReadableStream && { duplex: 'half' }),
  });

test('shares files with a room, tells it when they have arrived, and takes them back', async () => {
  const { meeting, enter } = await openMeeting();
  // The outsider is a guest too, but of a second meeting, so the 403 below depends on the room and
  // not on being a guest.
  const [{ visitor }, other, outsider] = [await enter(), await enter(), await (await openMeeting()).enter()];
  const files = other.visitor.subscribe('DriveFilesChannel', { participant_token: other.participant_token });
  const chat = other.visitor.subscribe('ConferenceChatChannel', {
    participant_token: other.participant_token,
  });
  // Nothing may be shared before both subscriptions stand, or its news could be missed. The chat
  // sends something of its own first; it is taken out here so that the next `chat.next()` is the
  // shared message.
  await Promise.all([files.confirmed, chat.next()]);

  const share = { chat_room_id: meeting.id, files: [{ filename: 'red.png' }, { filename: 'plan.pdf' }] };
  const { body: added } = await visitor.post('/drive_files', share);
  const { message } = await chat.next();
  expect(message).toMatchObject({ message_type: 'drive_files_shared', content: '' });
  const seen = async (who: Visitor) => (await who.get(`/drive_files?chat_room_id=${meeting.id}`)).body;
  // Both files carry the id of the same message: one share makes one message, however many files
  // it has.
  expect(await seen(other.visitor)).toMatchObject(
    share.files.map((file) => ({ ...file, chat_message_id: message.id, uploaded: false })),
  );
  // The address for uploading is in the answer to the sender alone. `fileDocument`, which others
  // get, doesn't add it.
  expect((await seen(other.visitor))[0].upload_url).toBeUndefined();
  expect((await outsider.visitor.get(`/drive_files?chat_room_id=${meeting.id}`)).status).toBe(403);

  const [picture, plan] = added;
  // Confirming doesn't make a file arrive: while `size` is still null, the check at the end of
  // `followUploads` answers 409.
  expect((await visitor.put(`/drive_files/${picture.id}`, { uploaded: true })).status).toBe(409);
  expect((await send(visitor, picture.upload_url, PICTURE)).status).toBe(204);
  await visitor.put(`/drive_files/${picture.id}`, { uploaded: true });
  // This is the first news about the picture, and it already says `ready`: `takeIn` holds its news
  // back until the pages are made or 1.5 seconds have passed. A single file comes as a bare
  // record, not as a list.
  const { event, record } = await files.next();
  expect([event, record]).toMatchObject([
    'UPDATE',
    {
      uploaded: true,
      presentation_status: 'ready',
      preview_size: { width: 1, height: 1 },
      size: PICTURE.length,
    },
  ]);
  const page = await other.visitor.fetch(`/drive_files/image_preview?key=${record.key}&page=1`);
  const shown = await other.visitor.fetch(page.headers.get('location')!);
  expect(Buffer.from(await shown.arrayBuffer())).toEqual(PICTURE);

  // Somebody who may see a file but doesn't own it gets 404 when deleting it, not 403.
  expect((await other.visitor.delete(`/drive_files/${picture.id}`)).status).toBe(404);
  // The message must outlive the first deletion, because plan.pdf still hangs on it, though its
  // bytes never came. With the second the count falls to zero and the message goes, so the chat
  // hears of one `DELETE`.
  for (const { id } of [picture, plan]) await visitor.delete(`/drive_files/${id}`);
  expect(await chat.next()).toEqual({ event: 'DELETE', message: { id: message.id } });
  // nothing is new there any more
  expect(await chat.next()).toMatchObject({ event: 'message_read', message: { [meeting.id]: 0 } });
});

test('shows a picture with a great many pixels made smaller, and in full to those who open it', async () => {
  const { meeting, enter } = await openMeeting();
  const { visitor } = await enter();
  // 4000 × 2000 makes 8,000,000 pixels, yet a blank picture packs into a small file. That
  // separates the limit on pixels shown from the limit on bytes sent.
  const picture = PNG.sync.write(new PNG({ width: 4000, height: 2000 }));
  const files = [{ filename: 'red.png', size: picture.length }];
  const [file] = (await visitor.post('/drive_files', { chat_room_id: meeting.id, files })).body;
  // The announced size binds the sender: twice as many bytes get 413. The same address still takes
  // the right bytes afterwards.
  expect((await send(visitor, file.upload_url, Buffer.concat([picture, picture]))).status).toBe(413);
  await send(visitor, file.upload_url, picture);
  const { body } = await visitor.put(`/drive_files/${file.id}`, { uploaded: true });
  // The measures are those of the picture as sent, not of the smaller one that is shown.
  expect(body.preview_size).toEqual({ width: 4000, height: 2000 });
  const look = (size: string) =>
    visitor.fetch(`/drive_files/image_preview?key=${body.key}&page=1&size=${size}`);
  const small = await look('large');
  expect(small.headers.get('content-type')).toBe('image/webp');
  expect((await small.arrayBuffer()).byteLength).toBeLessThan(20_000);
  expect((await look('full')).status).toBe(302);
});

test('a file that its owner has thrown away is closed to whoever has its link, pages and all', async () => {
  const hanna = await Visitor.open(service, 'hanna@northlight.example');
  const wish = { content_library: true, files: [{ filename: 'red.png' }] };
  const [file] = (await hanna.post('/drive_files', wish)).body;
  await send(hanna, file.upload_url, PICTURE);
  const { key } = (await hanna.put(`/drive_files/${file.id}`, { uploaded: true })).body;
  const stranger = await Visitor.open(service);
  // Tries both ways in that need no more than the key: the shared link, and the preview of the
  // first page.
  const opens = async (who: Visitor) => [
    (await who.fetch(`/drive_files/shared/${key}`)).status,
    (await who.fetch(`/drive_files/image_preview?key=${key}&page=1&size=full`)).status,
  ];
  expect(await opens(stranger)).toEqual([302, 302]);
  await hanna.put(`/drive_files/${file.id}`, { added_to_trash_at: new Date().toISOString() });
  expect(await opens(stranger)).toEqual([404, 404]);
  // The shared link is closed even to the owner while the file is in the trash, but she can still
  // see its pages.
  expect(await opens(hanna)).toEqual([404, 302]);
});

test('takes no file whose sender was deleted since it was announced', async () => {
  const [amara, marta] = await Promise.all(
    ['amara', 'marta'].map((name) => Visitor.open(service, `${name}@northlight.example`)),
  );
  // The id belongs to the person, not to the account, and the route for deleting accounts is
  // called with it.
  const { id } = service.data.accounts.find(({ person }) => person.name.startsWith('Amara'))!.person;
  const [room] = (await amara!.get('/chat_rooms')).body;
  const share = { chat_room_id: room.id, files: [{ filename: 'red.png' }] };
  const [file] = (await amara!.post('/drive_files', share)).body;
  expect((await marta!.delete(`/organization_accounts/${id}`)).status).toBe(200);
  // The address was given out before the deletion and its hour isn't over. It is `checkSender`
  // that refuses, since the file's `account_id` no longer leads to an account.
  expect((await send(amara!, file.upload_url, PICTURE)).status).toBe(403);
});

test('takes files once whose sender has not heard that they were taken', async () => {
  const { meeting, enter } = await openMeeting();
  const { visitor } = await enter();
  const files = [{ filename: 'red.png' }, { filename: 'plan.pdf' }];
  // The `uuid` marks both requests as the same share. The second is answered with the files of the
  // first, and with addresses that work, as the sender may never have seen the earlier ones.
  const share = { chat_room_id: meeting.id, uuid: randomUUID(), files };
  const { body: lost } = await visitor.post('/drive_files', share);
  const { body: again } = await visitor.post('/drive_files', share);
  const ids = (list: { id: number }[]) => list.map(({ id }) => id);
  expect(ids(again)).toEqual(ids(lost));
  expect((await send(visitor, again[0].upload_url, PICTURE)).status).toBe(204);
  const messages = await visitor.get(`/chat_messages?chat_room_id=${meeting.id}`);
  expect(messages.body).toMatchObject([{ uuid: share.uuid }]);
});

test('tells the others that a file has stopped coming halfway, until it comes after all', async () => {
  const { meeting, enter } = await openMeeting();
  const [{ visitor }, other] = [await enter(), await enter()];
  const files = other.visitor.subscribe('DriveFilesChannel', { participant_token: other.participant_token });
  await files.confirmed;
  const share = { chat_room_id: meeting.id, files: [{ filename: 'red.png' }] };
  const [file] = (await visitor.post('/drive_files', share)).body;
  // Failing a stream throws away what is still queued in it, so the error waits 100 ms for the ten
  // bytes to be picked up.
  const half = new ReadableStream({
    start(controller) {
      controller.enqueue(PICTURE.subarray(0, 10));
      setTimeout(() => controller.error(new Error('The network is gone.')), 100);
    },
  });
  // `fetch` itself rejects when its body fails. That is expected here, and what counts is the news
  // that the others get.
  await send(visitor, file.upload_url, half).catch(() => undefined);
  expect((await files.next()).record).toMatchObject({ id: file.id, uploaded: false, uploadFailed: true });
  await send(visitor, file.upload_url, PICTURE);
  // the owner's page closes before it has said that this was all
  const { record } = await files.next();
  // `takeIn` leaves `is_broken_off` set, but `isLost` looks at `size` first. Once the bytes are
  // there, the old mark no longer counts and `uploadFailed` disappears.
  expect([record.uploaded, record.uploadFailed]).toEqual([true, undefined]);
  expect((await visitor.put(`/drive_files/${file.id}`, { uploaded: true })).status).toBe(200);
});

test('says at once that a full disk has refused a file, and shows no message without its files', async () => {
  const { meeting, enter } = await openMeeting();
  const [{ visitor }, other] = [await enter(), await enter()];
  const share = { chat_room_id: meeting.id, files: [{ filename: 'red.png' }] };
  const { body } = await visitor.post('/drive_files', share);
  // The service sees a disk with 1,000,000 bytes free, and refuses even this tiny picture with
  // 409.
  const free = vi.spyOn(disk, 'free').mockReturnValue(1_000_000);
  expect((await send(visitor, body[0].upload_url, PICTURE)).status).toBe(409);
  free.mockRestore();
  const seen = async (list: string) => (await other.visitor.get(`/${list}?chat_room_id=${meeting.id}`)).body;
  expect(await seen('drive_files')).toMatchObject([{ uploaded: false, uploadFailed: true }]);

  // Now the announcement itself fails, at the moment its files are written. The error log is
  // silenced because this failure is wanted.
  const put = vi.spyOn(service.tables.driveFiles, 'put').mockImplementation(() => {
    throw new Error('database or disk is full');
  });
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect((await visitor.post('/drive_files', share)).status).toBe(500);
  // The service is shared with later tests, so its table must get its real `put` back.
  for (const spy of [put, log]) spy.mockRestore();
  // The one message is that of the first share. The failed one has left none behind.
  expect(await seen('chat_messages')).toHaveLength(1);
});

test('keeps no more of guests than it can hold, nor what they took back', async () => {
  const { meeting, enter } = await openMeeting();
  const [{ visitor }, other] = [await enter(), await enter()];
  const share = (who: Visitor, count: number) =>
    who.post('/drive_files', {
      chat_room_id: meeting.id,
      files: Array.from({ length: count }, () => ({ filename: 'red.png' })),
    });
  // Fifty files fill what the meeting's guests may have together, so another guest is refused even
  // a single one.
  const { body: files } = await share(visitor, 50);
  expect((await share(other.visitor, 1)).status).toBe(409);
  await send(visitor, files[0].upload_url, PICTURE);
  await visitor.put(`/drive_files/${files[0].id}`, { uploaded: true });
  const records = files.slice(1).map(({ id }: { id: number }) => ({ id }));
  expect((await visitor.delete('/drive_files', { records })).status).toBe(200);
  // the answer was lost, and they try again
  expect((await visitor.delete('/drive_files', { records })).status).toBe(200);
  expect((await send(visitor, files[1].upload_url, PICTURE)).status).toBe(403);
  // One file was kept and 49 were deleted, so 1 + 49 comes to 50 again and just fits.
  expect((await share(other.visitor, 49)).status).toBe(200);
});

test('takes no file above its limit, which it tells', async () => {
  const { meeting, enter } = await openMeeting();
  const { visitor } = await enter();
  const { body: limit } = await visitor.get('/drive_files/limits');
  // The name is sent as U followed by a combining diaeresis, two characters, and comes back as the
  // single character U+00DC.
  const share = { chat_room_id: meeting.id, files: [{ filename: 'U\u0308ber.bin' }] };
  const [file] = (await visitor.post('/drive_files', share)).body;
  expect(file.filename).toBe('\u00dcber.bin');
  // The service may cut the connection before the whole body is sent, and then `fetch` rejects
  // instead of giving an answer. Both count as a refusal, and the 409 below shows that nothing was
  // taken in.
  const answer = await send(visitor, file.upload_url, new Uint8Array(limit.size + 1)).catch(() => undefined);
  expect(answer?.status ?? 413).toBe(413);
  expect((await visitor.put(`/drive_files/${file.id}`, { uploaded: true })).status).toBe(409);
});

test('refuses a file without bytes, and gives up what was on its way when the service ended', async () => {
  const { meeting, enter } = await openMeeting();
  const { visitor } = await enter();
  const files = [{ filename: 'empty.png' }, { filename: 'on-its-way.png' }];
  const { body: added } = await visitor.post('/drive_files', { chat_room_id: meeting.id, files });
  await send(visitor, added[0].upload_url, new Uint8Array());
  expect((await visitor.put(`/drive_files/${added[0].id}`, { uploaded: true })).status).toBe(409);
  const states = async () =>
    (await visitor.get(`/drive_files?chat_room_id=${meeting.id}`)).body.map(
      ({ uploaded, uploadFailed }: { uploaded: boolean; uploadFailed?: boolean }) => [uploaded, uploadFailed],
    );
  // An upload of zero bytes counts as failed at once. The other file can still come within its
  // hour, so it isn't marked yet.
  expect(await states()).toEqual([
    [false, true],
    [false, undefined],
  ]);
  await service.stop();
  // The same folder brings the records back. At its start `followUploads` finds the second file
  // without a size and without bytes, and breaks it off.
  service = await startTestService({ folder: service.folder });
  visitor.service = service;
  expect(await states()).toEqual([
    [false, true],
    [false, true],
  ]);
});

test('takes nothing more from somebody whom a host has removed', async () => {
  const { meeting, enter } = await openMeeting();
  const { visitor } = await enter();
  const share = { chat_room_id: meeting.id, files: [{ filename: 'red.png' }] };
  const [file] = (await visitor.post('/drive_files', share)).body;
  // Whoever entered last stands last among the participants.
  const sender = meeting.participants.at(-1)!;
  sender.is_removed = true;
  expect((await send(visitor, file.upload_url, PICTURE)).status).toBe(403);
  sender.is_removed = false;
  // The refusal hasn't used up the address: it works again as soon as the sender is let back in.
  expect((await send(visitor, file.upload_url, PICTURE)).status).toBe(204);
});

test('gives up a file whose sender has gone before the first of its bytes', async () => {
  await service.stop();
  // The timer that looks for silent senders is set when the service starts, so the clock must be
  // replaced before that. Only intervals are faked; timeouts stay real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  service = await startTestService({ folder: service.folder });
  const { meeting, enter } = await openMeeting();
  const { visitor } = await enter();
  await visitor.post('/drive_files', { chat_room_id: meeting.id, files: [{ filename: 'plan.pdf' }] });
  const isLost = async () =>
    (await visitor.get(`/drive_files?chat_room_id=${meeting.id}`)).body[0].uploadFailed;
  // A look comes every 20 seconds. After 40 the file was found silent twice, which is still
  // allowed; the third look, at 60 seconds, makes 3 > 2 and gives it up.
  vi.advanceTimersByTime(40_000);
  expect(await isLost()).toBeUndefined();
  vi.advanceTimersByTime(20_000);
  expect(await isLost()).toBe(true);
  vi.useRealTimers();
});
