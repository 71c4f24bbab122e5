import { VideoType } from '@/core/constants';
import type { ParticipantRecord, ParticipantVideoEntry } from '@/meeting/state';
import { classes } from '@/ui/classes';
import { Loading } from '@/ui/loading/Loading';
import { TileFace } from '@/ui/tile/TileFace';
import { LastingVideo } from '../videos/LastingVideo';

type Props = {
  participant: ParticipantRecord;
  video: ParticipantVideoEntry;
  isMirrored?: boolean;
  /** Shows all of it, however it is shaped: screens, and several cameras in one picture. */
  isWhole?: boolean;
  onCanPlay?: () => void;
};

/** A person whose picture isn't there yet looks as they do without one; a screen has no face. */
function Waiting({ participant, isScreen }: { participant: ParticipantRecord; isScreen: boolean }) {
  const { name, picture_url, e164_ani } = participant;
  if (isScreen)
    return (
      <span className="tile__waiting">
        <Loading wrapper={false} />
      </span>
    );
  return (
    <span className="tile__waiting tile--off">
      <TileFace name={name} src={picture_url} e164_ani={e164_ani} />
    </span>
  );
}

/** A participant's camera or screen: its last frame while the picture is held up. */
export function TilePicture({ participant, video, isMirrored = false, isWhole, onCanPlay }: Props) {
  const { track, buffering, frame } = video;
  const className = classes('tile__picture', isWhole && 'tile__picture--whole');
  if (buffering && frame)
    return <img className={classes(className, 'tile__picture--still')} src={frame} alt="" />;
  const waiting = <Waiting participant={participant} isScreen={track?.videoType === VideoType.DESKTOP} />;
  if (!track || buffering) return <div className={className}>{waiting}</div>;
  return (
    <LastingVideo
      className={className}
      participantId={participant.id}
      track={track}
      isSelf={participant.isCurrent && track.videoType !== VideoType.DESKTOP}
      isMirrored={isMirrored}
      onCanPlay={onCanPlay}
    >
      {waiting}
    </LastingVideo>
  );
}
