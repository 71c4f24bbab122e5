/*
 * Lays a button over the video when the browser has restricted autoplay, and nothing otherwise.
 * The state comes from outside, and a press only calls back: a muted stream is given its sound, a
 * blocked one is started.
 */
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import type { AutoplayState } from './StreamPlayback';

type Props = { autoplayState: AutoplayState | undefined; unmutePlayer(): void; unpausePlayer(): void };

/** What one press brings that the browser doesn't allow without: the sound, or the stream itself. */
export function AutoplayOverlay({ autoplayState, unmutePlayer, unpausePlayer }: Props) {
  const say = useMessage();
  if (autoplayState === 'muted')
    return (
      <button type="button" id="unmutingAudioOverlay" className="live-stream__overlay" onClick={unmutePlayer}>
        <Icon name="volume-mute" />
        <span>
          <Text id="live_stream.hls_player.muted" />
        </span>
      </button>
    );
  if (autoplayState === 'blocked')
    return (
      <button
        type="button"
        id="startPlayOverlay"
        className="live-stream__overlay live-stream__overlay--play"
        aria-label={say('media_player.play')}
        onClick={unpausePlayer}
      >
        <Icon name="play" size="large" />
      </button>
    );
  // This covers "playing" as well as undefined, when nothing has been reported yet.
  return null;
}
