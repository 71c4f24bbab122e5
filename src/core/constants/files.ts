import type { ValueOf } from './ValueOf';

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

/** The only types taken for a company's logo and icon. */
export const IMAGE_UPLOAD_TYPES: readonly string[] = ['image/gif', 'image/jpeg', 'image/png', 'image/jpg'];
