import { Refusal } from '../../ground/Refusal';
import type { Session } from '../../ground/Sessions';
import type { Service } from '../../ground/service';
import type { Account } from '../accounts/Account';
import { administers, findAccount } from '../accounts/rights';
import type { StoredMessage } from '../chat/ChatRoom';
import { mayEnter } from '../meetings/admission';
import { meetingById } from '../meetings/findMeeting';
import { isOver, type Meeting } from '../meetings/Meeting';
import { isModerator, type Participant, wasRemoved } from '../meetings/Participant';
import { participantOf } from '../meetings/visits';
import { opensSummary } from '../recordings/recordings';

/** Somebody who may see what is left of a meeting, and how much of it. */
export interface Viewer {
  meeting: Meeting;
  account: Account | undefined;
  participant: Participant | undefined;
  isOrganizer: boolean;
  /** Organizer, or administrator of the organizer's company. */
  manages: boolean;
  /** Was among those who led the meeting. */
  leads: boolean;
  /** What was said, written and shared: while the meeting runs only for those who are in it. */
  reads: boolean;
}

const wasThere = ({ last_viewed_call, on_call_status }: Participant) =>
  last_viewed_call > 0 || on_call_status !== 'never_on_call';

/** Everybody has gone. The room stays open for a while, in case that somebody comes back. */
export const isBehind = (meeting: Meeting) =>
  isOver(meeting) ||
  (meeting.started_at !== null && !meeting.participants.some(({ viewing_call }) => viewing_call));

/**
 * Lets those see a meeting's summary who planned it, were invited or came, the administrators of its company, and
 * whoever has the link that its organizer gave them.
 */
export function viewerOf(service: Service, session: Session, id: unknown, key?: unknown): Viewer {
  const { data } = service;
  const meeting = meetingById(service, id);
  // nobody has been in somebody's own room yet: there is no meeting
  if (!meeting || (meeting.personal && !meeting.started_at))
    throw new Refusal(404, 'call_summary.error.not_found');
  const account = findAccount(data, session.accountId);
  const participant = participantOf(meeting, session);
  const isOrganizer = account?.id === meeting.organizer_id;
  const manages = isOrganizer || (account !== undefined && administers(account, meeting.organization_id));
  const belongs =
    participant !== undefined &&
    !participant.blocked &&
    !wasRemoved(participant) &&
    (wasThere(participant) || (account !== undefined && participant.rsvp !== null));
  if (!manages && !belongs && !opensSummary(service, meeting.id, key))
    throw new Refusal(401, `call_summary.error.${account ? 'not_authorized' : 'login'}`);
  return {
    meeting,
    account,
    participant: belongs || isOrganizer ? participant : undefined,
    isOrganizer,
    manages,
    leads: isOrganizer || (belongs && isModerator(participant)),
    reads:
      isBehind(meeting) ||
      isOrganizer ||
      (belongs && participant.viewing_call && mayEnter(meeting, participant)),
  };
}

/** What was for the moderators alone stays so. */
export const mayReadMessage = ({ leads, participant }: Viewer, message: StoredMessage): boolean =>
  !message.moderators_only || leads || message.person_id === participant?.person_id;
