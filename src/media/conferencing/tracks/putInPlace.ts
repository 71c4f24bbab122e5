import { Platform } from '@/core/platform';

/**
 * One track takes another's place in a stream that is being played. Firefox goes on showing the first picture for as long
 * as it is there. Safari stops where there is none for a moment.
 */
export function putInPlace(stream: MediaStream, previous: MediaStreamTrack, next: MediaStreamTrack): void {
  if (next.kind === 'video' && Platform.engine() === 'gecko') stream.removeTrack(previous);
  stream.addTrack(next);
  stream.removeTrack(previous);
}
