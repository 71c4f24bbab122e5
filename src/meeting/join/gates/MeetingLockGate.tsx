import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ConferenceCall, isVideoRecorder, ParticipantStore } from '@/meeting/state';
import { JoinFlowController, type RoomInside } from '../JoinFlowController';
import { MeetingLockedPage } from './MeetingLockedPage';
import { ReferenceNumberModal } from './ReferenceNumberModal';

/** A lock keeps out people who come later, but no moderators, and no one whom a host has let in since. */
const mayPassMeetingLock = () =>
  isVideoRecorder() ||
  !Features.enabled('FEATURE_FLAG_LOCKING') ||
  ParticipantStore.isCurrentModerator() ||
  ConferenceCall.passesLock();

/** The organizer owes the meeting a number for their books. */
function useMissingReference(): boolean {
  const isMissing = useStore(
    ConferenceCall,
    () =>
      ConferenceCall.getRequestReferenceNumber() &&
      !ConferenceCall.getReferenceNumber() &&
      !ConferenceCall.get('is_breakout'),
  );
  const isOrganizer = useStore(ParticipantStore, ParticipantStore.isCurrentOrganizer);
  return Boolean(isMissing && isOrganizer);
}

/** A lock holds up people who come while it is there. Those who have passed it once are in. */
function useLock(): boolean {
  const isOpen = useStore(ConferenceCall, mayPassMeetingLock);
  const isLeading = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const [hasPassed, setPassed] = useState(false);
  if (!hasPassed && (isOpen || isLeading)) setPassed(true);
  return hasPassed || isOpen || isLeading;
}

export function MeetingLockGate({ children }: { children: RoomInside }) {
  const isAllowed = useLock();
  const [hasSkipped, setSkipped] = useState(false);
  const isReferenceMissing = useMissingReference();
  if (!isAllowed) return <MeetingLockedPage />;
  if (isReferenceMissing && !hasSkipped) return <ReferenceNumberModal onSkip={() => setSkipped(true)} />;
  return <JoinFlowController>{children}</JoinFlowController>;
}
