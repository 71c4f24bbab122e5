import type { ValueOf } from './ValueOf';

export const DriveFolder = {
  CONTENT_LIBRARY: 'content_library',
  SHARED_DURING_MEETINGS: 'shared_during_meetings',
  TRASH: 'trash',
  RECORDINGS: 'recordings',
} as const;
export type DriveFolder = ValueOf<typeof DriveFolder>;

/** Stands for the whole trash in a delete request. */
export const TRASH_DELETE_ALL = 'trash_delete_all';

export const FileIcon = {
  FILE: 'file',
  VIDEO: 'file-video',
  PICTURE: 'file-picture',
  PDF: 'file-pdf',
  AUDIO: 'file-audio',
  TEXT: 'file-text',
  EXCEL: 'file-excel',
  WORD: 'file-word',
  POWERPOINT: 'file-powerpoint',
  CODE: 'file-code',
} as const;
export type FileIcon = ValueOf<typeof FileIcon>;

/** The only types taken for a company's logo and icon and a show's picture. */
export const IMAGE_UPLOAD_TYPES: readonly string[] = ['image/gif', 'image/jpeg', 'image/png', 'image/jpg'];
