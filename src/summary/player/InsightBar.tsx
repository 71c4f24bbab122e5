/*
 * Draws the bar on which a recording is played and searched through, with markers for the
 * sentences that stand out. `InsightBar` has the button and the times, `Lane` turns presses and
 * keys into seeks, and `InsightKey` explains the signs. Position and length come from
 * `RecordingPlayerStore`, and each seek goes out through `RecordingPlayerActions`, so the bar
 * keeps no position of its own.
 */
import { type CSSProperties, type KeyboardEvent, type MouseEvent, memo, type Ref, useMemo } from 'react';
import { useStore } from '@/core/dispatcher';
import { secondsToTime } from '@/core/formats';
import { Button } from '@/ui/button/Button';
import { classes } from '@/ui/classes';
import { Text, useMessage } from '@/ui/text';
import {
  RecordingPlayerActions,
  RecordingPlayerStore,
  TranscriptionSegmentActions,
  TranscriptionSegmentStore,
} from '../state';
import { segmentAt } from '../transcript';
import { type Marker, markersOf, placeOf } from './insights';

/**
 * Made to compare cheaply under `memo`: a marker keeps its identity as long as the list does, and
 * the place is a string. When another sentence is heard, only the signs whose `isCurrent` changes
 * are drawn again.
 */
type MarkerProps = { marker: Marker; x: string; isCurrent: boolean };

/** Rises where people were glad, falls where they were worried, a ring where they asked. */
const InsightMarker = memo(function InsightMarker({
  marker: { key, type, segment },
  x,
  isCurrent,
}: MarkerProps) {
  // `data-marker` is how `press` in the lane knows which sign was hit, so it has to equal the
  // marker's key.
  return (
    <i
      className={classes('marker', type, isCurrent && 'current')}
      style={{ '--at': x } as CSSProperties}
      title={`${segment.participant_name}: ${segment.hypothesis}`}
      data-marker={key}
    />
  );
});

/** Where somebody goes from here by the keyboard, in seconds. */
const STEPS: Readonly<Record<string, number>> = {
  ArrowRight: 5,
  ArrowUp: 5,
  ArrowLeft: -5,
  ArrowDown: -5,
  PageUp: 60,
  PageDown: -60,
};

function Lane() {
  const say = useMessage();
  const [selected, length, second] = useStore(RecordingPlayerStore, () => [
    RecordingPlayerStore.selected,
    RecordingPlayerStore.length,
    Math.floor(RecordingPlayerStore.currentTime),
  ]);
  const segments = useStore(TranscriptionSegmentStore, () =>
    selected ? TranscriptionSegmentStore.getByRecordingId(selected.id) : undefined,
  );
  const markers = useMemo(() => markersOf(segments ?? []), [segments]);
  const heard = segments && segmentAt(segments, second)?.id;
  // Stays undefined while sentences without a sign are heard, so going from one of them to the
  // next leaves `signs` as they are.
  const current = markers.some(({ segment }) => segment.id === heard) ? heard : undefined;
  // A long meeting has a thousand of them, and each second something else is heard.
  const signs = useMemo(
    () =>
      markers.map((marker) => (
        <InsightMarker
          key={marker.key}
          marker={marker}
          x={placeOf(marker.segment.beginSec, length)}
          isCurrent={marker.segment.id === current}
        />
      )),
    [markers, length, current],
  );
  // Keeps each seek within the recording: with a length of 300, a wish for 310 becomes 300 and one
  // for -3 becomes 0.
  const seek = (seconds: number) =>
    RecordingPlayerActions.seekTo(Math.max(0, Math.min(length, seconds)), true);

  const press = ({ target, currentTarget, clientX }: MouseEvent<HTMLElement>) => {
    // One handler on the lane serves all signs. A click on the lane itself finds no key here and
    // counts as a place on the line.
    const key = (target as HTMLElement).dataset.marker;
    const marker = key && markers.find((one) => one.key === key);
    // Goes to where the sentence begins, not to where the pointer was, and starts playing.
    if (marker) {
      TranscriptionSegmentActions.jumpToActiveSegment(true);
      seek(marker.segment.beginSec);
      RecordingPlayerActions.play();
      return;
    }
    // Measured at the press, since the lane's width changes with the window. On a lane 400 pixels
    // wide, 100 pixels from its left in a recording of 600 seconds gives 150.
    const { left, width } = currentTarget.getBoundingClientRect();
    seek(((clientX - left) / width) * length);
  };
  const step = (event: KeyboardEvent) => {
    // From second 42, PageUp leads to 102. A key that isn't in `STEPS` makes this NaN.
    const to =
      event.key === 'Home' ? 0 : event.key === 'End' ? length : (STEPS[event.key] ?? Number.NaN) + second;
    // Leaves before `preventDefault`, so that Tab and other keys keep their usual effect.
    if (Number.isNaN(to)) return;
    // Otherwise the arrows and Page keys would scroll the page as well.
    event.preventDefault();
    seek(to);
  };
  return (
    <div
      className="lane lane--mood"
      role="slider"
      tabIndex={0}
      aria-label={say('media_player.position')}
      aria-valuemin={0}
      aria-valuemax={Math.round(length)}
      aria-valuenow={second}
      aria-valuetext={`${secondsToTime(second)} / ${secondsToTime(length)}`}
      onClick={press}
      onKeyDown={step}
    >
      {signs}
    </div>
  );
}

/** The line on which people seek, with the sentences that stand out. `end` is where the player puts what else it has. */
export function InsightBar({ end }: { end: Ref<HTMLElement> }) {
  const say = useMessage();
  const [isReady, isPlaying, second, length] = useStore(RecordingPlayerStore, () => [
    Boolean(RecordingPlayerStore.selected?.download_link),
    RecordingPlayerStore.isPlaying,
    Math.floor(RecordingPlayerStore.currentTime),
    RecordingPlayerStore.length,
  ]);
  // Comes after the hooks, which React needs in the same order on each render. Without the bar,
  // the element behind `end` is gone too.
  if (!isReady) return null;
  return (
    <div className="score__line score__line--play">
      <span className="score__who">
        <Button
          className="score__play"
          icon={isPlaying ? 'pause' : 'play'}
          aria-label={say(isPlaying ? 'media_player.pause' : 'media_player.play')}
          onClick={RecordingPlayerActions.playPause}
        />
        <span>{secondsToTime(second)}</span>
      </span>
      <Lane />
      <span className="score__end">
        <span className="small quiet">{secondsToTime(length)}</span>
        <span ref={end} className="score__tools" />
      </span>
    </div>
  );
}

/**
 * The first of each pair is also the class of the sign, so it has to match the types that
 * `markersOf` gives.
 */
const KEYS = [
  ['positive', 'call_summary.sentiment.positive_tone'],
  ['negative', 'call_summary.sentiment.negative_tone'],
  ['question', 'call_summary.marker.question'],
] as const;

/** What the signs on the line mean. */
export const InsightKey = () => (
  <p className="score__key small quiet">
    {KEYS.map(([type, text]) => (
      <span key={type}>
        <span className="lane lane--mood">
          <i className={classes('marker', type)} style={{ '--at': '50%' } as CSSProperties} />
        </span>
        <Text id={text} />
      </span>
    ))}
  </p>
);
