import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';

/** About how many bytes the meetings of one account may take. All lie in the memory, also after the service's next start. */
const MOST_BYTES = 64e6;
const PARTICIPANT_BYTES = 1_000;

/** Whether an organizer's calendar can take another meeting. */
export function hasRoom({ data }: Pick<Service, 'data'>, { id }: Account): boolean {
  let bytes = 0;
  for (const { organizer_id, agenda, plan, participants } of data.meetings)
    if (organizer_id === id)
      bytes += JSON.stringify([agenda, plan]).length + participants.length * PARTICIPANT_BYTES;
  return bytes <= MOST_BYTES;
}
