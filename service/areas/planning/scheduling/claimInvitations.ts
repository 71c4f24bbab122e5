import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { pushList } from '../../calls/meetings/pushes';
import type { Account } from '../../people/accounts/Account';
import { addressProofs } from '../../people/accounts/provedAddress';
import { isGuest } from './guests';

/** Meetings to which an address was invited come onto its owner's list as soon as it is known to be theirs. */
export function claimInvitations(service: Service): void {
  const { data } = service;

  function claim(meeting: Meeting, { id, person }: Account, isTheirs: (one: Invited) => boolean): void {
    const invited = meeting.participants.find(
      (one) => one.session_key === null && isGuest(one) && isTheirs(one),
    );
    if (!invited) return;
    const there = meeting.participants.find(({ account_id }) => account_id === id);
    if (there) {
      // They have come by the code alone before, and stand on the list once.
      const { rsvp, contact_id, passcode, email } = invited;
      Object.assign(there, { rsvp: there.rsvp ?? rsvp, passcode, email, ...(contact_id && { contact_id }) });
      meeting.participants = meeting.participants.filter((one) => one !== invited);
    } else {
      // The organizer goes on knowing them by their contact.
      const { contact_id = invited.person_id } = invited;
      Object.assign(invited, { account_id: id, person_id: person.id, contact_id });
    }
    pushList(service, touch(meeting), meeting.participants);
  }

  addressProofs.of(service).add((account) => {
    const address = account.person.email.toLowerCase();
    const isTheirs = ({ account_id, email }: Invited) =>
      account_id === null && email?.toLowerCase() === address;
    for (const meeting of data.meetings) if (!isOver(meeting)) claim(meeting, account, isTheirs);
    for (const series of data.series)
      for (const guest of series.guests.filter(isTheirs)) {
        Object.assign(guest, { account_id: account.id, person_id: account.person.id });
        touch(series);
      }
  });
}

type Invited = { account_id: number | null; email: string | null };
