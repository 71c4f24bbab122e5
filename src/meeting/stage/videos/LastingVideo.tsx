import { type ReactNode, useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { VideoType } from '@/core/constants';
import { VideoActions } from '@/media';
import { classes } from '@/ui/classes';
import type { ShownVideo } from './VideoPool';
import { VideoPoolContext } from './VideoPoolContext';

type Props = ShownVideo & {
  className?: string;
  /** What stands there until there is a picture. */
  children?: ReactNode;
  onCanPlay?: () => void;
};

/** How long a picture may take before its sender hears that it doesn't arrive. */
const PATIENCE_MS = 8_000;

/** Tells the sender that their picture doesn't arrive: once for a screen, for a camera again and again until it does. */
function useMissingPicture(isMissing: boolean, participantId: number, type: VideoType | undefined): void {
  useEffect(() => {
    if (!isMissing) return undefined;
    let hasTold = false;
    const timer = setInterval(() => {
      // browsers may leave the videos of a hidden page alone
      if (document.hidden) return;
      if (type === VideoType.DESKTOP) {
        clearInterval(timer);
        VideoActions.contentNotStarting(participantId);
      } else {
        hasTold = true;
        VideoActions.videoNotWorking(participantId);
      }
    }, PATIENCE_MS);
    return () => {
      clearInterval(timer);
      if (hasTold) VideoActions.videoWorking(participantId);
    };
  }, [isMissing, participantId, type]);
}

/** A place in which a participant's video is shown. The video itself outlasts it. */
export function LastingVideo({
  participantId,
  track,
  isSelf,
  isMirrored,
  className,
  children,
  onCanPlay,
}: Props) {
  const pool = useContext(VideoPoolContext);
  const host = useRef<HTMLDivElement>(null);
  const [isPlaying, setPlaying] = useState(false);
  const canPlay = useRef(onCanPlay);
  canPlay.current = onCanPlay;
  useLayoutEffect(() => {
    setPlaying(false);
    return pool?.show(host.current!, { participantId, track, isSelf, isMirrored }, () => {
      setPlaying(true);
      canPlay.current?.();
    });
  }, [pool, participantId, track, isSelf, isMirrored]);
  useMissingPicture(!isPlaying && !isSelf, participantId, track.videoType);
  return (
    <div className={classes('lasting-video__place', className)}>
      {!isPlaying && children}
      <div ref={host} className="lasting-video__host" />
    </div>
  );
}
