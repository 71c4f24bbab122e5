/*
 * Puts one player together: it makes a `MediaPlayback`, reads its state, and chooses between a
 * notice, a YouTube frame and a `MediaSource` with controls around it. Presses go to the playback,
 * which drives the media element; the element's events go back to the playback and arrive here as
 * new state. The YouTube frame stands outside this circle and gets neither playback nor state. A
 * store can join in through `MediaPlayerStoreSync`, which needs both the store to watch and the
 * actions to report to.
 */
import { type CSSProperties, useEffect, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { classes } from '@/ui/classes';
import { Text } from '@/ui/text';
import { cacheBustedUrl } from './cacheBustedUrl';
import { MediaControlBar, PlayPauseControl, SeekBarControl, SoundAndScreen } from './MediaControls';
import { MediaPlayback } from './MediaPlayback';
import { MediaPlayerStoreSync, type PlayerReports, type PlayerStore } from './MediaPlayerStoreSync';
import { MediaSource, type MediaType } from './MediaSource';
import { MouseIdle } from './MouseIdle';
import { YoutubeFrame } from './YoutubeFrame';
import './media-player.css';

type Props = {
  url: string;
  type: MediaType;
  /** Loads it at once, without playing it; otherwise it is loaded by the first press. */
  autoPlay?: boolean;
  loop?: boolean;
  /**
   * Read at the first render only; `play()` and `playPause()` end the minimized state.
   */
  startMinimized?: boolean;
  /**
   * Takes away the large button over the picture; the one in the bar stays.
   */
  disablePlayButtonOverlay?: boolean;
  /** There is nothing to play yet. */
  processing?: boolean;
  onPreviousTrack?: () => void;
  onNextTrack?: () => void;
  /** Together they let a store drive the player. */
  storeToWatch?: PlayerStore;
  storeActions?: PlayerReports;
  className?: string;
  style?: CSSProperties;
  /**
   * Keeps the bar while the pointer is idle, but not the `media-player--controls` class, which
   * still follows `showControls`.
   */
  alwaysShowControls?: boolean;
  /**
   * The end of a bar that the page has itself, where sound and full screen are put. The player's own bar then comes only
   * where that can't be seen.
   */
  controlsIn?: HTMLElement | null;
  crossOrigin?: 'anonymous' | 'use-credentials';
  /**
   * Called at every `canplay` event, so possibly more than once for the same element.
   */
  getInternalPlayer?: (element: HTMLMediaElement) => void;
};

/** Fills the screen with one element, where the browser can. */
function useFullscreen(root: React.RefObject<HTMLElement | null>) {
  // Starts from the document, because the page may be in full screen already when the player
  // mounts.
  const [isFullscreen, setFullscreen] = useState(() => document.fullscreenElement != null);
  useEffect(() => {
    // Full screen can also end without the button, by the Escape key for example, so the state
    // follows the event and not the press.
    const follow = () => setFullscreen(document.fullscreenElement != null);
    document.addEventListener('fullscreenchange', follow);
    return () => document.removeEventListener('fullscreenchange', follow);
  }, []);
  const toggle = () => {
    // Without a mounted root there is no promise, hence the `?.` below. A refusal by the browser
    // is swallowed: no event comes, and the button stays as it was.
    const change = document.fullscreenElement ? document.exitFullscreen() : root.current?.requestFullscreen();
    void change?.catch(() => undefined);
  };
  // Where the document may not use full screen there is no toggle, and `SoundAndScreen` then draws
  // no button.
  return { isFullscreen, toggle: document.fullscreenEnabled ? toggle : undefined };
}

const Processing = () => (
  <div className="media-player__notice">
    <p className="strong">
      <Text id="media_player.processing" />
    </p>
    <p className="quiet">
      <Text id="media_player.processing.description" />
    </p>
  </div>
);

/** Plays sound, films and streams. Its controls go while somebody watches, and come when the pointer moves. */
export function MediaPlayer(props: Props) {
  const { url, type, autoPlay = true, loop = false, processing = false, alwaysShowControls = false } = props;
  const { storeToWatch, storeActions, onPreviousTrack, onNextTrack, controlsIn } = props;
  const root = useRef<HTMLDivElement>(null);
  // The initializer runs once per mount, so the same playback outlives changes of `url` and other
  // props.
  const [playback] = useState(() => new MediaPlayback(props.startMinimized));
  const state = useStore(playback, playback.getState);
  const { isFullscreen, toggle } = useFullscreen(root);
  // `showControls` turns false only when the pointer idles during playback of something other than
  // audio. A move of the pointer, `pause()` and `stop()` bring it back.
  const { isPlaying, showControls } = state;
  // With `autoPlay` the address is there from the first render although `isPlaying` is still
  // false. Without it, the address stays empty until a press, a seek or a queued request sets
  // `loadUrl`.
  const isReady = state.loadUrl || autoPlay;
  // Both kinds keep their URL without a timestamp; for `hls` this also leaves out the seek bar and
  // shows the live label instead of times.
  const isStreaming = type === 'hls' || type === 'youtube';
  // Whatever has been loaded keeps its address: a new one would start it over.
  const address = useMemo(
    () => (isReady ? cacheBustedUrl(url, !isStreaming) : ''),
    [url, isReady, isStreaming],
  );

  // Stops first, so that position, progress and `loadUrl` are reset before the page changes track.
  // The next one then loads at once only if `autoPlay` is set.
  const goTo = (track: () => void) => () => {
    playback.stop();
    track();
  };
  const element = `media-player__element${state.minimized ? ' media-player__minimized' : ''}`;
  const hasOwnControls = type !== 'youtube';
  // `undefined` means that the page has no bar, `null` that its place isn't there yet. With `null`
  // the player's own bar therefore stays away, and comes only in full screen, where the page's bar
  // lies outside the root element.
  const hasOwnBar = hasOwnControls && !processing && (controlsIn === undefined || isFullscreen);
  // Shared by the player's own bar and the portal into the page's bar, so both show the same
  // state.
  const screen = {
    playback,
    state,
    isFullscreen,
    onFullscreen: type === 'audio' ? undefined : toggle,
  };
  return (
    <div
      ref={root}
      style={props.style}
      className={classes(
        'media-player',
        isFullscreen && 'media-player--fullscreen',
        isReady && 'media-player--ready',
        `media-player--${type}`,
        isPlaying && 'media-player--playing',
        showControls && !processing && 'media-player--controls',
        isStreaming && 'media-player--streaming',
        type !== 'audio' && 'media-player--video',
        props.className,
      )}
    >
      <MouseIdle
        className="media-player__inner"
        active={!Platform.isMobileOrTablet()}
        canHoverLock
        onMouseMove={() => playback.set({ showControls: true })}
        onMouseIdle={() => isPlaying && type !== 'audio' && playback.set({ showControls: false })}
      >
        {processing ? (
          <Processing />
        ) : type === 'youtube' ? (
          <YoutubeFrame url={url} autoPlay={autoPlay} className={element} />
        ) : (
          <MediaSource
            playback={playback}
            type={type}
            address={address}
            loop={loop}
            crossOrigin={props.crossOrigin}
            className={element}
            getInternalPlayer={props.getInternalPlayer}
          />
        )}
        {hasOwnControls &&
          !processing &&
          !isPlaying &&
          !props.disablePlayButtonOverlay &&
          type !== 'audio' && (
            <div className="media-player__play">
              <PlayPauseControl playback={playback} state={state} large />
            </div>
          )}
        {hasOwnBar && (showControls || alwaysShowControls) && (
          <div className="media-player__controls">
            {!isStreaming && <SeekBarControl playback={playback} state={state} />}
            <MediaControlBar
              {...screen}
              isStreaming={isStreaming}
              onPreviousTrack={onPreviousTrack && goTo(onPreviousTrack)}
              onNextTrack={onNextTrack && goTo(onNextTrack)}
            />
          </div>
        )}
      </MouseIdle>
      {controlsIn && createPortal(<SoundAndScreen {...screen} />, controlsIn)}
      {storeToWatch && storeActions && (
        <MediaPlayerStoreSync
          storeToWatch={storeToWatch}
          storeActions={storeActions}
          playback={playback}
          state={state}
        />
      )}
    </div>
  );
}
