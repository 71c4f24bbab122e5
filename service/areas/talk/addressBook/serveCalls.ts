/*
 * Turns a number that an account wants to call into a meeting whose first participant is that
 * telephone. The request only stores the meeting and answers with its access code; nothing rings
 * yet. A listener on comings and goings dials once the organizer is in. After somebody leaves it
 * waits, then hangs up and ends the meeting if nobody is left. `telephone_id` links the two halves
 * and marks such meetings.
 */
import { parsePhoneNumberFromString } from 'libphonenumber-js';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import type { Service } from '../../../ground/service';
import { comings, endMeeting } from '../../calls/meetings/attendance';
import { Target } from '../../calls/meetings/invite';
import { isOver, type Meeting, newMeeting } from '../../calls/meetings/Meeting';
import { moreMeetingFields } from '../../calls/meetings/meetingDocument';
import { newParticipant } from '../../calls/meetings/Participant';
import { dial, hangUp } from '../../calls/meetings/telephone';
import { newAccessCode } from '../../people/accounts/accessCodes';
import { signedIn } from '../../people/accounts/rights';
import { mayHave, notInPlan } from '../../people/features';
import { contactsOf } from './contactsOf';
import { phonesOf } from './StoredContact';

declare module '../../calls/meetings/Meeting' {
  interface Meeting {
    /** The participant to whose telephone this call goes. */
    telephone_id?: number;
  }
}

/** How long a caller may be away to load their page anew. */
const BACK_MS = 20_000;

moreMeetingFields.add((_, { telephone_id }) =>
  telephone_id === undefined ? {} : { is_p2p_call: true, is_p2p_out: true },
);

/** Calls a telephone from the address book: it rings when the caller has come in, and the call ends with them. */
export function serveCalls(service: Service): void {
  const { http, data, limits, newId, onClose } = service;

  http.post('/conferences/phone_call', ({ session, body }) => {
    const account = signedIn(data, session);
    if (!mayHave(service, account, FeatureType.DIALOUT)) throw notInPlan();
    const target = Target.parse(body);
    limits.count(`calls of contacts by ${account.id}`, 60, 600);
    const digits = target.phone_number.replace(/\D/g, '');
    // Compared as bare digits: "+1 (415) 555-0112" finds a contact noted as 14155550112. Without a
    // match the call goes out all the same, under the number itself and a new person's id.
    const known = contactsOf(service, account).find((contact) => phonesOf(contact).includes(digits));
    const number = parsePhoneNumberFromString(`+${digits}`)?.formatInternational() ?? target.phone_number;
    const telephone = newParticipant({
      id: newId(),
      person_id: known?.id ?? newId(),
      name: known?.name || number,
      is_internet: false,
      phone_number: `+${digits}`,
      country_code: target.country_code.toLowerCase(),
    });
    const meeting = newMeeting(account, {
      id: newId(),
      access_code: newAccessCode(data),
      unplanned: 'meeting',
      subject: telephone.name,
      waiting_room: false,
      telephone_id: telephone.id,
      participants: [telephone],
    });
    data.meetings.push(meeting);
    return { access_code: meeting.access_code, person_id: telephone.person_id, name: telephone.name };
  });

  const telephoneIn = ({ participants, telephone_id }: Meeting) =>
    participants.find(({ id }) => id === telephone_id);
  comings.of(service).add((meeting, participant, what) => {
    const telephone = telephoneIn(meeting);
    // The listener hears of other meetings, too; without a telephone there is nothing to dial or
    // end.
    if (!telephone) return;
    const { phone_number, country_code, dialout_dial_attempts } = telephone;
    const isCaller = participant.account_id === meeting.organizer_id;
    // A reload brings the caller in again. Once an attempt is counted, that does not dial a second
    // time.
    if (what === 'in' && isCaller && dialout_dial_attempts === 0 && phone_number !== null)
      dial(service, meeting, telephone, { phone_number, country_code: country_code ?? '' }, participant);
    if (what !== 'out') return;
    // Coming back does not stop the timer: who is there is looked up when it fires. Each going
    // starts its own, so `isOver` keeps a later one from ending the meeting twice.
    const timer = setTimeout(() => {
      // A recorder that is still there does not keep the call alive.
      const isPeopled = meeting.participants.some(({ viewing_call, recorder }) => viewing_call && !recorder);
      if (isOver(meeting) || isPeopled) return;
      hangUp(service, meeting, telephone);
      endMeeting(service, meeting);
    }, BACK_MS);
    // A service that closes must not be called by a timer afterwards.
    onClose(() => clearTimeout(timer));
  });
}
