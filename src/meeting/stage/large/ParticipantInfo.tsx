/*
 * Marks a pinned participant with a sign that tells a spotlight from the viewer's own pin, and
 * offers a button that undoes whichever of the two it is.
 */
import {
  ConferenceCall,
  ConferenceCallActions,
  ParticipantActions,
  type ParticipantRecord,
} from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';

type Props = {
  participant: ParticipantRecord;
  spotlightedParticipantId?: number | null;
  isCurrentModerator: boolean;
};

/** Why somebody stays on the stage, and the way to let them go. */
export function ParticipantInfo({
  participant,
  spotlightedParticipantId: spotlighted,
  isCurrentModerator,
}: Props) {
  const say = useMessage();
  if (!participant.pinned) return null;
  // Null, undefined and 0 all count as no spotlight, and the pin is then put down to the viewer.
  const reason = spotlighted ? 'participants.user_spotlighted_by_mod' : 'participants.user_pinned_by_you';
  // A spotlight is lifted by the id from the props, a pin by the id of the participant shown.
  const release = () => {
    if (spotlighted)
      ConferenceCallActions.unspotlightParticipant(ConferenceCall.getParticipantId() ?? 0, spotlighted);
    else ParticipantActions.unpinParticipant(participant.id);
  };
  // The button for a pin is there for whoever sees it, the one for a spotlight only for a
  // moderator.
  return (
    <span className="tile__name participant-info" title={say(reason)}>
      <Icon name={spotlighted ? 'spotlight' : 'pin'} size="small" title={say(reason)} />
      {(!spotlighted || isCurrentModerator) && (
        <button type="button" className="link" onClick={release}>
          <Text id={spotlighted ? 'participants.remove_spotlight' : 'participants.unpin'} />
        </button>
      )}
    </span>
  );
}
