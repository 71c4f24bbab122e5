import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { mayEnter } from '../../calls/meetings/admission';
import { meetingById } from '../../calls/meetings/findMeeting';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { isModerator, isShutOut, type Participant } from '../../calls/meetings/Participant';
import { wasThere } from '../../calls/meetings/PastMeeting';
import { participantOf } from '../../calls/meetings/visits';
import type { Account } from '../../people/accounts/Account';
import { findAccount, sessionAdministers } from '../../people/accounts/rights';
import type { StoredMessage } from '../../talk/chat/ChatRoom';
import { opensSummary } from '../recordings/recordings';

/** A person who may see what is left of a meeting, and how much of it. */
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

/** Whether everybody has gone. The room stays open for a while, in case people come back. */
export const isBehind = (meeting: Meeting) =>
  isOver(meeting) ||
  (meeting.started_at !== null && !meeting.participants.some(({ viewing_call }) => viewing_call));

/** A meeting by its id. A personal room that nobody has been in yet is none. */
function findMeeting(service: Service, id: unknown): Meeting | undefined {
  const meeting = meetingById(service, id);
  return meeting?.personal && !meeting.started_at ? undefined : meeting;
}

/**
 * Lets those see a meeting's summary who planned it, were invited or came, the administrators of its company, and
 * whoever has the link that its organizer gave them.
 */
function findViewer(service: Service, session: Session, meeting: Meeting, key: unknown): Viewer | undefined {
  const account = findAccount(service.data, session.accountId);
  const participant = participantOf(meeting, session);
  const isOrganizer = account?.id === meeting.organizer_id;
  const manages = isOrganizer || sessionAdministers(service.data, session, meeting.organization_id);
  const belongs =
    participant !== undefined &&
    !isShutOut(participant) &&
    (wasThere(meeting, participant) || (account !== undefined && participant.rsvp !== null));
  if (!manages && !belongs && !opensSummary(service, meeting.id, key)) return undefined;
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

/** The end of the link that an organizer gives to others. */
export const Key = z.object({ conf_key: z.string().max(2_000).optional() });

/** Who looks at a meeting's summary. Everybody else is told why they can't. */
export function viewerOf(service: Service, session: Session, id: unknown, key?: unknown): Viewer {
  const meeting = findMeeting(service, id);
  if (!meeting) throw new Refusal(404, 'call_summary.error.not_found');
  const viewer = findViewer(service, session, meeting, key);
  if (viewer) return viewer;
  const isSignedIn = findAccount(service.data, session.accountId) !== undefined;
  throw new Refusal(401, `call_summary.error.${isSignedIn ? 'not_authorized' : 'login'}`);
}

/** Who may change what is left of a meeting, and take along who was there. */
export function managerOf(service: Service, session: Session, id: unknown): Viewer {
  const viewer = viewerOf(service, session, id);
  if (!viewer.manages) throw new Refusal(403, 'Only the organizer of the meeting can do that.');
  return viewer;
}

/** The same, or nothing, for those who only follow what becomes of it. */
export function viewerIfAny(service: Service, session: Session, id: unknown, key?: unknown) {
  const meeting = findMeeting(service, id);
  return meeting && findViewer(service, session, meeting, key);
}

/** What was for the moderators alone stays so. */
export const mayReadMessage = ({ leads, participant }: Viewer, message: StoredMessage): boolean =>
  !message.moderators_only || leads || message.person_id === participant?.person_id;
