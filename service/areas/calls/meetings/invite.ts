import { randomInt } from 'node:crypto';
import { z } from 'zod';
import { AdditionalSecurityType } from '../../../../src/core/constants/meetings';
import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import { languageOf, wordsFor } from '../../../mails';
import { findAccount } from '../../people/accounts/rights';
import { letterOf } from '../../people/organizations/letterOf';
import { invitedAddress } from './keys';
import type { Meeting } from './Meeting';
import { newParticipant, type Participant } from './Participant';

export const Target = z.object({
  country_code: z.string().max(5),
  phone_number: z.string().regex(/^\+?[\d\s()-]{3,30}$/),
});

export interface Invited {
  name: string;
  email?: string | null;
  person_id?: number;
  /** The guest's account, where the person who invites them knows of it. */
  account_id?: number | null;
}

/**
 * Where people are looked up whom somebody invites by the id of a contact. The address book adds its own; without it,
 * colleagues are contacts.
 */
export const contactBooks = new Extensions<(accountId: number, contact: number) => Invited | undefined>();

function findColleague({ data }: Service, accountId: number, contact: number): Invited | undefined {
  const own = findAccount(data, accountId);
  const found = data.accounts.find(
    ({ person, organization_id }) => person.id === contact && organization_id === own?.organization_id,
  );
  if (!found || found.deleted_at) return undefined;
  const { id, person } = found;
  return { name: person.name, email: person.email, person_id: person.id, account_id: id };
}

export const findContact = (service: Service, accountId: number | null, contact: number) =>
  accountId === null
    ? undefined
    : (findColleague(service, accountId, contact) ??
      [...contactBooks.of(service)].map((find) => find(accountId, contact)).find((found) => found));

/**
 * Puts somebody on the meeting's list; whoever is there already stays who they are. A seat in a webinar's audience is
 * nobody's proof: whoever has it may have typed the address of somebody else.
 */
export function invite({ newId }: Pick<Service, 'newId'>, meeting: Meeting, invited: Invited): Participant {
  const { name, email = null, account_id = null, person_id } = invited;
  const held = meeting.participants.find(
    (one) =>
      (account_id !== null && one.account_id === account_id) ||
      (email !== null &&
        one.webinar_registration === undefined &&
        one.email?.toLowerCase() === email.toLowerCase()),
  );
  if (held) {
    // who came by the code alone is asked in from now on
    held.rsvp ??= 'invited';
    return held;
  }
  const needsPasscode = meeting.additional_security_type === AdditionalSecurityType.UNIQUE_PASSCODES;
  const participant = newParticipant({
    id: newId(),
    person_id: person_id ?? newId(),
    account_id,
    name,
    email,
    rsvp: 'invited',
    passcode: needsPasscode ? String(randomInt(10_000_000, 100_000_000)) : null,
  });
  meeting.participants.push(participant);
  return participant;
}

export function mailInvitation(
  service: Service,
  meeting: Meeting,
  { email, name, passcode, account_id, language }: Participant,
): void {
  const { mailbox, data } = service;
  if (!email) return;
  const organizer = findAccount(data, meeting.organizer_id);
  // Most guests are only known by who invites them.
  const reader = findAccount(data, account_id) ?? { language: language ?? organizer?.language };
  const words = wordsFor(service, reader);
  const [subject, opening] = words.invitation(organizer?.person.name ?? words.yourHost, meeting.subject);
  const code = passcode ?? meeting.security_code;
  const url = invitedAddress(service, meeting, meeting.id, email);
  const { card } = words;
  mailbox.send({
    to: email,
    subject,
    ...letterOf(service, meeting.organization_id, {
      language: languageOf(service, reader.language),
      opening: card.invitation(organizer?.person.name ?? words.yourHost),
      title: meeting.subject,
      button: { name: card.join, url },
      facts: [{ name: card.passcode, value: code }],
    }),
    text: [words.hello(name), opening, words.joinHere(url), code ? words.passcode(code) : '']
      .filter(Boolean)
      .join('\n\n'),
  });
}
