/*
 * Starts the service on a folder whose data.json has the old single-file form. Each test writes
 * that file before it calls startTestService, which gets the folder as an option. Broken JSON must
 * make the start fail and stay on disk, while a sound file must turn up as rows in the tables.
 */
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startTestService } from './testing';

test('names an old file that is damaged, and leaves it', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-'));
  writeFileSync(join(folder, 'data.json'), '{"notes":');
  await expect(startTestService({ folder })).rejects.toThrow("can't be read");
  expect(existsSync(join(folder, 'data.json'))).toBe(true);
  rmSync(folder, { recursive: true });
});

test('goes on with the data folder of an older release, which kept everything in one file', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-'));
  const message = { id: 950, uuid: 'a', content: 'kept', person_id: 511, account_id: 11, name: 'Hanna Berg' };
  const room = { id: 901, room_type: 'main', organization_id: 1, slug: 'general', account_ids: [11] };
  const old = {
    lastId: 5000,
    chat: { rooms: [room], messages: { 901: [message] }, read: { 901: { 511: 950 } } },
    contacts: [{ id: 960, account_id: 11, name: 'Kept', email: null, mobile_phone: null }],
  };
  writeFileSync(join(folder, 'data.json'), JSON.stringify(old));
  // The second round starts on what the first one left, so the first ends with stop, which keeps
  // the folder, and the second with close, which removes it.
  for (const time of ['first', 'second']) {
    const service = await startTestService({ folder });
    const { data, tables, newId } = service;
    expect([time, data.chat]).toEqual([time, { rooms: [room] }]);
    // The old message names no room: 901 is the key of its list.
    expect(tables.messages.find()).toEqual([{ ...message, chat_room_id: 901 }]);
    expect(tables.readMarks.find()).toMatchObject([{ chat_room_id: 901, person_id: 511, message_id: 950 }]);
    expect(tables.contacts.find()).toEqual(old.contacts);
    // Numbering goes on above the old lastId.
    expect(newId()).toBeGreaterThan(5000);
    await (time === 'first' ? service.stop() : service.close());
  }
  expect(existsSync(folder)).toBe(false);
});
