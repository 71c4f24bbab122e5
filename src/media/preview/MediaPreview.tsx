import { type ReactNode, useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { type PreviewOptions, PreviewStreams, type Previews } from './PreviewStreams';

export interface MediaPreviews extends Previews {
  /** Tries the devices again. During a call there is no such way. */
  readonly onRetry?: () => void;
}

type Props = PreviewOptions & {
  /** Draws whatever shows the streams; it never stops them. */
  children: (previews: MediaPreviews) => ReactNode;
};

/** Opens camera and microphone for as long as a device screen is there, and hands it the streams. */
export function MediaPreview({ children, ...options }: Props) {
  const [streams] = useState(() => new PreviewStreams());
  useEffect(() => streams.setOptions(options));
  useEffect(() => streams.start(), [streams]);
  const previews = useStore(streams, streams.get);
  return children({ ...previews, ...(!options.inCall && { onRetry: streams.retry }) });
}
