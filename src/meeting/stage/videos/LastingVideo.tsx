import { type ReactNode, useContext, useLayoutEffect, useRef, useState } from 'react';
import { classes } from '@/ui/classes';
import type { ShownVideo } from './VideoPool';
import { VideoPoolContext } from './VideoPoolContext';

type Props = ShownVideo & {
  className?: string;
  /** What stands there until there is a picture. */
  children?: ReactNode;
  onCanPlay?: () => void;
};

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
  return (
    <div className={classes('lasting-video__place', className)}>
      {!isPlaying && children}
      <div ref={host} className="lasting-video__host" />
    </div>
  );
}
