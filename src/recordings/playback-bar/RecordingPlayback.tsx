/*
 * Draws the controls for one sound, or buttons for its films when there are further files.
 * `usePlayback` owns the audio element and the state; this component only picks the controls that
 * fit the state and hands clicks to `play`, `pause`, `stop` and `seek`. Before the first play
 * there is a button with words, afterwards small icons and, unless `minimal` is set, a slider with
 * the time.
 */
import type { CSSProperties } from 'react';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { isVideoFile } from '@/ui/formats';
import { Text, useMessage } from '@/ui/text';
import { type PlaybackOptions, usePlayback } from './usePlayback';
import './playback-bar.css';

/** A further file of a recording, its film for one. */
export interface RecordingExtra {
  readonly filename: string;
}

type Props<E extends RecordingExtra> = PlaybackOptions & {
  id?: string;
  /** Nothing but play and pause. */
  minimal?: boolean;
  /** Where there are any, they are offered in place of the sound. */
  recordingExtras?: readonly E[];
  /**
   * Gets the very object from `recordingExtras`, in the caller's own type, which is why the
   * component is generic.
   */
  onViewVideo?: (extra: E) => void;
};

/** Plays a sound where it stands: a button that grows into a line with its place in the sound. */
export function RecordingPlayback<E extends RecordingExtra>({
  id,
  minimal = false,
  recordingExtras = [],
  onViewVideo,
  ...options
}: Props<E>) {
  const say = useMessage();
  // `seek` wants a share from 0 to 1 while the slider runs from 0 to 100, so 50 on the slider is
  // handed on as 0.5.
  const { state, play, pause, stop, seek } = usePlayback(options);
  // With `autoplay` the play button stays away until `wasEverPaused` is set; a refused start sets
  // it too when errors are ignored, so that there is something to press.
  const { isPlaying, isExpanded, isDisabled, wasEverPaused, percentPlayed, time } = state;
  // Any further file takes the sound's controls away, even one that isn't a film and gets no
  // button.
  const hasSound = !isDisabled && recordingExtras.length === 0;
  return (
    <div id={id} className="recording__playback playback-bar">
      {recordingExtras
        .filter(({ filename }) => isVideoFile(filename))
        .map((extra) => (
          <Button
            key={extra.filename}
            look="tertiary"
            size="small"
            icon="video-camera"
            onClick={() => onViewVideo?.(extra)}
          >
            <Text id="recordings.play" />
          </Button>
        ))}
      {hasSound && isPlaying && (
        <IconButton icon="pause" size="small" label={say('media_player.pause')} onClick={pause} />
      )}
      {hasSound &&
        !isPlaying &&
        (!options.autoplay || wasEverPaused) &&
        (isExpanded ? (
          <IconButton icon="play" size="small" label={say('recordings.play')} onClick={play} />
        ) : (
          <Button look="tertiary" size="small" icon="play" onClick={play}>
            <Text id="recordings.play" />
          </Button>
        ))}
      {hasSound && isExpanded && !minimal && (
        <>
          <IconButton icon="stop" size="small" label={say('document_controls.stop')} onClick={stop} />
          <input
            type="range"
            className="playback-bar__position"
            min={0}
            max={100}
            value={percentPlayed}
            aria-label={say('media_player.position')}
            aria-valuetext={time}
            style={{ '--played': `${percentPlayed}%` } as CSSProperties}
            onChange={({ target }) => seek(target.valueAsNumber / 100)}
          />
          <span className="small quiet playback-bar__time">{time}</span>
        </>
      )}
    </div>
  );
}
