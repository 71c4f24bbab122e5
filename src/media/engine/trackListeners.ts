/*
 * Remembers which event managers belong to a track, so that detaching can clean up listeners on
 * both the track and its underlying media track. The weak map lets forgotten tracks be collected.
 */
import { Logger } from '@/core/errors';
import type { ConferencingTrack } from '../conferencing';
import { EventManager, type Listeners } from './EventManager';

/** What hangs on each track, and goes with it. */
const bags = new WeakMap<ConferencingTrack, readonly EventManager[]>();

export function attachTrackListeners(
  track: ConferencingTrack,
  listeners: Listeners,
  mediaTrackListeners?: Listeners,
): void {
  Logger.debug('attachMediaTrackListeners', track.kind, track.usageLabel);
  const held = [new EventManager(track, listeners)];
  if (mediaTrackListeners) held.push(new EventManager(track.mediaTrack, mediaTrackListeners));
  bags.set(track, held);
}

export function detachTrackListeners(track: ConferencingTrack): void {
  Logger.debug('detachMediaTrackListeners', track.kind, track.usageLabel);
  for (const bag of bags.get(track) ?? []) bag.cleanup();
  // With the entry gone, detaching a second time does nothing.
  bags.delete(track);
}
