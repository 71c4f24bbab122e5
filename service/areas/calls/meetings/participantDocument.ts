import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import type { ReceivedParticipant } from '../../../../src/meeting/state/participants/ParticipantRecord';
import type { Service } from '../../../ground/service';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount } from '../../people/accounts/rights';
import { isAudience, isWaiting, mayListen, sitsBeside } from './admission';
import type { Meeting } from './Meeting';
import { pagesOf } from './openPages';
import { isCalled, isModerator, type Participant } from './Participant';

/** Other areas add here what they know of a participant: invitations to breakout rooms, registrations. */
export const moreParticipantFields = new Set<
  (service: Service, meeting: Meeting, participant: Participant) => Partial<ReceivedParticipant>
>();

/** How much a person sees of the others. */
export type View = 'moderator' | 'participant' | 'audience' | 'outside';

export function viewOf(meeting: Meeting, viewer: Participant): View {
  const isInAudience = meeting.is_webinar && sitsBeside(meeting, viewer);
  if (!mayListen(meeting, viewer) && !isInAudience) return 'outside';
  if (isModerator(viewer)) return 'moderator';
  // The host decides whether the audience sees who else watches.
  const isHidden = meeting.is_webinar && !meeting.plan?.webinar_options.show_attendee_list;
  return isHidden && isAudience(viewer) ? 'audience' : 'participant';
}

/** A participant's picture. Whoever was invited by their address alone shows who they are by coming. */
export function faceOf(
  service: Pick<Service, 'data' | 'files'>,
  { organization_id }: Pick<Meeting, 'organization_id'>,
  { account_id, visit }: Pick<Participant, 'account_id' | 'visit'>,
) {
  const account = findAccount(service.data, account_id);
  const isKnown = visit > 0 || account?.organization_id === organization_id;
  return pictureAddress(service, isKnown ? account?.picture : null);
}

const masked = (phone: string | null) => phone?.replace(/\d(?=(?:\D*\d){0,3}$)/g, '*');

/** A participant as one kind of viewer sees them; nothing when that viewer needn't know of them. */
export function participantDocument(
  service: Service,
  meeting: Meeting,
  participant: Participant,
  view: View | 'self',
): ReceivedParticipant | undefined {
  // Whoever waits at the door sees who can open it.
  if (view === 'outside' && !isModerator(participant)) return undefined;
  // Moderators see who watches the stream; others do where the host shows it.
  if (view === 'participant' && participant.watches && !meeting.plan?.webinar_options.show_attendee_list)
    return undefined;
  // Whoever was given the word is heard by all.
  if (view === 'audience' && isAudience(participant) && participant.muted !== 0) return undefined;
  const seesAll = view === 'self' || view === 'moderator';
  // whom a host has turned away can still be let in, as long as they haven't gone
  const wasTurnedAway =
    view === 'moderator' &&
    participant.waiting_room_status === WaitingRoomStatus.DENIED &&
    pagesOf(service, participant).length > 0;
  const isWaitingUnseen = isWaiting(participant) && !participant.waits && view !== 'self' && !wasTurnedAway;
  const { phone_number } = participant;
  // A caller who is known by a number alone is called by it.
  const name = !seesAll && participant.name === phone_number ? masked(phone_number)! : participant.name;
  return {
    id: participant.id,
    meeting_id: meeting.id,
    name,
    role: participant.role,
    recorder: participant.recorder,
    is_observer: participant.is_observer,
    is_internet: participant.is_internet,
    on_call_status: participant.on_call_status,
    viewing_call: participant.viewing_call,
    last_viewed_call: participant.last_viewed_call,
    muted: participant.muted,
    hand_raised: participant.hand_raised,
    rsvp: participant.rsvp,
    ...(participant.called !== undefined && view === 'moderator' && { is_called: isCalled(participant) }),
    waiting_room_status: isWaitingUnseen ? null : participant.waiting_room_status,
    source_id: participant.source_id,
    person_id: participant.person_id,
    person: {
      id: participant.person_id,
      name,
      ...(seesAll && participant.email && { email: participant.email }),
    },
    picture_url: faceOf(service, meeting, participant),
    blocked: participant.blocked,
    // the audience of a webinar has a list of its own
    ...(participant.watches !== undefined && { streaming: participant.watches && meeting.is_webinar }),
    ...(participant.mic_working !== null && { mic_working: participant.mic_working }),
    ...(!participant.is_internet && { switch_video_result: participant.switch_video_result }),
    ...(phone_number && {
      e164_ani: seesAll ? phone_number : masked(phone_number),
      dialout_phone_number: seesAll ? phone_number : masked(phone_number),
      dialout_country_code: participant.country_code,
      dialout_status: participant.dialout_status,
      dialout_dial_attempts: participant.dialout_dial_attempts,
    }),
    ...(seesAll && { registration_answers: participant.registration_answers }),
    ...(seesAll &&
      participant.webinar_registration && { webinar_registration: participant.webinar_registration }),
    ...Object.assign({}, ...[...moreParticipantFields].map((more) => more(service, meeting, participant))),
  };
}
