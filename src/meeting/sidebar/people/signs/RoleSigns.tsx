/*
 * Draws the signs beside a person's name from their record and from the conference's spotlight.
 * RoleSigns picks the signs and mounts HandSign while a hand is up; HandSign then asks the
 * toggleHand command whether the viewer gets a button or a plain badge.
 */
import { useStore } from '@/core/dispatcher';
import { toggleHand, useCommand } from '@/meeting/commands';
import { ConferenceCall, type ParticipantRecord } from '@/meeting/state';
import { Badge } from '@/ui/badge/Badge';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

/** A hand is up: whoever may takes it down by a press. */
function HandSign({ participantId }: { participantId: number }) {
  const say = useMessage();
  const look = useCommand(toggleHand, participantId);
  // Without a button the icon has to say what it means; with one, the button's own title and label
  // do.
  const sign = (
    <Badge kind="waiting">
      <Icon name="hand" title={look ? undefined : say('participants.hand_raised')} />
    </Badge>
  );
  if (!look) return sign;
  return (
    <button
      type="button"
      className="people__hand"
      title={say('participants.hand_raised_selectable')}
      aria-label={say('participants.hand_raised_selectable')}
      onClick={() => toggleHand.press(participantId)}
    >
      {sign}
    </button>
  );
}

/** Who leads, who has a hand up, and who was put on the stage. */
export function RoleSigns({ participant }: { participant: ParticipantRecord }) {
  const say = useMessage();
  const { id, isModerator, handRaised, pinned } = participant;
  // The spotlight is kept as one id for the conference, not on the person, so it is compared here.
  // It wins over a pin: somebody who is both shows the spotlight alone.
  const isSpotlighted = useStore(ConferenceCall, () => ConferenceCall.getSpotlightedParticipantId() === id);
  return (
    <>
      {isModerator && <Icon name="moderator" size="small" title={say('participants.moderator')} />}
      {isSpotlighted ? (
        <Icon name="spotlight" size="small" title={say('participants.video_spotlighted')} />
      ) : (
        pinned && <Icon name="pin" size="small" title={say('participants.video_pinned')} />
      )}
      {handRaised && <HandSign participantId={id} />}
    </>
  );
}
