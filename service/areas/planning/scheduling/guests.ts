import { randomInt } from 'node:crypto';
import { uniqWith } from 'es-toolkit';
import { AdditionalSecurityType } from '../../../../src/core/constants/meetings';
import type { Service } from '../../../ground/service';
import { holdAtDoor } from '../../calls/meetings/admission';
import { changeRole } from '../../calls/meetings/attendance';
import { findContact } from '../../calls/meetings/invite';
import type { Meeting } from '../../calls/meetings/Meeting';
import { isModerator, newParticipant, type Participant } from '../../calls/meetings/Participant';
import type { Account } from '../../people/accounts/Account';
import { accountBehind } from '../../people/accounts/findByEmail';
import type { ScheduleRequest } from './request';
import type { Guest, Planned } from './Series';

declare module '../../calls/meetings/Participant' {
  interface Participant {
    /** The id that an invited guest has in the organizer's address book. */
    contact_id?: number;
  }
}

const newPasscode = () => String(randomInt(10_000_000, 100_000_000));

type Reachable = Pick<Guest, 'account_id' | 'email'>;
/** Whether two entries are one person: an address book can hold them as a colleague, and as noted by hand. */
export const isSamePerson = (one: Reachable, other: Reachable) =>
  (one.account_id !== null && one.account_id === other.account_id) ||
  (Boolean(one.email) && one.email?.toLowerCase() === other.email?.toLowerCase());

type Held = Pick<Participant, 'role'> & { contact_id?: number; person_id?: number | undefined };

/**
 * Contacts of the organizer as guests; whoever has an account finds the meeting on their own list. Only those may lead
 * of whom the organizer knows that they have one: what an address is given here says nothing about its owner. Whoever led
 * before, among those whom the meeting has already (`held`), goes on.
 */
export function guestsOf(
  service: Service,
  account: Account,
  planned: Planned,
  request: ScheduleRequest,
  held: readonly Held[] = [],
): Guest[] {
  const { participants, participantsToBeModerator: moderators } = request.conference;
  const leading = new Set(
    held.filter(({ role }) => role === 'moderator').map((one) => one.contact_id ?? one.person_id),
  );
  const guests = [...new Set(participants)].flatMap((contact_id): Guest | [] => {
    const found = findContact(service, account.id, contact_id);
    if (!found) return [];
    const { name, email = null } = found;
    const own = accountBehind(service.data, account, found);
    // Organizers come anyway, also those who typed their own address.
    if (own?.id === account.id || email?.toLowerCase() === account.person.email.toLowerCase()) return [];
    const mayLead = typeof found.account_id === 'number' || leading.has(contact_id);
    const isModerator = mayLead && moderators.includes(contact_id);
    const needsPasscode = planned.additional_security_type === AdditionalSecurityType.UNIQUE_PASSCODES;
    return {
      contact_id,
      name,
      email,
      person_id: own?.person.id ?? found.person_id,
      account_id: own?.id ?? null,
      role: isModerator ? 'moderator' : 'participant',
      passcode: needsPasscode ? newPasscode() : null,
    };
  });
  return uniqWith(guests, isSamePerson);
}

export const invited = ({ newId }: Service, { person_id, ...guest }: Guest): Participant =>
  newParticipant({ id: newId(), person_id: person_id ?? newId(), rsvp: 'invited', ...guest });

/**
 * Takes an invitation back from somebody who has opened the meeting. They stay on its list, and come in like strangers
 * from now on, also by the page that they have open. Whoever is inside at the moment is the moderators' business.
 */
export function uninvite(service: Service, meeting: Meeting, guest: Participant): void {
  if (isModerator(guest)) changeRole(service, meeting, guest, 'participant');
  Object.assign(guest, { rsvp: null, passcode: null });
  if (guest.inside > 0) return;
  guest.passed = false;
  holdAtDoor(meeting, guest);
}

export const organizing = ({ newId }: Service, { id, person }: Account): Participant =>
  newParticipant({
    id: newId(),
    account_id: id,
    person_id: person.id,
    name: person.name,
    email: person.email,
    role: 'organizer',
    rsvp: 'attending',
  });

export const asGuest = (one: Participant): Guest => ({
  contact_id: one.contact_id ?? one.person_id,
  name: one.name,
  email: one.email,
  person_id: one.person_id,
  account_id: one.account_id,
  role: one.role === 'moderator' ? 'moderator' : 'participant',
  passcode: one.passcode,
});

export const isGuest = ({ role, rsvp, blocked }: Participant) =>
  role !== 'organizer' && rsvp !== null && !blocked;
/** Who was invited to this meeting of a series alone: mails about the whole series don't go to them. */
export const invitedApart = ({ participants }: Pick<Meeting, 'participants'>, guests: readonly Guest[]) =>
  participants.filter((one) => isGuest(one) && !guests.some((guest) => isSamePerson(guest, one)));
/** A visitor of a webinar, who has a seat there. */
export const isRegistered = ({ webinar_registration, blocked }: Participant) =>
  webinar_registration !== undefined && !blocked;
