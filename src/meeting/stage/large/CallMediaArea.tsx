/*
 * Picks one video of a participant, a shared screen before the camera, and lays the drawings over
 * it. Whether the picture is mirrored and whether it is shown whole are decided once and handed to
 * the picture and the drawings alike, since strokes would otherwise miss what they point at.
 * Without a track nothing is rendered.
 */
import { useStore } from '@/core/dispatcher';
import { AssetPath } from '@/core/platform';
import { ConferenceCall, type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { AnnotationLayer, useOwnCamerasOut, WhiteboardStore } from '@/meeting/whiteboard';
import { TilePicture } from '../tile/TilePicture';

type Props = {
  participant: ParticipantRecord;
  /** The viewer sees themselves as in a mirror. */
  mirrorVideo: boolean;
};

/** What somebody shows on the stage: the screen they share, else their camera; and what is drawn on it. */
export function CallMediaArea({ participant, mirrorVideo }: Props) {
  const { id, video, isCurrent, multiCamera } = participant;
  const isScreen = Boolean(video?.desktop);
  const shown = video?.desktop ?? video?.camera;
  const board = useStore(WhiteboardStore, () =>
    WhiteboardStore.getVideoWhiteboardId(shown?.track?.videoType, id),
  );
  const canDraw = useStore(ConferenceCall, ConferenceCall.isConversationMode);
  const leads = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const showsOwnCameras = useOwnCamerasOut();
  // Has to stay below the hooks, which React needs in the same order on each render.
  if (!shown?.track) return null;
  const isMirrored = !isScreen && isCurrent && mirrorVideo && !multiCamera;
  const isWhole = isScreen || multiCamera;
  // Drawings on a screen don't depend on useOwnCamerasOut, those on a camera give way to it. The
  // key gives each board a layer with fresh state.
  const drawing = board && (isScreen || !showsOwnCameras) && (
    <AnnotationLayer
      key={board}
      id={board}
      canContribute={canDraw || leads}
      mirrorHorizontally={isMirrored}
      fit={isWhole ? 'contain' : 'cover'}
    />
  );
  // A share of sound alone has a track too, so a still image takes the place of both picture and
  // drawings.
  if (shown.track['media-share'] === 'audioOnly')
    return (
      <img
        className="tile__picture tile__picture--whole"
        src={AssetPath.getPath('/images/sound-wave.png')}
        alt=""
      />
    );
  return (
    <>
      <TilePicture participant={participant} video={shown} isWhole={isWhole} isMirrored={isMirrored} />
      {!shown.buffering && drawing}
    </>
  );
}
