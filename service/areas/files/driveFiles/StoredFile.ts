import type { PresentationStatus } from '../../../../src/drive/DriveFile';

import type { PictureSize } from '../../../ground/workshop/readPicture';

declare module '../../../ground/area' {
  interface Tables {
    driveFiles: StoredFile;
  }
}

/** A file as it is kept. */
export interface StoredFile {
  id: number;
  /** Where its bytes lie. */
  storage_key: string;
  /** The key to the pictures of its pages, and to the file by its link: everybody who has it may see them. */
  key: string;
  filename: string;
  mimetype: string;
  /** In bytes; null until they have arrived. */
  size: number | null;
  /** Whether the bytes stopped coming halfway. */
  is_broken_off?: boolean;
  presentation_status: PresentationStatus;
  page_count: number | null;
  preview_size: PictureSize | null;
  /** The size of every page, where it is a document. */
  page_sizes?: readonly PictureSize[];
  /** Where the PDF lies that was made of an office document. */
  pages_key?: string;
  created_at: string;
  added_to_trash_at: string | null;

  /** Whose it is. */
  person_id: number;
  account_id: number | null;
  participant: { id: number; name: string } | null;
  /** The same participant, to be looked up by. */
  participant_id: number | null;
  content_library: boolean;
  recording_id: number | null;
  conference_call_id: number | null;
  chat_room_id: number | null;
  chat_message_id: number | null;
}
