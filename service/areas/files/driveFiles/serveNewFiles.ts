import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { plainLine } from '../../../../src/core/validation';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { ownVisit } from '../../calls/meetings/visits';
import { signedIn } from '../../people/accounts/rights';
import { addMessage } from '../../talk/chat/messages';
import { findRoom, isVisit, mayAttach, personOf, type Reader, readerOf } from '../../talk/chat/rooms';
import { checkRoom } from '../storage/room';
import { checkSpaceOfGuests, MOST_BYTES, ownerOf } from './checkShare';
import { fileDocument, isLost, uploadTime } from './fileDocument';
import { newFile } from './keptFiles';
import { mayPresent } from './mayPresent';
import type { StoredFile } from './StoredFile';

/** Macs write "ü" as two signs, and nobody would find the file by the letter that they type. */
const fileName = (name: string) => plainLine(name.normalize());
const NewFiles = z.object({
  files: z
    .array(
      z.object({
        filename: z.string().max(255).transform(fileName).pipe(z.string().min(1)),
        /** The announced size in bytes: a file of another size is refused. */
        size: z.number().int().min(0).max(MOST_BYTES, 'The file is too large.').optional(),
      }),
    )
    .min(1)
    .max(500),
  content_library: z.boolean().default(false),
  chat_room_id: z.coerce.number().nullish(),
  /** The id of the message that carries them there: the same each time that its sender tries. */
  uuid: z.uuid().optional(),
  /** The meeting in which a file without a room is to be presented. */
  conference_call_id: z.coerce.number().nullish(),
});

/** Files that people bring: to their library, into a chat, or to present them in a meeting. */
export function serveNewFiles(service: Service): void {
  const { http, data, tables, files, limits } = service;
  const { driveFiles } = tables;
  const document = (file: StoredFile) => fileDocument(service, file);

  http.get('/drive_files/limits', () => ({ size: MOST_BYTES }));

  /** Refuses the files of guests that may be too much, with all that were announced. */
  function checkGuests(meetingId: number, added: number) {
    const coming = driveFiles
      .find({ account_id: null, conference_call_id: meetingId, size: null })
      .filter((file) => !isLost(file));
    checkSpaceOfGuests(service, meetingId, (coming.length + added) * MOST_BYTES);
  }

  /** Who brings files, and whether they may bring them there. */
  function bringer(session: Session, { chat_room_id, conference_call_id }: z.infer<typeof NewFiles>): Reader {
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
    if (visit?.participant.account_id === null) checkGuests(visit.meeting.id, asked.files.length);
    const about = {
      person_id: personOf(reader),
      account_id: isVisit(reader) ? reader.participant.account_id : reader.id,
      participant: visit ? { id: visit.participant.id, name: visit.participant.name } : null,
      participant_id: visit?.participant.id ?? null,
      content_library: isForLibrary,
      conference_call_id: visit?.meeting.id ?? null,
      chat_room_id: room?.id ?? null,
    };
    const withAddress = (file: StoredFile, place: number) => ({
      ...document(file),
      upload_url: files.uploadAddress(file.storage_key, {
        owner: ownerOf(file),
        size: asked.files[place]?.size,
        most: MOST_BYTES,
        seconds: uploadTime(file),
      }),
    });
    const announce = (chat_message_id: number | null) =>
      asked.files.map(({ filename }, place) =>
        withAddress(driveFiles.put(newFile(service, { filename, ...about, chat_message_id })), place),
      );
    if (!room) return service.transaction(() => announce(null));
    const { uuid = randomUUID() } = asked;
    const sent = tables.messages.last({ uuid, person_id: about.person_id, chat_room_id: room.id });
    const held = sent ? driveFiles.find({ chat_message_id: sent.id }, { order: 'id' }) : [];
    // The sender hasn't heard that it arrived, and sent it again.
    if (held.length === asked.files.length) return held.map(withAddress);
    const words = { uuid, content: '', message_type: 'drive_files_shared' } as const;
    let announced: ReturnType<typeof announce> = [];
    addMessage(service, room, reader, words, ({ id }) => {
      announced = announce(id);
    });
    return announced;
  });
}
