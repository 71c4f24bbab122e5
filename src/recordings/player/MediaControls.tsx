/*
 * Draws the controls of a player: a play button, a seek bar, a sound slider with its mute and full
 * screen buttons, and the bar that lines them up. The components keep no playback state of their
 * own. They show the `PlaybackState` handed to them and call `MediaPlayback`, whose change returns
 * to them as a new `state`. Several of its methods go to `onClick` without a wrapper, which works
 * because they are arrow function fields that keep their `this`.
 */
import { type CSSProperties, use } from 'react';
import { secondsToTime } from '@/core/formats';
import { IconButton } from '@/ui/button/IconButton';
import { Text, useMessage } from '@/ui/text';
import type { MediaPlayback, PlaybackState } from './MediaPlayback';
import { MouseIdleControlsContext } from './MouseIdle';

type Props = { playback: MediaPlayback; state: PlaybackState };

/**
 * The icon follows `isPlaying`, which `playPause` flips before the media element has reacted, so
 * the button answers at once. If the browser refuses to play, `pause()` sets it back.
 */
export function PlayPauseControl({ playback, state, large }: Props & { large?: boolean }) {
  const say = useMessage();
  return (
    <IconButton
      icon={state.isPlaying ? 'pause' : 'play'}
      size={large ? 'large' : 'small'}
      label={say(state.isPlaying ? 'media_player.pause' : 'media_player.play')}
      onClick={playback.playPause}
    />
  );
}

/** How much is loaded, and where it plays; a place to go to by pointer or arrow keys. */
export function SeekBarControl({ playback, state }: Props) {
  const say = useMessage();
  // Moving the bar also loads the file, since `seekTo` sets `loadUrl`.
  const { currentTime, duration, progress } = state;
  // A duration can be NaN before the metadata is there, infinite for a live stream, and 0 after
  // `stop()`. The range input needs a real maximum and `share` divides by it, so 0.1 takes its
  // place: at time 0 that gives 0%, not NaN.
  const end = Number.isFinite(duration) && duration > 0 ? duration : 0.1;
  const share = (seconds: number) => `${Math.min(100, (seconds / end) * 100)}%`;
  return (
    <input
      type="range"
      className="media-player__seek"
      min={0}
      max={end}
      step="any"
      value={Math.min(currentTime, end)}
      aria-label={say('media_player.position')}
      aria-valuetext={secondsToTime(currentTime)}
      style={{ '--played': share(currentTime), '--loaded': share(progress) } as CSSProperties}
      onChange={({ target }) => playback.seekTo(target.valueAsNumber)}
      onKeyDown={(event) => {
        // Other keys find no step here and stay with the browser. With an end of 60, ArrowRight at
        // 58 asks for 63 and gets 60; ArrowLeft at 3 asks for -2 and gets 0.
        const step = { ArrowRight: 5, ArrowLeft: -5 }[event.key];
        if (!step) return;
        event.preventDefault();
        playback.seekTo(Math.min(end, Math.max(0, currentTime + step)));
      }}
    />
  );
}

type ScreenProps = Props & {
  isFullscreen: boolean;
  /**
   * Undefined where full screen isn't on offer; the button is then left out.
   */
  onFullscreen: (() => void) | undefined;
};

/** How loud it is, and how large. */
export function SoundAndScreen({ playback, state, isFullscreen, onFullscreen }: ScreenProps) {
  const say = useMessage();
  // Muting sets `volume` to 0 as well, so the slider drops to its left end and comes back on
  // unmuting.
  const { volume, isMuted } = state;
  return (
    <>
      <span className="media-player__sound">
        <IconButton
          icon={isMuted ? 'volume-mute' : 'volume-up'}
          size="small"
          label={say(isMuted ? 'media_player.unmute' : 'media_player.mute')}
          onClick={playback.muteUnmute}
        />
        <input
          type="range"
          className="media-player__volume"
          min={0}
          max={1}
          step={0.05}
          value={volume}
          aria-label={say('media_player.volume')}
          style={{ '--played': `${volume * 100}%` } as CSSProperties}
          onChange={({ target }) => playback.setVolume(target.valueAsNumber)}
        />
      </span>
      {onFullscreen && (
        <IconButton
          icon={isFullscreen ? 'compress' : 'expand'}
          size="small"
          label={say(isFullscreen ? 'media_player.leave_fullscreen' : 'media_player.fullscreen')}
          onClick={onFullscreen}
        />
      )}
    </>
  );
}

type BarProps = ScreenProps & {
  isStreaming: boolean;
  onPreviousTrack: (() => void) | undefined;
  onNextTrack: (() => void) | undefined;
};

/** The line of controls under what plays. */
export function MediaControlBar({ isStreaming, onPreviousTrack, onNextTrack, ...screen }: BarProps) {
  // `screen` is what remains after the bar's own three props, and goes on whole to
  // `SoundAndScreen`.
  const { playback, state } = screen;
  const say = useMessage();
  // Under an active `MouseIdle` with `canHoverLock`, these handlers keep the pointer from counting
  // as idle while it is over the bar. Elsewhere the object is empty and the spread adds nothing.
  const lock = use(MouseIdleControlsContext);
  const { currentTime, duration, isPlaying } = state;
  return (
    <div className="media-player__bar" {...lock}>
      {onPreviousTrack && !isPlaying && (
        <IconButton
          icon="step-backward"
          size="small"
          label={say('media_player.previous')}
          onClick={onPreviousTrack}
        />
      )}
      <PlayPauseControl playback={playback} state={state} />
      {onNextTrack && !isPlaying && (
        <IconButton icon="step-forward" size="small" label={say('media_player.next')} onClick={onNextTrack} />
      )}
      <span className="small media-player__time">
        {isStreaming ? (
          <Text id="media_player.live" />
        ) : (
          `${secondsToTime(currentTime)} / ${secondsToTime(Number.isFinite(duration) ? duration : 0)}`
        )}
      </span>
      <SoundAndScreen {...screen} />
    </div>
  );
}
