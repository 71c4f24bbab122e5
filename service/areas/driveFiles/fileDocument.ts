import type { DriveFileRecord } from '../../../src/drive/DriveFile';
import type { Service } from '../../ground/service';
import type { StoredFile } from './StoredFile';

/** Nobody brings a file any more whose address has run out. */
const UPLOAD_MS = 60 * 60_000;

/** Announced, but its bytes never came, and won't any more. */
export const isLost = ({ size, is_broken_off, created_at }: StoredFile) =>
  size === null && (is_broken_off || Date.parse(created_at) + UPLOAD_MS < Date.now());

/** What those may know who may have the file. */
export function fileDocument({ files }: Pick<Service, 'files'>, file: StoredFile): DriveFileRecord {
  const {
    storage_key,
    person_id: _,
    account_id: __,
    is_broken_off: ___,
    page_sizes: ____,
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
