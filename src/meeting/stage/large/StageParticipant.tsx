/*
 * Puts one participant on the stage as a large tile, with their shared screen or camera as its
 * picture and signs, notes and reactions over it. The record comes in as a prop, while reactions
 * and the size of the whiteboard are read from their stores. A shared screen changes the look
 * most: it can give the tile its shape, and without a pin it replaces the usual naming with a line
 * that says who presents.
 */
import { type CSSProperties, useRef } from 'react';
import { UnreadMessages } from '@/chat';
import { VideoType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import type { ParticipantRecord } from '@/meeting/state';
import { WhiteboardStore } from '@/meeting/whiteboard';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { Tile } from '@/ui/tile/Tile';
import { AudioLevelMeter } from '../tile/AudioLevelMeter';
import { ConnectionNote } from '../tile/ConnectionNote';
import { HandSign } from '../tile/HandSign';
import { ReactionImage } from '../tile/ReactionImage';
import { TileName } from '../tile/TileName';
import { CallMediaArea } from './CallMediaArea';
import { ParticipantInfo } from './ParticipantInfo';
import { SpotlightAlert } from './SpotlightAlert';
import './stage-participant.css';

type Props = {
  participant: ParticipantRecord;
  spotlightedParticipantId?: number | null;
  isCurrentModerator: boolean;
  /** Whether the camera's picture is shown, and not only a shared screen. */
  isVideoShown: boolean;
  mirrorVideo: boolean;
};

/** The participant on the stage: with what they show, or as a person. */
export function StageParticipant({
  participant,
  spotlightedParticipantId,
  isCurrentModerator,
  isVideoShown,
  mirrorVideo,
}: Props) {
  const { id, name, picture_url, e164_ani, isCurrent, isMuted, isViewingOnly, handRaised, video } =
    participant;
  // Handed to AudioLevelMeter, which thereby gets at the tile's element without a render of this
  // component.
  const tile = useRef<HTMLElement>(null);
  // Reactions are announced by an event of their own, which has to be named here.
  const reaction = useStore(UnreadMessages, () => UnreadMessages.getReaction(id), {
    event: 'PARTICIPANT_REACTION_EVENT',
  });
  const isSharing = Boolean(video?.desktop?.track);
  // what can be drawn on it has its shape
  const shape = useStore(WhiteboardStore, () => {
    // Gives a shape only while a screen is shared and its board has been resized; a board of 1600
    // × 900 gives 1.78. Otherwise the result is undefined, which leaves out both the class and the
    // CSS variable.
    const board = isSharing && WhiteboardStore.getVideoWhiteboardId(VideoType.DESKTOP, id);
    if (!board || !WhiteboardStore.hasResized(board)) return undefined;
    const { width, height } = WhiteboardStore.getSize(board);
    return width / height;
  });
  // True only for the viewer's own tile, because the alert speaks to the person who is
  // spotlighted.
  const isSpotlighted = isCurrent && spotlightedParticipantId === id;
  // A shared screen is shown even if isVideoShown is false, which holds back cameras alone.
  // Someone who only views gets no microphone state at all, rather than a muted one. The key on
  // the reaction's uuid mounts the image anew when the same emoji comes twice.
  return (
    <Tile
      ref={tile}
      className={classes(
        'stage-participant',
        isSharing && 'stage-participant--shares',
        shape !== undefined && 'stage-participant--shaped',
        isSharing && !participant.pinned && 'stage-participant--unnamed',
      )}
      style={{ '--shape': shape } as CSSProperties}
      name={name}
      face={picture_url}
      e164_ani={e164_ani}
      label={<TileName participant={participant} isCurrentModerator={isCurrentModerator} />}
      muted={isViewingOnly ? undefined : isMuted}
      picture={
        (video?.desktop ?? (isVideoShown ? video?.camera : undefined)) && (
          <CallMediaArea participant={participant} mirrorVideo={mirrorVideo} />
        )
      }
      signs={
        <>
          {handRaised && <HandSign participantId={id} />}
          <ParticipantInfo
            participant={participant}
            spotlightedParticipantId={spotlightedParticipantId}
            isCurrentModerator={isCurrentModerator}
          />
        </>
      }
    >
      {isSharing && !participant.pinned && (
        <p className="stage-participant__by fs-exclude">
          <Icon name="video-arrow-solid" size="small" />
          <Text
            id="stage.presents"
            values={{ name: PhoneNumberDisplay.displayCallerIdByRole(participant, isCurrentModerator) }}
          />
        </p>
      )}
      <ConnectionNote participant={participant} />
      {!isMuted && <AudioLevelMeter participantId={id} tile={tile} />}
      {reaction && <ReactionImage key={reaction.uuid} emoji={reaction.emoji} />}
      <SpotlightAlert key={id} display={isSpotlighted} />
    </Tile>
  );
}
