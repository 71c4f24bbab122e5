import type { DriveFileRecord } from '../../../src/drive/DriveFile';
import type { Service } from '../../ground/service';
import type { StoredFile } from './StoredFile';

/** Nobody brings a file any more whose address has run out. */
const UPLOAD_MS = 60 * 60_000;

/** What those may know who may have the file. */
export function fileDocument({ files }: Pick<Service, 'files'>, file: StoredFile): DriveFileRecord {
  const { storage_key, person_id: _, account_id: __, key, ...fields } = file;
  const uploaded = file.size !== null;
  const isLost = !uploaded && Date.parse(file.created_at) + UPLOAD_MS < Date.now();
  return {
    ...fields,
    uploaded,
    ...(isLost && { uploadFailed: true }),
    ...(uploaded && { key, download_link: files.address(storage_key, file.filename) }),
  };
}
