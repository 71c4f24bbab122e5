/*
 * Publishes handles for the console, through which the engine's two channels and their tracks can
 * be read. They are getters, so a value is looked up when somebody asks for it, and a conference
 * joined later is found without registering again.
 */
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import type { ConferencingTrack } from '../conferencing';
import { registerDebugHandle } from '../devices/debugHandle';
import type { CallRunner } from './CallRunner';

/**
 * Asked at each reading, so a change of the flag counts at once.
 */
const isShown = () => Platform.isDevelopmentMode() || Features.enabled('FEATURE_FLAG_RECORDER_MODE');

/** One line about a track. */
function trackInfo(track: ConferencingTrack): string {
  const { local, endpointId, conference, kind, usageLabel, label, muted, disposed, active } = track;
  const name = conference?.getParticipant(endpointId ?? '')?.displayName ?? '';
  // '?' stands for an empty label and '*' for a track that isn't muted; 'disposed' wins over
  // 'active'.
  return [
    local ? 'local' : `${endpointId}/${name}`,
    kind,
    usageLabel,
    label || '?',
    muted ? 'muted' : '*',
    conference?.name ?? 'n/a',
    disposed ? 'disposed' : active ? 'active' : 'inactive',
  ].join(' - ');
}

/** Lets recorders, and those who look into a call, reach the engine from the console. */
export function publishDebugHandles(video: object, { main, content }: CallRunner): void {
  const read = (get: () => unknown): PropertyDescriptor => ({ configurable: true, get });
  // A channel without a conference adds an empty list, so `tracks` also works before and between
  // calls.
  const conferences = () => [main, content].flatMap(({ conference }) => conference?.conference ?? []);
  registerDebugHandle(
    {
      video: read(() => (isShown() ? video : undefined)),
      conference: read(() => (isShown() ? main.conference?.conference : undefined)),
      content: read(() => (Platform.isDevelopmentMode() ? content.conference?.conference : undefined)),
      tracks: read(() =>
        conferences().flatMap((conference) => [
          ...conference.getLocalTracks(),
          ...conference.getParticipants().flatMap((participant) => participant.getTracks()),
        ]),
      ),
    },
    { trackInfo },
  );
}
