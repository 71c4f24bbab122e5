import type { FileIcon } from '@/core/constants';

/** "processing" until it can be presented, or it is clear that it can't. */
export type PresentationStatus = 'processing' | 'ready' | 'failed' | 'unsupported';

/** A file as the service keeps it: a recording, an upload, or something that was shared in a chat. */
export interface DriveFileRecord {
  readonly id: number;
  readonly filename: string;
  readonly mimetype?: string | null;
  /** In bytes, once the service has the file. */
  readonly size?: number | null;
  readonly download_link?: string;
  /** Where the file's bytes go; only its owner is told. */
  readonly upload_url?: string;
  /** The bytes have arrived. */
  readonly uploaded?: boolean;
  readonly presentation_status?: PresentationStatus;
  readonly content_library?: boolean;
  readonly recording_id?: number | null;
  readonly conference_call_id?: number | null;
  readonly chat_room_id?: number | null;
  readonly chat_message_id?: number | null;
  /** Who shared it in a meeting. */
  readonly participant?: { readonly id?: number; readonly name: string } | null;
  readonly created_at?: string;
  readonly added_to_trash_at?: string | null;
  /** Opens the pictures of its pages. */
  readonly key?: string | null;
  readonly page_count?: number | null;
  readonly preview_size?: { readonly width: number; readonly height: number } | null;

  /** How much of it this page has sent, in whole percent. */
  readonly uploadPercentage?: number;
  readonly uploadFailed?: boolean;
  /** Why: the id of a text, or the service's own words. */
  readonly uploadFault?: string;
}

/** A file as screens read it, with what follows from its name and type. */
export interface DriveFile extends DriveFileRecord {
  readonly isAudioFile: boolean;
  readonly isVideoFile: boolean;
  readonly isAVFile: boolean;
  readonly isPresentable: boolean;
  readonly icon: FileIcon;
}

/** The lists of the drive. */
export const DriveFileType = {
  RECORDINGS: 'recordings',
  CONTENT_LIBRARY: 'content_library',
  SHARED_DURING_MEETINGS: 'shared_during_meetings',
  TRASH: 'trash',
} as const;
export type DriveFileType = (typeof DriveFileType)[keyof typeof DriveFileType];

/** The id that means every file in the trash, where a delete takes a list of files. */
export const TRASH_DELETE_ALL = 'trash_delete_all';

/** How long files lie in the trash before they are deleted for good. */
export const TRASH_DAYS = 14;
