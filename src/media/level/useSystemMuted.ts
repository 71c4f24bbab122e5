import { useCallback, useSyncExternalStore } from 'react';

/** Whether the system, not the viewer, has muted the stream's microphone. Nothing without a microphone. */
export function useSystemMuted(stream: MediaStream | null | undefined): boolean | undefined {
  const [track] = stream?.getAudioTracks() ?? [];
  const subscribe = useCallback(
    (redraw: () => void) => {
      track?.addEventListener('mute', redraw);
      track?.addEventListener('unmute', redraw);
      return () => {
        track?.removeEventListener('mute', redraw);
        track?.removeEventListener('unmute', redraw);
      };
    },
    [track],
  );
  return useSyncExternalStore(subscribe, () => track?.muted);
}
