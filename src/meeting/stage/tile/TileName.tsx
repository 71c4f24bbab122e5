/*
 * Puts together the line of words and icons that names a participant on their tile. Most of it
 * follows from flags on the participant record, each of which adds its own icon or text. The name
 * comes from PhoneNumberDisplay, and the quality indicator gets the same name that is shown.
 */
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import { ConnectionQualityIndicator } from '@/meeting/quality';
import type { ParticipantRecord } from '@/meeting/state';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';

type Props = { participant: ParticipantRecord; isCurrentModerator: boolean };

/** Who it is, and what one should know of how they take part. */
export function TileName({ participant, isCurrentModerator }: Props) {
  const say = useMessage();
  // The name depends on the viewer too: the moderator flag goes into the choice of what is
  // displayed. For the viewer's own tile the result gives way to "participants.you".
  const name = useStore(PhoneNumberDisplay, () =>
    PhoneNumberDisplay.displayCallerIdByRole(participant, isCurrentModerator),
  );
  const { isCurrent, isMuted, isViewingOnly, e2ee_enabled } = participant;
  // A muted participant gets a text in an "unseen" span, but not if they only view: their icon's
  // title already tells that no audio is connected.
  return (
    <>
      {e2ee_enabled && <Icon name="lock" size="small" />}
      {participant.video?.desktop && (
        <Icon name="video-arrow-solid" size="small" title={say('stats.screen_sharing')} />
      )}
      {isViewingOnly && (
        <UiMapElement id={UI_MAP_IDS.PARTICIPANT_SECTION__PARTICIPANT_TILE_OVERLAY__VIEW_ONLY}>
          <Icon
            name="view-only"
            size="small"
            title={say('participants.no_audio_connected')}
            className="tile__view-only"
          />
        </UiMapElement>
      )}
      <span className="tile__words fs-exclude">{isCurrent ? <Text id="participants.you" /> : name}</span>
      {isMuted && !isViewingOnly && <span className="unseen">{say('participants.muted')}</span>}
      <ConnectionQualityIndicator
        participant={participant}
        name={isCurrent ? say('participants.you') : name}
      />
    </>
  );
}
