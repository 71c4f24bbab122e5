/*
 * Serves the routes that list, change and delete stored files. A list is drawn from a chat room,
 * from a participant or from the account's own library, in that order of precedence, and each has
 * its own test of who may see a file. Changes and removals by id go through `ownFile`, which
 * checks ownership and locks, while emptying the trash picks the files by account instead. Zod
 * parses what comes in before a file is touched.
 */
import { z } from 'zod';
import { DriveFileType, TRASH_DELETE_ALL } from '../../../../src/drive/DriveFile';
import { pagedTable } from '../../../ground/paged';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { signedIn } from '../../people/accounts/rights';
import { findRoom, mayRead, readerOf } from '../../talk/chat/rooms';
import { mayHave, owns } from './access';
import { fileDocument } from './fileDocument';
import { fileLocks } from './fileEnds';
import { OF_KIND, removeFiles, tellOfFiles } from './keptFiles';
import type { StoredFile } from './StoredFile';

/**
 * `added_to_trash_at` has three meanings: a time moves the file to the trash, null brings it back,
 * and leaving it out changes nothing.
 */
const Change = z.object({
  id: z.coerce.number(),
  uploaded: z.literal(true).optional(),
  added_to_trash_at: z.string().nullable().optional(),
});
const Changes = z.object({ records: z.array(Change).max(10_000) });
const Removal = z.object({
  records: z.union([z.literal(TRASH_DELETE_ALL), z.array(z.object({ id: z.coerce.number() })).max(10_000)]),
});
const List = z.object({
  chat_room_id: z.coerce.number().optional(),
  participant_id: z.coerce.number().optional(),
  file_type: z.enum(DriveFileType).default('content_library'),
  filename: z.string().default(''),
  order_by: z.enum(['date', 'size']).default('date'),
});

/** Lists of files, and what their owners change about them. `confirm` takes in a file that its owner says was sent. */
export function serveFiles(service: Service, confirm: (file: StoredFile) => Promise<void>): void {
  const { http, data } = service;
  const { driveFiles } = service.tables;
  const document = (file: StoredFile) => fileDocument(service, file);

  http.get('/drive_files', (request, reply) => {
    const { session } = request;
    const { chat_room_id, participant_id, file_type, filename, order_by } = List.parse(request.query);
    if (chat_room_id !== undefined) {
      const room = findRoom(service, chat_room_id);
      const reader = room && readerOf(service, room, session);
      if (!room || !reader || !mayRead(room, reader)) throw new Refusal(403, 'You are not in this room.');
      return driveFiles
        .find({ chat_room_id: room.id })
        .filter((file) => mayHave(service, file, reader))
        .map(document);
    }
    // Asks for no account, as `owns` decides file by file from the session. Files of others are
    // left out without an error.
    if (participant_id !== undefined)
      return driveFiles
        .find({ participant_id })
        .filter((file) => owns(service, file, session))
        .map(document);
    const { id: account_id } = signedIn(data, session);
    const inTrash = file_type === 'trash';
    // A file without a size was announced but hasn't arrived, so it isn't listed. The trash shows
    // all kinds together; elsewhere `OF_KIND` narrows the list to the one that was asked for.
    const where = {
      account_id,
      size: { not: null },
      added_to_trash_at: inTrash ? { not: null } : null,
      ...(!inTrash && OF_KIND[file_type]),
    };
    // By date means by id in the library, but by the time of throwing away in the trash.
    const order = order_by === 'size' ? '-size' : inTrash ? '-added_to_trash_at' : '-id';
    return pagedTable(request, reply, driveFiles, where, { search: filename, order }).map(document);
  });

  function ownFile(session: Session, id: number): StoredFile {
    const file = driveFiles.get(id);
    if (!file || !owns(service, file, session)) throw new Refusal(404, 'You have no such file.');
    // A lock refuses by throwing, which stops the change or removal that asked for the file.
    for (const check of fileLocks.of(service)) check(file, session);
    return file;
  }

  /** Moves a file to the trash or back; without a time it stays where it is. */
  function move(file: StoredFile, at: string | null | undefined): StoredFile {
    if (at === undefined) return file;
    return driveFiles.put({
      ...file,
      added_to_trash_at: at && (file.added_to_trash_at ?? new Date().toISOString()),
    });
  }
  async function change(session: Session, changes: readonly z.infer<typeof Change>[]) {
    // all of them, or none
    for (const { id } of changes) ownFile(session, id);
    // `confirm` is awaited and may change the stored file. That is why `move` below gets the file
    // from `ownFile` again: it writes back the whole record, and an older copy would undo what was
    // stored meanwhile.
    for (const { id, uploaded } of changes) if (uploaded) await confirm(ownFile(session, id));
    const changed = service.transaction(() =>
      changes.map(({ id, added_to_trash_at }) => move(ownFile(session, id), added_to_trash_at)),
    );
    tellOfFiles(service, 'UPDATE', changed);
    return changed.map(document);
  }
  http.put<{ Params: { id: string } }>('/drive_files/:id', async ({ session, params, body }) => {
    // The id of the address comes last, so that it wins over one in the body.
    const [changed] = await change(session, [Change.parse({ ...(body as object), id: params.id })]);
    return changed;
  });
  http.put('/drive_files', ({ session, body }) => change(session, Changes.parse(body).records));

  function remove(wanted: readonly StoredFile[]) {
    removeFiles(service, wanted);
    return wanted.map(({ id }) => ({ id }));
  }
  http.delete<{ Params: { id: string } }>(
    '/drive_files/:id',
    ({ session, params }) => remove([ownFile(session, Number(params.id))])[0],
  );
  http.delete('/drive_files', ({ session, body }) => {
    const { records } = Removal.parse(body);
    // With 5, 6 and 7 asked for and 6 already gone, 5 and 7 are removed and the answer still names
    // all three. A file that exists but belongs to somebody else throws before anything is
    // removed.
    if (records !== TRASH_DELETE_ALL) {
      // what is gone already, by a request whose answer was lost for one, keeps back none of the others
      remove(records.flatMap(({ id }) => (driveFiles.get(id) ? ownFile(session, id) : [])));
      return records.map(({ id }) => ({ id }));
    }
    const { id: account_id } = signedIn(data, session);
    return remove(driveFiles.find({ account_id, added_to_trash_at: { not: null } }));
  });
}
