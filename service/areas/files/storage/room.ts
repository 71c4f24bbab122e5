import type { StorageSize } from '../../../../src/drive/storage/StorageSize';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { storageIncluded } from '../../money/plans/subscriptions';
import type { Account } from '../../people/accounts/Account';
import { OF_KIND } from '../driveFiles/keptFiles';

type Books = Pick<Service, 'data' | 'tables'>;

const GB = 1024 ** 3;
/** The room that each host's files may take, in bytes, where the company's plan brings no other. */
const LIMIT = Number(process.env.STORAGE_LIMIT_GB ?? 10) * GB;

/** What the files of these hosts take, also those in the trash: they can come back from there. */
export function storageSizes({ data, tables }: Books, accounts: readonly Account[]): StorageSize[] {
  const account_id = accounts.map(({ id }) => id);
  const sums = (where: object) => tables.driveFiles.sums('size', 'account_id', { account_id, ...where });
  const [recordings, library, shared, trash] = [
    sums(OF_KIND.recordings),
    sums(OF_KIND.content_library),
    sums(OF_KIND.shared_during_meetings),
    sums({ added_to_trash_at: { not: null } }),
  ];
  const limits = new Map<number, number>();
  const limitOf = (company: number) => {
    const held = limits.get(company) ?? (storageIncluded({ data, tables }, company) ?? 0) * GB;
    limits.set(company, held);
    return held || LIMIT;
  };
  return accounts.map(({ id, person, organization_id }) => {
    const sizes = {
      recordings_size: recordings.get(id) ?? 0,
      content_library_size: library.get(id) ?? 0,
      shared_during_meetings_size: shared.get(id) ?? 0,
    };
    return {
      id,
      host_name: person.name,
      email: person.email,
      organization_id,
      organization_name: data.organizations.find((company) => company.id === organization_id)?.name ?? '',
      ...sizes,
      total_size: sizes.recordings_size + sizes.content_library_size + sizes.shared_during_meetings_size,
      trash_size: trash.get(id) ?? 0,
      storage_limit: limitOf(organization_id),
    };
  });
}

/**
 * Refuses what a host's drive has no room for: so many bytes more, or anything when it is full already. What the recorder
 * makes is never refused. What is shared in a chat or a meeting has as much room again for itself, so that a full drive
 * keeps nobody from it.
 */
export function checkRoom(books: Books, account: Account, bytes = 1, isShared = false): void {
  const [sizes] = storageSizes(books, [account]);
  if (!sizes) return;
  const held = isShared ? sizes.shared_during_meetings_size : sizes.total_size;
  if (held + bytes > sizes.storage_limit)
    throw new Refusal(409, 'Your drive has too little room for this. Permanently delete files to make room.');
}
