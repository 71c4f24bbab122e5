import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { plainLine } from '../../../../src/core/validation';
import { DriveFileType, TRASH_DELETE_ALL } from '../../../../src/drive/DriveFile';
import { defineArea } from '../../../ground/area';
import { pagedTable } from '../../../ground/paged';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import { meetingEnds } from '../../calls/meetings/attendance';
import { ownVisit, visitByToken } from '../../calls/meetings/visits';
import { accountEnds } from '../../people/accounts/accountEnds';
import { admitAccount } from '../../people/accounts/accountToken';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { addMessage } from '../../talk/chat/messages';
import {
  findRoom,
  isVisit,
  mayAttach,
  mayRead,
  personOf,
  type Reader,
  readerOf,
} from '../../talk/chat/rooms';
import { checkRoom } from '../storage/room';
import { mayHave, owns } from './access';
import { fileDocument, isLost, uploadTime } from './fileDocument';
import { fileNews } from './fileEnds';
import { newFile, OF_KIND, removeFiles, tellOfFiles } from './keptFiles';
import { mayPresent } from './mayPresent';
import { OfficePages } from './pages/OfficePages';
import { PdfPages } from './pages/PdfPages';
import { prepareFile, prepareOffice } from './prepareFile';
import type { StoredFile } from './StoredFile';

/** The largest file that people may share, in bytes. */
const MOST_BYTES = Number(process.env.UPLOAD_LIMIT_MB ?? 40) * 1024 * 1024;
/** So much all guests of a meeting together may leave there: nobody has to answer for their files. */
const MOST_BYTES_OF_GUESTS = 50 * MOST_BYTES;

/** Macs write "ü" as two signs, and nobody would find the file by the letter that they type. */
const fileName = (name: string) => plainLine(name.normalize());
const NewFiles = z.object({
  files: z
    .array(z.object({ filename: z.string().max(255).transform(fileName).pipe(z.string().min(1)) }))
    .min(1)
    .max(500),
  content_library: z.boolean().default(false),
  chat_room_id: z.coerce.number().nullish(),
  /** Of the message that carries them there: the same each time that its sender tries. */
  uuid: z.uuid().optional(),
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

/** The files of accounts and of chat rooms. */
export default defineArea({
  tables: {
    driveFiles: {
      by: [
        'storage_key',
        'key',
        'account_id',
        'participant_id',
        'recording_id',
        'conference_call_id',
        'chat_room_id',
        'chat_message_id',
      ],
      search: ['filename'],
      seed: (_, __, old) =>
        ((old.driveFiles ?? []) as StoredFile[]).map((file) => ({
          ...file,
          participant_id: file.participant?.id ?? null,
        })),
    },
  },
  start(service) {
    const { http, data, tables, cable, files, limits } = service;
    const { driveFiles } = tables;
    const document = (file: StoredFile) => fileDocument(service, file);
    const pages = new PdfPages();
    const office = new OfficePages();
    service.onClose(() => {
      pages.close();
      office.close();
    });

    const channel = cable.channel<Reader>('DriveFilesChannel', {
      admit: (params, session) =>
        params.participant_token === undefined
          ? findAccount(data, admitAccount(service)(params, session))
          : visitByToken(service, params.participant_token),
    });
    fileNews.of(service).add((event, told) => {
      for (const { who, push } of channel.subscribers) {
        const seen = told.filter((file) => mayHave(service, file, who)).map(document);
        if (seen.length > 0) push({ event, record: seen.length === 1 ? seen[0] : seen });
      }
    });

    /** Nobody waits for it: whoever has the file is told when its pages are there. */
    async function makePages(file: StoredFile): Promise<void> {
      const prepared = await prepareOffice(service, pages, office, file);
      const ready = driveFiles.change(file.id, prepared);
      if (ready) tellOfFiles(service, 'UPDATE', [ready]);
      else if (prepared.pages_key) await files.delete(prepared.pages_key);
    }

    const preparing = new Map<number, Promise<StoredFile | undefined>>();
    /** All bytes are here: the file is ready, whether or not its owner's page still says so. */
    function takeIn(file: StoredFile): Promise<StoredFile | undefined> {
      const { id } = file;
      const work =
        preparing.get(id) ??
        prepareFile(service, pages, office, file)
          // it may have been deleted meanwhile
          .then((prepared) => driveFiles.change(id, prepared))
          .then((known) => {
            if (known?.presentation_status === 'processing') void makePages(known);
            return known;
          })
          .finally(() => preparing.delete(id));
      preparing.set(id, work);
      return work;
    }
    async function takeInAndTell(file: StoredFile) {
      const ready = await takeIn(file);
      if (ready) tellOfFiles(service, 'UPDATE', [ready]);
    }
    const breakOff = ({ id }: StoredFile) => driveFiles.change(id, { is_broken_off: true });

    // Many can be announced while there is room for one: each is looked at when it comes.
    files.checks.add((storage_key, bytes) => {
      const file = driveFiles.last({ storage_key });
      const account = file?.content_library && findAccount(data, file.account_id);
      if (!account) return;
      const others = [...preparing.keys()].flatMap((id) => driveFiles.get(id) ?? []);
      const coming = others.filter(({ account_id }) => account_id === account.id);
      checkRoom(
        service,
        account,
        coming.reduce((sum, one) => sum + (files.size(one.storage_key) ?? 0), bytes),
      );
    });

    files.arrived.add((storage_key) => {
      const file = driveFiles.last({ storage_key });
      if (file?.size === null && files.size(storage_key)) void takeInAndTell(file);
    });

    // What was on its way when the service ended comes no more, unless its owner sends it again.
    for (const file of driveFiles.find({ size: null, is_broken_off: { not: true } })) {
      if (files.size(file.storage_key)) void takeIn(file);
      else breakOff(file);
    }
    for (const file of driveFiles.find({ presentation_status: 'processing', size: { not: null } }))
      void makePages(file);

    // nobody waits for a file whose owner has lost the connection, or closed the page
    files.brokenOff.add((storage_key) => {
      const file = driveFiles.last({ storage_key });
      const lost = file?.size === null && breakOff(file);
      if (lost) tellOfFiles(service, 'UPDATE', [lost]);
    });

    http.get('/drive_files/limits', () => ({ size: MOST_BYTES }));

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
      if (participant_id !== undefined)
        return driveFiles
          .find({ participant_id })
          .filter((file) => owns(service, file, session))
          .map(document);
      const { id: account_id } = signedIn(data, session);
      const inTrash = file_type === 'trash';
      const where = {
        account_id,
        size: { not: null },
        added_to_trash_at: inTrash ? { not: null } : null,
        ...(!inTrash && OF_KIND[file_type]),
      };
      const order = order_by === 'size' ? '-size' : inTrash ? '-added_to_trash_at' : '-id';
      return pagedTable(request, reply, driveFiles, where, { search: filename, order }).map(document);
    });

    /** Refuses the files of guests that may be too much. Those on their way may become as large as any. */
    function checkSpaceOfGuests(meetingId: number, added: number) {
      const held = driveFiles
        .find({ account_id: null, conference_call_id: meetingId })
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
      const reader = bringer(session, asked);
      const room = asked.chat_room_id ? findRoom(service, asked.chat_room_id) : undefined;
      limits.count(`files shared by ${personOf(reader)}`, 30, 60);
      const visit = isVisit(reader) ? reader : undefined;
      const isForLibrary = asked.content_library && !room && !visit;
      if (isForLibrary) checkRoom(service, signedIn(data, session));
      if (visit?.participant.account_id === null) checkSpaceOfGuests(visit.meeting.id, asked.files.length);
      const about = {
        person_id: personOf(reader),
        account_id: isVisit(reader) ? reader.participant.account_id : reader.id,
        participant: visit ? { id: visit.participant.id, name: visit.participant.name } : null,
        participant_id: visit?.participant.id ?? null,
        content_library: isForLibrary,
        conference_call_id: visit?.meeting.id ?? null,
        chat_room_id: room?.id ?? null,
      };
      const withAddress = (file: StoredFile) => ({
        ...document(file),
        upload_url: files.uploadAddress(file.storage_key, MOST_BYTES, uploadTime(file)),
      });
      const announce = (chat_message_id: number | null) =>
        asked.files.map(({ filename }) =>
          withAddress(driveFiles.put(newFile(service, { filename, ...about, chat_message_id }))),
        );
      if (!room) return service.transaction(() => announce(null));
      const { uuid = randomUUID() } = asked;
      const sent = tables.messages.last({ uuid, person_id: about.person_id, chat_room_id: room.id });
      const held = sent ? driveFiles.find({ chat_message_id: sent.id }, { order: 'id' }) : [];
      // They haven't heard that it arrived, and sent it again.
      if (held.length === asked.files.length) return held.map(withAddress);
      const words = { uuid, content: '', message_type: 'drive_files_shared' } as const;
      let announced: ReturnType<typeof announce> = [];
      addMessage(service, room, reader, words, ({ id }) => {
        announced = announce(id);
      });
      return announced;
    });

    function ownFile(session: Session, id: number): StoredFile {
      const file = driveFiles.get(id);
      if (!file || !owns(service, file, session)) throw new Refusal(404, 'You have no such file.');
      return file;
    }

    /** Its owner says that all of it was sent. */
    async function confirm(file: StoredFile): Promise<void> {
      if (preparing.has(file.id)) await takeIn(file);
      if (file.size !== null || preparing.has(file.id)) return;
      const size = files.size(file.storage_key);
      if (size === undefined) throw new Refusal(409, 'The file has not arrived.');
      if (size === 0) {
        const lost = breakOff(file);
        if (lost) tellOfFiles(service, 'UPDATE', [lost]);
        throw new Refusal(409, 'The file is empty.');
      }
      await takeIn(file);
    }

    /** Thrown away, or taken back, or neither. */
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
      for (const { id, uploaded } of changes) if (uploaded) await confirm(ownFile(session, id));
      const changed = service.transaction(() =>
        changes.map(({ id, added_to_trash_at }) => move(ownFile(session, id), added_to_trash_at)),
      );
      tellOfFiles(service, 'UPDATE', changed);
      return changed.map(document);
    }
    http.put<{ Params: { id: string } }>('/drive_files/:id', async ({ session, params, body }) => {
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
      if (records !== TRASH_DELETE_ALL) {
        // what is gone already, by a request whose answer was lost for one, keeps back none of the others
        remove(records.flatMap(({ id }) => (driveFiles.get(id) ? ownFile(session, id) : [])));
        return records.map(({ id }) => ({ id }));
      }
      const { id: account_id } = signedIn(data, session);
      return remove(driveFiles.find({ account_id, added_to_trash_at: { not: null } }));
    });

    // What was shared between two people ends with their room, and what guests have presented with the meeting.
    meetingEnds.of(service).add(({ id: conference_call_id }) => {
      const lost = driveFiles
        .find({ conference_call_id })
        .filter(({ chat_room_id, account_id }) =>
          chat_room_id === null ? account_id === null : !findRoom(service, chat_room_id),
        );
      remove(lost);
    });
    // Whoever leaves takes their own library along; what they have shared belongs to others too.
    accountEnds.of(service).add(({ id: account_id }) => {
      remove(driveFiles.find({ account_id, content_library: true }));
    });

    // The key names one file and can't be guessed: pictures are asked for without the session.
    http.get('/drive_files/image_preview', { config: { embedded: true } }, async ({ query }, reply) => {
      const { key, page, size } = Page.parse(query);
      const file = driveFiles.last({ key });
      if (!file?.preview_size || page > file.page_count!) throw new Refusal(404, 'There is no such page.');
      if (!file.page_sizes) return reply.redirect(files.address(file.storage_key));
      const picture = await pages.draw(
        files.path(file.pages_key ?? file.storage_key),
        page - 1,
        PIXELS[size],
      );
      return reply
        .type(picture[0] === 0x89 ? 'image/png' : 'image/jpeg')
        .header('cache-control', 'private, max-age=86400, immutable')
        .send(Buffer.from(picture));
    });

    // The link that owners hand on. It opens this one file, as long as it isn't thrown away.
    http.get<{ Params: { key: string } }>(
      '/drive_files/shared/:key',
      { config: { page: true } },
      ({ params: { key } }, reply) => {
        const file = driveFiles.last({ key });
        if (!file || file.size === null || (file.added_to_trash_at && file.chat_room_id === null))
          throw new Refusal(404, 'This file is no longer shared.');
        return reply.redirect(files.address(file.storage_key, file.filename));
      },
    );
  },
});
