import { memo, useEffect, useRef, useState } from 'react';
import { ConferenceCall, type ParticipantRecord } from '@/meeting/state';
import { TileDrawing } from '@/meeting/whiteboard';
import { classes } from '@/ui/classes';
import { Tile } from '@/ui/tile/Tile';
import { AudioLevelMeter } from './AudioLevelMeter';
import { ConnectionNote } from './ConnectionNote';
import { HandSign } from './HandSign';
import { ParticipantTileOverlay } from './ParticipantTileOverlay';
import { ReactionImage } from './ReactionImage';
import { TileName } from './TileName';
import { TilePicture } from './TilePicture';
import './participant-tile.css';

type Props = {
  participant: ParticipantRecord;
  /** A sign that they gave, for a few seconds. */
  reaction?: { readonly uuid?: string | undefined; readonly emoji: string };
  isCurrentModerator: boolean;
  /** The service sends pictures, and the viewer wants them. */
  isVideoShown: boolean;
  /** People know themselves from the mirror. */
  mirrorOwnVideo: boolean;
};

/** The pointer at the tile: a mouse that rests there, or a finger, which never says that it is gone. */
function usePointer() {
  const [pointer, setPointer] = useState<'mouse' | 'finger'>();
  useEffect(() => {
    if (pointer !== 'finger') return undefined;
    return ConferenceCall.listen('CHANGE', () => {
      if (!ConferenceCall.isControlsVisible()) setPointer(undefined);
    });
  }, [pointer]);
  return [pointer, setPointer] as const;
}

/** A person in the room. Only what changes about them draws their tile anew. */
export const ParticipantTile = memo(
  ({ participant, reaction, isCurrentModerator, isVideoShown, mirrorOwnVideo }: Props) => {
    const tile = useRef<HTMLElement>(null);
    const [pointer, setPointer] = usePointer();
    const { id, name, picture_url, e164_ani, isCurrent, isMuted, isViewingOnly, multiCamera } = participant;
    const camera = isVideoShown ? participant.video?.camera : undefined;
    return (
      <Tile
        ref={tile}
        className={classes('participant-tile', isCurrent && 'participant-tile--own')}
        name={name}
        label={<TileName participant={participant} isCurrentModerator={isCurrentModerator} />}
        face={picture_url}
        e164_ani={e164_ani}
        muted={isViewingOnly ? undefined : isMuted}
        speaking={participant.activeSpeaker && !isMuted}
        picture={
          camera && (
            <>
              <TilePicture
                participant={participant}
                video={camera}
                isMirrored={isCurrent && mirrorOwnVideo && !multiCamera}
                isWhole={multiCamera}
              />
              {camera.track && !camera.buffering && (
                <TileDrawing
                  participantId={id}
                  videoType={camera.track.videoType}
                  mirrorHorizontally={isCurrent && mirrorOwnVideo && !multiCamera}
                  fit={multiCamera ? 'contain' : 'cover'}
                />
              )}
            </>
          )
        }
        signs={participant.handRaised && <HandSign participantId={id} />}
        chosen={Boolean(pointer)}
        actions={pointer && <ParticipantTileOverlay participantId={id} isCurrent={isCurrent} />}
        onPointerEnter={({ pointerType }) => pointerType === 'mouse' && setPointer('mouse')}
        onPointerLeave={({ pointerType }) => pointerType === 'mouse' && setPointer(undefined)}
        onClick={({ nativeEvent }) => {
          // a tap brings and hides the room's controls, and the tile's own with them. Not every browser says what clicked
          if (((nativeEvent as Partial<PointerEvent>).pointerType ?? pointer) !== 'mouse')
            setPointer(ConferenceCall.isControlsVisible() ? undefined : 'finger');
        }}
      >
        <ConnectionNote participant={participant} />
        {!isMuted && <AudioLevelMeter participantId={id} tile={tile} />}
        {reaction && <ReactionImage key={reaction.uuid} emoji={reaction.emoji} />}
      </Tile>
    );
  },
);
