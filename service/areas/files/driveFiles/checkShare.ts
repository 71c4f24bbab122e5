import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { findAccount } from '../../people/accounts/rights';
import { shareOf } from '../../people/accounts/shareOf';
import { checkRoom } from '../storage/room';
import type { StoredFile } from './StoredFile';

/** The largest file that people may share, in bytes. */
export const MOST_BYTES = Number(process.env.UPLOAD_LIMIT_MB ?? 40) * 1024 * 1024;
/** How much all guests of a meeting together may leave there: nobody has to answer for their files. */
const MOST_BYTES_OF_GUESTS = 50 * MOST_BYTES;

/**
 * Whose share a file takes, of room and of the time in which it is read. The guests of a meeting have one together: nobody
 * can count them.
 */
export const ownerOf = ({
  account_id,
  conference_call_id,
}: Pick<StoredFile, 'account_id' | 'conference_call_id'>): string =>
  account_id === null ? `guests of ${conference_call_id}` : shareOf(account_id);

/** Refuses so many bytes more of a meeting's guests. */
export function checkSpaceOfGuests(
  { tables }: Pick<Service, 'tables'>,
  conference_call_id: number | null,
  bytes: number,
): void {
  const held = tables.driveFiles
    .find({ account_id: null, conference_call_id })
    .reduce((sum, { size }) => sum + (size ?? 0), 0);
  if (held + bytes > MOST_BYTES_OF_GUESTS)
    throw new Refusal(409, 'Guests have shared too many files in this meeting.');
}

/** Refuses a file that comes when whoever brings it has no room for it any more, beside all else that they send. */
export function checkShare(service: Service, file: StoredFile, bytes: number): void {
  const { data, files } = service;
  const coming = bytes + files.onTheirWay(ownerOf(file), file.storage_key);
  const account = findAccount(data, file.account_id);
  if (account) checkRoom(service, account, coming, !file.content_library);
  else if (file.account_id === null) checkSpaceOfGuests(service, file.conference_call_id, coming);
}
