/*
 * Makes file records, tells listeners about them and deletes them together with their bytes and
 * emptied chat messages. `newFile` only builds a record, which its caller has to put into the
 * table; `keepRecording` does both and spreads the news. Deletions go through `removeFiles`, which
 * keeps table, storage and chat in step.
 */
import { randomUUID } from 'node:crypto';
import mime from 'mime';
import type { Service } from '../../../ground/service';
import type { Where } from '../../../ground/Table';
import type { Account } from '../../people/accounts/Account';
import { removeMessage } from '../../talk/chat/messages';
import { findRoom } from '../../talk/chat/rooms';
import { fileEnds, fileNews } from './fileEnds';
import type { StoredFile } from './StoredFile';

type Kind = 'recordings' | 'content_library' | 'shared_during_meetings';

/** The files of each kind. */
export const OF_KIND: Record<Kind, Where<StoredFile>> = {
  recordings: { recording_id: { not: null } },
  content_library: { content_library: true },
  shared_during_meetings: { recording_id: null, content_library: false },
};

export function tellOfFiles(
  service: Service,
  event: 'UPDATE' | 'DELETE',
  files: readonly StoredFile[],
): void {
  // Listeners run one after the other within this call, so an error in one reaches the caller and
  // the rest aren't told.
  for (const hear of fileNews.of(service)) hear(event, files);
}

/** A file of which nothing is known yet but its name. */
export const newFile = (
  { files, newId }: Pick<Service, 'files' | 'newId'>,
  file: Pick<StoredFile, 'filename' | 'person_id' | 'account_id'> & Partial<StoredFile>,
): StoredFile => ({
  id: newId(),
  storage_key: file.storage_key ?? files.newKey(file.filename),
  key: randomUUID(),
  mimetype: mime.getType(file.filename) ?? '',
  size: null,
  presentation_status: 'processing',
  page_count: null,
  preview_size: null,
  created_at: new Date().toISOString(),
  added_to_trash_at: null,
  participant: null,
  participant_id: null,
  content_library: false,
  recording_id: null,
  conference_call_id: null,
  chat_room_id: null,
  chat_message_id: null,
  ...file,
});

interface FinishedRecording
  extends Pick<StoredFile, 'filename' | 'storage_key' | 'recording_id' | 'conference_call_id'> {
  /** Whose drive it goes into. */
  account: Account;
}

/** Puts a finished recording into its owner's drive. Its bytes lie where `storage_key` says. */
export function keepRecording(service: Service, { account, ...recording }: FinishedRecording): StoredFile {
  // A null `size` would mean that the bytes are still to come, so missing bytes count as 0. The
  // status `unsupported` keeps `followUploads` from making pages for the recording at the next
  // start, as it looks for `processing`.
  const file = service.tables.driveFiles.put(
    newFile(service, {
      ...recording,
      person_id: account.person.id,
      account_id: account.id,
      size: service.files.size(recording.storage_key) ?? 0,
      presentation_status: 'unsupported',
    }),
  );
  tellOfFiles(service, 'UPDATE', [file]);
  return file;
}

/** Deletes files for good, with their bytes, and the messages from which nothing hangs any more. */
export function removeFiles(service: Service, gone: readonly StoredFile[]): void {
  const { files, tables } = service;
  if (gone.length === 0) return;
  // The news goes out while the records still stand in the table.
  tellOfFiles(service, 'DELETE', gone);
  service.transaction(() => {
    for (const file of gone) {
      for (const end of fileEnds.of(service)) end(file);
      // The record must go before the count below, or the file would count itself and its message
      // would stay for good. With two files on one message the count is 1 after the first and 0
      // after the second.
      tables.driveFiles.remove({ id: file.id });
      // Nobody waits for the bytes to be deleted. If that fails it is logged, and the record stays
      // removed.
      files.delete(file.storage_key).catch(console.error);
      if (file.pages_key) files.delete(file.pages_key).catch(console.error);
      const { chat_message_id, chat_room_id } = file;
      const room = chat_room_id === null ? undefined : findRoom(service, chat_room_id);
      if (room && chat_message_id !== null && tables.driveFiles.count({ chat_message_id }) === 0)
        removeMessage(service, room, chat_message_id);
    }
  });
}
export const removeFile = (service: Service, file: StoredFile): void => removeFiles(service, [file]);
