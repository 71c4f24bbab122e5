/*
 * Declares the table of stored files and, when the service starts, connects uploads, routes, live
 * news and cleaning up. Changes reach readers through `fileNews`: whoever alters files calls its
 * listeners, and the one added here pushes to the channel's subscribers. Files also end with the
 * meetings and accounts they hang on, by way of `meetingEnds` and `accountEnds`.
 */
import { defineArea } from '../../../ground/area';
import { meetingEnds } from '../../calls/meetings/attendance';
import { visitByToken } from '../../calls/meetings/visits';
import { accountEnds } from '../../people/accounts/accountEnds';
import { admitAccount } from '../../people/accounts/accountToken';
import { findAccount } from '../../people/accounts/rights';
import { findRoom, type Reader } from '../../talk/chat/rooms';
import { mayHave } from './access';
import { FilePages } from './FilePages';
import { fileDocument } from './fileDocument';
import { fileNews } from './fileEnds';
import { followUploads } from './followUploads';
import { removeFiles } from './keptFiles';
import type { StoredFile } from './StoredFile';
import { serveByKey } from './serveByKey';
import { serveFiles } from './serveFiles';
import { serveNewFiles } from './serveNewFiles';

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
      // Lifts the id out of the nested `participant`, so that files taken over can be found by the
      // `participant_id` index. Without a participant it becomes null.
      takeOver: ({ driveFiles }) =>
        (driveFiles as StoredFile[] | undefined)?.map((file) => ({
          ...file,
          participant_id: file.participant?.id ?? null,
        })),
    },
  },
  start(service) {
    const { data, cable } = service;
    const { driveFiles } = service.tables;
    const document = (file: StoredFile) => fileDocument(service, file);
    const pages = new FilePages(service);

    // A reader is either a guest with a token or an account. Only a token that is absent leads to
    // the account; an empty one is still treated as a token.
    const channel = cable.channel<Reader>('DriveFilesChannel', {
      admit: (params, session) =>
        params.participant_token === undefined
          ? findAccount(data, admitAccount(service)(params, session))
          : visitByToken(service, params.participant_token),
    });
    fileNews.of(service).add((event, told) => {
      for (const { who, push } of channel.subscribers) {
        // Readers are told only of what they may have. Of three changed files somebody may get two
        // as a list, one as a bare record, or no push at all.
        const seen = told.filter((file) => mayHave(service, file, who)).map(document);
        if (seen.length > 0) push({ event, record: seen.length === 1 ? seen[0] : seen });
      }
    });

    // `serveFiles` needs the function that comes back from here, to hold an owner's claim against
    // what has really arrived.
    const confirm = followUploads(service, pages);
    serveNewFiles(service);
    serveFiles(service, confirm);
    serveByKey(service, pages);

    // What was shared between two people ends with their room, and what guests have presented with the meeting.
    meetingEnds.of(service).add(({ id: conference_call_id }) => {
      // A file in a room goes only if that room can't be found any more. A file without a room
      // goes only if no account owns it, so what an account presented stays.
      const lost = driveFiles
        .find({ conference_call_id })
        .filter(({ chat_room_id, account_id }) =>
          chat_room_id === null ? account_id === null : !findRoom(service, chat_room_id),
        );
      removeFiles(service, lost);
    });
    // An account's own library goes with it; what it has shared belongs to others too.
    accountEnds.of(service).add(({ id: account_id }) => {
      removeFiles(service, driveFiles.find({ account_id, content_library: true }));
    });
  },
});
