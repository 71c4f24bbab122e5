import { memo, type ReactNode, useEffect, useState, useSyncExternalStore } from 'react';
import { createPortal } from 'react-dom';
import { VideoType } from '@/core/constants';
import { VideoElement } from '@/media/screens';
import { type PooledVideo, type ShownVideo, VideoPool } from './VideoPool';
import { VideoPoolContext } from './VideoPoolContext';
import './lasting-video.css';

const nothing = () => null;

/** A picture that is drawn anew only for another stream: where it is shown is not its business. */
const PooledPicture = memo(({ pooled, video }: { pooled: PooledVideo; video: ShownVideo }) => {
  const { participantId, track, isSelf, isMirrored } = video;
  return (
    <VideoElement
      className="lasting-video__element"
      stream={track.stream}
      isSelf={isSelf}
      mirrorOwnVideo={isMirrored}
      participantId={participantId}
      videoType={track.videoType ?? VideoType.CAMERA}
      checkResolution
      measureOrientation
      captureFrames={!isSelf}
      muted
      renderWhileLoading={nothing}
      onCanPlay={() => {
        pooled.isPlaying = true;
        pooled.onPlay?.();
      }}
    />
  );
});

/** Keeps the video elements of everything below it, whatever happens to the layout. */
export function LastingVideos({ children }: { children: ReactNode }) {
  const [pool] = useState(() => new VideoPool());
  useEffect(() => () => pool.end(), [pool]);
  const videos = useSyncExternalStore(pool.subscribe, pool.getAll);
  return (
    <VideoPoolContext value={pool}>
      {children}
      {videos.map((pooled) =>
        createPortal(<PooledPicture pooled={pooled} video={pooled.video} />, pooled.node, pooled.key),
      )}
    </VideoPoolContext>
  );
}
