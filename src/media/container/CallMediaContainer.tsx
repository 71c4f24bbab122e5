import { type ReactNode, useEffect, useState, useSyncExternalStore } from 'react';
import { SessionKeys } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { VideoActions } from '../engine/VideoActions';
import { Meeting } from '../MeetingLink';
import { CallController } from './CallController';
import { CallMediaLoader } from './CallMediaLoader';
import { ConferenceLibraryLoader } from './ConferenceLibraryLoader';
import { ScreenShareListener } from './ScreenShareListener';

function subscribe(redraw: () => void): () => void {
  const { conference } = Meeting;
  conference.on('CHANGE', redraw);
  return () => void conference.off('CHANGE', redraw);
}
/** Reads a value of the loaded meeting. */
const useMeeting = <T,>(read: () => T): T | undefined =>
  useSyncExternalStore(subscribe, () => (Meeting.conference.isLoaded() ? read() : undefined));

export interface CallMediaContainerProps {
  /** Takes the step that must have ended before the call is taken off the page. */
  readonly onBeforeUnmount?: (hook: () => Promise<void>) => void;
  readonly children?: ReactNode;
}

/** Holds the media for as long as a call is on the page. What needs them is shown inside, once they can be reached. */
export function CallMediaContainer({ onBeforeUnmount, children }: CallMediaContainerProps) {
  const useOrviknet = useMeeting(() => Meeting.conference.getUseOrviknet());
  const participantId = useMeeting(() => Meeting.conference.getParticipantId());
  const isRecorder = useStore(Features, () => Features.enabled('FEATURE_FLAG_RECORDER_MODE'));

  const [controller] = useState(() => new CallController());
  useEffect(() => controller.start(), [controller]);
  useEffect(() => onBeforeUnmount?.(() => VideoActions.stop()), [onBeforeUnmount]);

  return (
    <ConferenceLibraryLoader>
      <CallMediaLoader
        useOrviknet={useOrviknet}
        isVideoRecorder={isRecorder && !Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW)}
        conferenceParticipantId={participantId}
      >
        {children}
        <ScreenShareListener />
      </CallMediaLoader>
    </ConferenceLibraryLoader>
  );
}
