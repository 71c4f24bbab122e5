import type { DriveFileRecord } from '../../../../src/drive/DriveFile';
import type { Service } from '../../../ground/service';
import type { StoredFile } from './StoredFile';

/** How many seconds the address for an upload is good. Files for a library wait in a long line. */
export const uploadTime = ({ content_library }: Pick<StoredFile, 'content_library'>) =>
  content_library ? 24 * 3600 : 3600;

/** Whether a file was announced, but its bytes never came, and won't any more. */
export const isLost = (file: StoredFile) =>
  file.size === null &&
  (file.is_broken_off || Date.parse(file.created_at) + uploadTime(file) * 1000 < Date.now());

/** What those may know who may have the file. */
export function fileDocument({ files }: Pick<Service, 'files'>, file: StoredFile): DriveFileRecord {
  const {
    storage_key,
    person_id: _,
    account_id: __,
    is_broken_off: ___,
    page_sizes: ____,
    participant_id: _____,
    pages_key: ______,
    key,
    ...fields
  } = file;
  const uploaded = file.size !== null;
  return {
    ...fields,
    uploaded,
    ...(isLost(file) && { uploadFailed: true }),
    ...(uploaded && { key, download_link: files.address(storage_key, file.filename) }),
  };
}
