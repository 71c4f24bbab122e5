import { AssetPath } from '@/core/platform';
import type { ParticipantRecord } from '@/meeting/state';
import { TilePicture } from '../tile/TilePicture';

type Props = {
  participant: ParticipantRecord;
  /** The viewer sees themselves as in a mirror. */
  mirrorVideo: boolean;
};

/** What somebody shows on the stage: the screen they share, else their camera. */
export function CallMediaArea({ participant, mirrorVideo }: Props) {
  const { video, isCurrent, multiCamera } = participant;
  const shown = video?.desktop ?? video?.camera;
  if (!shown?.track) return null;
  const isScreen = shown === video?.desktop;
  if (shown.track['media-share'] === 'audioOnly')
    return (
      <img
        className="tile__picture tile__picture--whole"
        src={AssetPath.getPath('/images/sound-wave.png')}
        alt=""
      />
    );
  return (
    <TilePicture
      participant={participant}
      video={shown}
      isWhole={isScreen || multiCamera}
      isMirrored={isCurrent && mirrorVideo && !multiCamera}
    />
  );
}
