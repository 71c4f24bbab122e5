import { Features } from '@/core/features';
import { MediaHelpers, VideoInputStore } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';

type Situation = Parameters<typeof MediaHelpers.getJoinDefaults>[0];

/** Whether the viewer comes in with microphone and camera, as this meeting goes. `who`: what is known of them. */
export const joinDefaults = (who: Pick<Situation, 'isModerator'> & Partial<Situation>) =>
  MediaHelpers.getJoinDefaults({
    skippedJoin: ConferenceCall.getSkippedJoin(),
    savedJoinWithCamera: VideoInputStore.usuallyJoinsWithCamera(),
    participantCount: ParticipantStore.getActiveParticipantCount(),
    viewingParticipantCount: ParticipantStore.countWhere({ viewing_call: true }),
    isMuted: ConferenceCall.isMuted(),
    isSoftMuted: ConferenceCall.isSoftMuted(),
    isPresentationMode: ConferenceCall.isPresentationMode(),
    isBack: ParticipantStore.hasCurrentViewedCall(),
    isObserverMode: Features.enabled('FEATURE_FLAG_OBSERVER_MODE'),
    ...who,
  });
