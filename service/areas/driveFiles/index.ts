/*
 * Takes in files, lists them, and removes them together with what hangs on them. A record is made
 * before its bytes: `POST` answers with an upload address, and `size` stays null until `takeIn`
 * has prepared the file. Storage reports the arrival, and the owner's page may report it too; both
 * lead to the same work. Changes go through `tell` to those who may have the file. Removal goes
 * through `remove`, whether an owner asks for it or a meeting ends.
 */
import { randomUUID } from 'node:crypto';
import mime from 'mime';
import { z } from 'zod';
import { plainLine } from '../../../src/core/validation';
import { DriveFileType, TRASH_DELETE_ALL } from '../../../src/drive/DriveFile';
import { defineArea } from '../../ground/area';
import { paged } from '../../ground/paged';
import { Refusal } from '../../ground/Refusal';
import type { Session } from '../../ground/Sessions';
import { admitAccount } from '../accounts/accountToken';
import { findAccount, signedIn } from '../accounts/rights';
import { addMessage, removeMessage } from '../chat/messages';
import { findRoom, isVisit, mayAttach, mayRead, personOf, type Reader, readerOf } from '../chat/rooms';
import { meetingEnds } from '../meetings/attendance';
import { ownVisit, visitByToken } from '../meetings/visits';
import { mayHave, owns } from './access';
import { fileDocument, isLost } from './fileDocument';
import { fileEnds } from './fileEnds';
import { mayPresent } from './mayPresent';
import { PdfPages } from './pages/PdfPages';
import { prepareFile } from './prepareFile';
import type { StoredFile } from './StoredFile';

/** The largest file that people may share, in bytes. */
const MOST_BYTES = Number(process.env.UPLOAD_LIMIT_MB ?? 40) * 1024 * 1024;
/** So much all guests of a meeting together may leave there: nobody has to answer for their files. */
const MOST_BYTES_OF_GUESTS = 50 * MOST_BYTES;

/**
 * The length is checked on the name as sent; after `plainLine` at least one character must be
 * left.
 */
const NewFiles = z.object({
  files: z
    .array(z.object({ filename: z.string().max(255).transform(plainLine).pipe(z.string().min(1)) }))
    .min(1)
    .max(50),
  content_library: z.boolean().default(false),
  chat_room_id: z.coerce.number().nullish(),
  /** Without a room: to be presented in this meeting. */
  conference_call_id: z.coerce.number().nullish(),
});
const Page = z.object({
  key: z.string(),
  page: z.coerce.number().int().positive(),
  size: z.enum(['small', 'large']).default('large'),
});
/** The longer side of a page's picture. */
const PIXELS = { small: 240, large: 2_048 } as const;
/**
 * The page can report an upload as done, but not take that back. Other fields, such as the name,
 * are dropped.
 */
const Change = z.object({
  id: z.coerce.number(),
  uploaded: z.literal(true).optional(),
  added_to_trash_at: z.string().nullable().optional(),
});
const Changes = z.object({ records: z.array(Change).max(500) });
const Removal = z.object({
  records: z.union([z.literal(TRASH_DELETE_ALL), z.array(z.object({ id: z.coerce.number() })).max(500)]),
});
const List = z.object({
  chat_room_id: z.coerce.number().optional(),
  participant_id: z.coerce.number().optional(),
  file_type: z.enum(DriveFileType).default('content_library'),
  filename: z.string().default(''),
  order_by: z.enum(['date', 'size']).default('date'),
});

/**
 * The first three lists don't look at the trash: the route sorts that out before, which is why
 * `trash` takes everything here.
 */
const isInList: Record<DriveFileType, (file: StoredFile) => boolean> = {
  recordings: ({ recording_id }) => recording_id !== null,
  content_library: ({ content_library }) => content_library,
  shared_during_meetings: ({ recording_id, content_library }) => recording_id === null && !content_library,
  trash: () => true,
};

/** The files of accounts and of chat rooms. */
export default defineArea({
  name: 'driveFiles',
  seed: (): StoredFile[] => [],
  start(service) {
    const { http, data, cable, files, limits, newId } = service;
    const document = (file: StoredFile) => fileDocument(service, file);
    const pages = new PdfPages();
    service.onClose(() => pages.close());

    // Somebody in a meeting listens by their participant token, everybody else by their account.
    // Either becomes the reader whom `tell` asks about.
    const channel = cable.channel<Reader>('DriveFilesChannel', {
      admit: (params, session) =>
        params.participant_token === undefined
          ? findAccount(data, admitAccount(service)(params, session))
          : visitByToken(service, params.participant_token),
    });
    // The record is built at the time of the call, so call this after the fields are changed, and
    // before the file is gone.
    const tell = (event: string, file: StoredFile) =>
      channel.push({ event, record: document(file) }, (reader) => mayHave(service, file, reader));

    // The files being prepared, each with its running work. Storage and the owner's page can
    // report the same file at nearly the same time; the second finds the promise here and waits
    // for it, and the file isn't prepared twice.
    const preparing = new Map<StoredFile, Promise<void>>();
    /** All bytes are here: the file is ready, whether or not its owner's page still says so. */
    async function takeIn(file: StoredFile) {
      const work =
        preparing.get(file) ?? prepareFile(service, pages, file).finally(() => preparing.delete(file));
      // `finally` runs later than this line even if the work ends at once, so the entry is removed
      // after it was set.
      preparing.set(file, work);
      await work;
      service.save();
    }
    files.arrived.add((key) => {
      const file = data.driveFiles.find(({ storage_key }) => storage_key === key);
      // An unknown key gives undefined, not null, and stops here, as do a file already taken in
      // and one of 0 bytes.
      if (file?.size === null && files.size(key)) void takeIn(file).then(() => tell('UPDATE', file));
    });

    // What was on its way when the service ended comes no more, unless its owner sends it again.
    for (const file of data.driveFiles)
      if (file.size === null) {
        // The bytes may have come before the service ended, without having been prepared. A
        // missing or empty file counts as broken off; should it come later after all, its size is
        // set and `isLost` no longer holds.
        if (files.size(file.storage_key)) void takeIn(file);
        else file.is_broken_off = true;
      }

    // nobody waits for a file whose owner has lost the connection, or closed the page
    files.brokenOff.add((key) => {
      const file = data.driveFiles.find(({ storage_key }) => storage_key === key);
      // This one test covers both an unknown key and a file that is already complete.
      if (file?.size !== null) return;
      file.is_broken_off = true;
      tell('UPDATE', file);
    });

    http.get('/drive_files/limits', () => ({ size: MOST_BYTES }));

    http.get('/drive_files', (request, reply) => {
      const { session } = request;
      const { chat_room_id, participant_id, file_type, filename, order_by } = List.parse(request.query);
      // A room's list is for everybody who may read there, whoever brought the files. It includes
      // those still on their way.
      if (chat_room_id !== undefined) {
        const room = findRoom(service, chat_room_id);
        const reader = room && readerOf(service, room, session);
        if (!room || !reader || !mayRead(room, reader)) throw new Refusal(403, 'You are not in this room.');
        return data.driveFiles
          .filter((file) => file.chat_room_id === room.id && mayHave(service, file, reader))
          .map(document);
      }
      const own = data.driveFiles.filter((file) => owns(service, file, session));
      // Returns before `signedIn`, so this list asks for no account beyond what `owns` demands.
      if (participant_id !== undefined)
        return own.filter(({ participant }) => participant?.id === participant_id).map(document);
      signedIn(data, session);
      // Files on their way are left out, so each `size` is a number when sorting. Trashed files
      // appear under `trash` and nowhere else. The order by date is in fact by falling `id`.
      const found = own
        .filter((file) => file.size !== null && (file.added_to_trash_at !== null) === (file_type === 'trash'))
        .filter(isInList[file_type])
        .filter((file) => file.filename.toLowerCase().includes(filename.toLowerCase()))
        .sort((a, b) => (order_by === 'size' ? b.size! - a.size! : b.id - a.id));
      return paged(request, reply, found.map(document));
    });

    /** Refuses the files of guests that may be too much. Those on their way may become as large as any. */
    function checkSpaceOfGuests(meetingId: number, added: number) {
      // A lost file counts with the bytes that did arrive, one on its way with the full limit. At
      // 40 MB a file the guests have 2000 MB: with 48 files on their way, 1920 MB are taken, so
      // two more just fit and three are refused.
      const held = data.driveFiles
        .filter((file) => file.account_id === null && file.conference_call_id === meetingId)
        .map((file) => (isLost(file) ? (files.size(file.storage_key) ?? 0) : (file.size ?? MOST_BYTES)))
        .reduce((sum, size) => sum + size, 0);
      if (held + added * MOST_BYTES > MOST_BYTES_OF_GUESTS)
        throw new Refusal(409, 'Guests have shared too many files in this meeting.');
    }

    /** Who brings files, and whether they may bring them there. */
    function bringer(
      session: Session,
      { chat_room_id, conference_call_id }: z.infer<typeof NewFiles>,
    ): Reader {
      // A room takes precedence over a meeting. Whoever may not bring files there falls through to
      // the refusal at the end, and doesn't end up in their library instead. With neither, the
      // files are for the library, which needs an account.
      if (chat_room_id) {
        const room = findRoom(service, chat_room_id);
        const reader = room && readerOf(service, room, session);
        if (reader && mayAttach(room, reader)) return reader;
      } else if (conference_call_id) {
        const visit = ownVisit(service, session, conference_call_id);
        if (mayPresent(visit)) return visit;
      } else return signedIn(data, session);
      throw new Refusal(403, 'You may not share files here.');
    }

    /** Puts files into a chat, as one message, into the account's library, or beside a meeting to be presented. */
    http.post('/drive_files', ({ session, body }) => {
      const asked = NewFiles.parse(body);
      // Rights, rate and space are checked before a record is made, so a refused request leaves
      // nothing behind.
      const reader = bringer(session, asked);
      const room = asked.chat_room_id ? findRoom(service, asked.chat_room_id) : undefined;
      limits.count(`files shared by ${personOf(reader)}`, 30, 60);
      const visit = isVisit(reader) ? reader : undefined;
      // A guest is a visitor whose participant has no account. Those with one aren't held to this
      // limit.
      if (visit?.participant.account_id === null) checkSpaceOfGuests(visit.meeting.id, asked.files.length);
      // The type comes from the name alone, and is empty if the ending is unknown. `prepareFile`
      // later decides by it whether the file can be presented.
      const added = asked.files.map(
        ({ filename }): StoredFile => ({
          id: newId(),
          storage_key: files.newKey(filename),
          key: randomUUID(),
          filename,
          mimetype: mime.getType(filename) ?? '',
          size: null,
          presentation_status: 'processing',
          page_count: null,
          preview_size: null,
          created_at: new Date().toISOString(),
          added_to_trash_at: null,
          person_id: personOf(reader),
          account_id: isVisit(reader) ? reader.participant.account_id : reader.id,
          participant: visit ? { id: visit.participant.id, name: visit.participant.name } : null,
          content_library: asked.content_library,
          recording_id: null,
          conference_call_id: visit?.meeting.id ?? null,
          chat_room_id: room?.id ?? null,
          chat_message_id: null,
        }),
      );
      data.driveFiles.push(...added);
      if (room) {
        // One message stands for all files of the request. Its id is known only now, so the files
        // get it afterwards; `remove` needs it to see when the last of them is gone.
        const words = { uuid: randomUUID(), content: '', message_type: 'drive_files_shared' } as const;
        const { id } = addMessage(service, room, reader, words);
        for (const file of added) file.chat_message_id = id;
      }
      return added.map((file) => ({
        ...document(file),
        upload_url: files.uploadAddress(file.storage_key, MOST_BYTES),
      }));
    });

    // A file of somebody else gets the same 404 as one that doesn't exist, so the answer doesn't
    // give away which ids are taken.
    function ownFile(session: Session, id: number): StoredFile {
      const file = data.driveFiles.find((one) => one.id === id);
      if (!file || !owns(service, file, session)) throw new Refusal(404, 'You have no such file.');
      return file;
    }

    async function change(session: Session, { id, uploaded, added_to_trash_at }: z.infer<typeof Change>) {
      const file = ownFile(session, id);
      // If the file is being prepared already, this waits for that work, so that the answer holds
      // its pages and size. If it is complete, `uploaded` changes nothing.
      if (uploaded && preparing.has(file)) await takeIn(file);
      else if (uploaded && file.size === null) {
        const size = files.size(file.storage_key);
        if (size === undefined) throw new Refusal(409, 'The file has not arrived.');
        // Storage passes over an empty file without a word, so it is marked here, and the others
        // learn of it before the refusal.
        if (size === 0) {
          file.is_broken_off = true;
          tell('UPDATE', file);
          throw new Refusal(409, 'The file is empty.');
        }
        await takeIn(file);
      }
      // The client's time isn't used: a date puts the file into the trash as of now, null takes it
      // out, and a missing field leaves it where it is.
      if (added_to_trash_at !== undefined)
        file.added_to_trash_at = added_to_trash_at && new Date().toISOString();
      tell('UPDATE', file);
      return document(file);
    }
    // The id of the path stands last, so it wins over one in the body.
    http.put<{ Params: { id: string } }>('/drive_files/:id', ({ session, params, body }) =>
      change(session, Change.parse({ ...(body as object), id: params.id })),
    );
    http.put('/drive_files', ({ session, body }) =>
      Promise.all(Changes.parse(body).records.map((one) => change(session, one))),
    );

    function remove(file: StoredFile) {
      // The other areas and the listeners come first, while the file is still among the data.
      for (const end of fileEnds.of(service)) end(file);
      tell('DELETE', file);
      data.driveFiles = data.driveFiles.filter((one) => one !== file);
      // Nobody waits for storage: if this fails, it is logged, and the record is gone all the
      // same.
      files.delete(file.storage_key).catch(console.error);
      const { chat_message_id, chat_room_id } = file;
      const room = chat_room_id === null ? undefined : findRoom(service, chat_room_id);
      // Looked up after the file has left the list. A message for three files stays through the
      // first two removals and goes with the third.
      const isLast = !data.driveFiles.some((one) => one.chat_message_id === chat_message_id);
      if (room && chat_message_id !== null && isLast) removeMessage(service, room, chat_message_id);
      return { id: file.id };
    }
    http.delete<{ Params: { id: string } }>('/drive_files/:id', ({ session, params }) =>
      remove(ownFile(session, Number(params.id))),
    );
    http.delete('/drive_files', ({ session, body }) => {
      const { records } = Removal.parse(body);
      // All ids are looked up before the first removal, so one that isn't the asker's refuses the
      // whole request and nothing is lost.
      const wanted =
        records === TRASH_DELETE_ALL
          ? data.driveFiles.filter((file) => file.added_to_trash_at && owns(service, file, session))
          : records.map(({ id }) => ownFile(session, id));
      return wanted.map(remove);
    });

    // What was shared between two people ends with their room, and what guests have presented with the meeting.
    meetingEnds.of(service).add(({ id }) => {
      // Files of a room go when the room can't be found any more. Of those without a room, the
      // ones that guests brought to this meeting go; files of account holders stay.
      const lost = data.driveFiles.filter(({ chat_room_id, account_id, conference_call_id }) =>
        chat_room_id === null
          ? account_id === null && conference_call_id === id
          : !findRoom(service, chat_room_id),
      );
      for (const file of lost) remove(file);
    });

    // The key names one file and can't be guessed: pictures are asked for without the session.
    http.get('/drive_files/image_preview', { config: { embedded: true } }, async ({ query }, reply) => {
      const { key, page, size } = Page.parse(query);
      // Without `preview_size` there is nothing to show, be it unprepared, unsupported or failed.
      // With it, `page_count` is set as well.
      const file = data.driveFiles.find((one) => one.key === key && one.preview_size);
      if (!file || page > file.page_count!) throw new Refusal(404, 'There is no such page.');
      // Pictures have no `page_sizes`: the file itself is their one page.
      if (!file.page_sizes) return reply.redirect(files.address(file.storage_key));
      // Pages count from 1 in the address and from 0 when drawn: page 3 is index 2.
      const picture = await pages.draw(files.path(file.storage_key), page - 1, PIXELS[size]);
      return reply
        .type(picture[0] === 0x89 ? 'image/png' : 'image/jpeg')
        .header('cache-control', 'private, max-age=86400, immutable')
        .send(Buffer.from(picture));
    });
  },
});
