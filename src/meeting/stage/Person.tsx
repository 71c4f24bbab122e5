/*
 * Looks one person up by id and turns their record into a Tile: name, face, picture, and the signs
 * for a muted microphone, speech and a raised hand.
 */
import { useStore } from '@/core/dispatcher';
import { VideoElement } from '@/media/screens';
import { ParticipantStore } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { Loading } from '@/ui/loading/Loading';
import { useMessage } from '@/ui/text';
import { Tile } from '@/ui/tile/Tile';

/**
 * Kept outside the component, so VideoElement gets the same function on every render.
 */
const waiting = () => <Loading centered />;

/** Somebody in the room, with what they send. */
export function Person({ id }: { id: number }) {
  const say = useMessage();
  const person = useStore(ParticipantStore, () => ParticipantStore.get(id));
  if (!person) return null;
  // A shared screen goes before the camera. The choice is made before buffering is looked at, so a
  // screen that buffers leaves the tile without a picture instead of falling back to the camera.
  const { track, buffering } = person.video?.desktop ?? person.video?.camera ?? {};
  const hand = person.handRaised && (
    <span className="tile__hand" title={say('button_bar.raise_hand')}>
      <Icon name="hand" size="small" title={say('button_bar.raise_hand')} />
    </span>
  );
  // The key is the kind of video, so a change from camera to screen mounts a new VideoElement.
  return (
    <Tile
      name={person.name}
      label={
        <>
          {person.name}
          {person.isMuted && <span className="unseen"> {say('button_bar.muted')}</span>}
        </>
      }
      face={person.picture_url}
      picture={
        track &&
        !buffering && (
          <VideoElement
            key={track.videoType}
            className="tile__picture"
            stream={track.stream}
            renderWhileLoading={waiting}
            muted
            isSelf={person.isCurrent}
            mirrorOwnVideo={person.isCurrent}
          />
        )
      }
      muted={person.isMuted}
      speaking={person.activeSpeaker}
      signs={hand}
    />
  );
}
