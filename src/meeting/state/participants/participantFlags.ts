/*
 * Derives plain flags from a participant's record and the viewer's id, without changing either.
 * `mergeParticipant` calls it with the status as sent, before it puts `VIEWING_CALL` in its place.
 */
import { OnCallStatus, ParticipantRole } from '@/core/constants';
import { AvatarHelpers } from '@/ui/avatar';
import { isDefaultName } from './isDefaultName';
import type { DerivedFlags, ReceivedParticipant } from './ParticipantRecord';

/** What screens read in place of the service's statuses. */
export function participantFlags(record: ReceivedParticipant, ownId: number | undefined): DerivedFlags {
  const { on_call_status: status, viewing_call, role, is_internet, rsvp, name = '' } = record;
  const isOnCall = status === OnCallStatus.ON_CALL;
  const isLeft = status === OnCallStatus.LEFT_CALL;
  const isStreaming = status === OnCallStatus.STREAMING_CALL;
  const isObserver = record.is_observer === true;
  const isOrganizer = role === ParticipantRole.ORGANIZER;
  const human = !record.recorder;
  const { icon, className } = AvatarHelpers.getRsvp(rsvp);
  // Somebody who has left still counts as `joined`, somebody who is joining doesn't yet. Who
  // watches while on the call isn't `isViewingOnly`. `hand_raised` counts whenever it isn't null
  // or undefined, so 0 is a raised hand. If `is_internet` is missing, `isInternet` and `isPhone`
  // are both false.
  return {
    isOnCall,
    isJoining: status === OnCallStatus.JOINING_CALL,
    isLeft,
    isNeverOnCall: status === OnCallStatus.NEVER_ON_CALL,
    isStreaming,
    joined: isOnCall || Boolean(viewing_call) || isStreaming || isLeft,
    isViewingOnly: (!isOnCall && Boolean(viewing_call)) || isStreaming,
    isObserver,
    isCurrent: record.id === ownId,
    isOrganizer,
    isModerator: isOrganizer || role === ParticipantRole.MODERATOR,
    human,
    activeHuman: (isOnCall || Boolean(viewing_call)) && human && !isObserver,
    initials: AvatarHelpers.getInitials(name),
    colorCode: AvatarHelpers.getAvatarColor(name),
    handRaised: (record.hand_raised ?? null) !== null,
    isMuted: Boolean(record.muted),
    hasDefaultName: isDefaultName(name),
    rsvpIcon: icon,
    rsvpClass: className,
    rsvpStatus: `rsvp_status.${rsvp || 'guest'}`,
    isInternet: is_internet === true,
    isPhone: is_internet === false,
  };
}
