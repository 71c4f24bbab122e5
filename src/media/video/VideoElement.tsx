import { memo, type ReactNode, type Ref, useEffect, useRef, useState } from 'react';
import { AssetPath } from '@/core/platform';
import { type VideoOptions, VideoSurface } from './VideoSurface';
import './video-element.css';

type Props = VideoOptions & {
  stream: MediaStream;
  /** What stands there until there is a picture. */
  renderWhileLoading: () => ReactNode;
  muted?: boolean;
  mirrorOwnVideo?: boolean;
  /** Called each time the video can play. */
  onCanPlay?: () => void;
  className?: string;
};

/** The element, drawn once: whatever changes later changes it directly, and nothing interrupts the picture. */
const Surface = memo(
  ({ ref, muted }: { ref: Ref<HTMLVideoElement>; muted: boolean }) => (
    <video
      ref={ref}
      className="video-element__video"
      poster={AssetPath.getPath('/images/pixel.png')}
      playsInline
      muted={muted}
    />
  ),
  () => true,
);

/** Shows a stream: one's own camera, or somebody in the meeting. */
export function VideoElement({
  stream,
  renderWhileLoading,
  muted = false,
  mirrorOwnVideo = false,
  onCanPlay,
  className,
  ...options
}: Props) {
  const element = useRef<HTMLVideoElement>(null);
  const surface = useRef<VideoSurface>(undefined);
  const [isLoading, setLoading] = useState(true);
  const canPlay = useRef(onCanPlay);
  canPlay.current = onCanPlay;

  // biome-ignore lint/correctness/useExhaustiveDependencies: what the video is for doesn't change
  useEffect(() => {
    const video = element.current!;
    surface.current = new VideoSurface(video, options);
    const begin = () => {
      setLoading(false);
      canPlay.current?.();
    };
    video.addEventListener('canplay', begin);
    return () => {
      video.removeEventListener('canplay', begin);
      surface.current?.end();
    };
  }, []);
  useEffect(() => surface.current?.mirror(mirrorOwnVideo), [mirrorOwnVideo]);
  useEffect(() => surface.current?.show(stream), [stream]);

  return (
    <div className={className}>
      <Surface ref={element} muted={muted} />
      {isLoading && renderWhileLoading()}
    </div>
  );
}
