import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { ownsAddress } from '../../people/accounts/provedAddress';
import { findAccount } from '../../people/accounts/rights';
import { meetingById, meetingFor } from './findMeeting';
import type { Meeting } from './Meeting';
import { newParticipant, type Participant } from './Participant';

const DAY = 24 * 3600;

/** A person who has opened a meeting: what a participant token stands for. */
export interface Visit {
  readonly meeting: Meeting;
  readonly participant: Participant;
  readonly number: number;
}

type TokenContent = [meeting: number, participant: number, visit: number];

export const visitToken = ({ tokens }: Pick<Service, 'tokens'>, { meeting, participant, number }: Visit) =>
  tokens.sign('participant', [meeting.id, participant.id, number] satisfies TokenContent, 7 * DAY);

/** The holder of this participant token; nothing when it is forged, too old, or its holder was removed since. */
export function visitByToken(
  service: Pick<Service, 'data' | 'tables' | 'tokens'>,
  token: unknown,
): Visit | undefined {
  const [meetingId, id, number] = service.tokens.read<TokenContent>('participant', token) ?? [];
  const meeting = meetingById(service, meetingId);
  const participant = meeting?.participants.find((one) => one.id === id);
  if (!meeting || !participant || number === undefined || number < participant.first_valid_visit)
    return undefined;
  return { meeting, participant, number };
}

const isOf = (session: Session) => (one: Participant) =>
  session.accountId !== undefined
    ? one.account_id === session.accountId
    : one.account_id === null && one.session_key === session.key;

/** The participant of this meeting whose browser this is. */
export const participantOf = (meeting: Meeting, session: Session): Participant | undefined =>
  meeting.participants.find(isOf(session));

/** The same for requests that make no sense to anybody else. */
export function ownVisit(service: Service, session: Session, meetingId: unknown): Visit {
  const meeting = meetingFor(service, session, meetingId);
  const participant = meeting && participantOf(meeting, session);
  if (!meeting || !participant) throw new Refusal(403, 'You are not in this meeting.');
  return { meeting, participant, number: participant.visit };
}

const lastOpened = new WeakMap<Meeting, number>();
/** When somebody last came to its door. */
export const openedAt = (meeting: Meeting) => lastOpened.get(meeting) ?? 0;

/** Opens the meeting for the session's person. They are known from now on, but not let in yet. */
export function openVisit(
  service: Pick<Service, 'data' | 'newId'>,
  session: Session,
  meeting: Meeting,
): Visit {
  const { data, newId } = service;
  let participant = participantOf(meeting, session);
  const account = findAccount(data, session.accountId);
  // Whoever was invited weeks ago may be called otherwise by now.
  if (participant?.visit === 0 && account) participant.name = account.person.name;
  if (!participant) {
    participant = newParticipant(
      account
        ? {
            id: newId(),
            person_id: account.person.id,
            account_id: account.id,
            name: account.person.name,
            // whoever is invited by an address isn't somebody who only says that it is theirs
            email: ownsAddress(account, meeting.organization_id) ? account.person.email : null,
            role: account.id === meeting.organizer_id ? 'organizer' : 'participant',
          }
        : { id: newId(), person_id: newId(), session_key: session.key, name: `Guest ${++meeting.guests}` },
    );
    meeting.participants.push(participant);
  }
  participant.visit += 1;
  lastOpened.set(meeting, Date.now());
  if (participant.watches) {
    participant.watches = false;
    // the page of the stream tells nothing of them any more
    if (participant.on_call_status === 'streaming_call') participant.on_call_status = 'left_call';
  }
  return { meeting, participant, number: participant.visit };
}
