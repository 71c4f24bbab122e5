import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ConferenceCall, isVideoRecorder, ParticipantStore } from '@/meeting/state';
import { JoinFlowController } from '../JoinFlowController';
import { MeetingLockedPage } from './MeetingLockedPage';
import { ReferenceNumberModal } from './ReferenceNumberModal';

/** A lock keeps out whoever comes later, but nobody who leads, and nobody whom a host has let in since. */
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

/** Decides once, when somebody comes, whether the lock holds them up. */
export function MeetingLockGate() {
  const [isAllowed] = useState(mayPassMeetingLock);
  const [hasSkipped, setSkipped] = useState(false);
  const isReferenceMissing = useMissingReference();
  if (!isAllowed) return <MeetingLockedPage />;
  if (isReferenceMissing && !hasSkipped) return <ReferenceNumberModal onSkip={() => setSkipped(true)} />;
  return <JoinFlowController />;
}
