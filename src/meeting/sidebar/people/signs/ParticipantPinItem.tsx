import { useStore } from '@/core/dispatcher';
import { ConferenceCall, type ParticipantRecord } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** A sign that a person was put on the stage: on everybody's, or on the viewer's own. */
export function ParticipantPinItem({ participant: { id, pinned } }: { participant: ParticipantRecord }) {
  const say = useMessage();
  const isSpotlighted = useStore(ConferenceCall, () => ConferenceCall.getSpotlightedParticipantId() === id);
  if (isSpotlighted)
    return <Icon name="spotlight" size="small" title={say('participants.video_spotlighted')} />;
  return pinned ? <Icon name="pin" size="small" title={say('participants.video_pinned')} /> : null;
}
