/*
 * Draws the transcript as a virtual list of sentences, breaks and notices, and marks in it either
 * the searched text or one kind of term. The recordings and their segments become rows, the rows
 * and a pattern become the list of places found, and the current place becomes the target that the
 * list scrolls to. A typed query leaves through `searchTranscript` and is read back from the
 * segment store. Pressing a sentence steers the player through its actions, and the player's store
 * tells in return which line is heard. What the view sets in the segment store for scrolling along
 * and for the sentence looked at is cleared when it closes.
 */
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { TIME_ONLY } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import type { Recording } from '@/recordings/list';
import { Alert } from '@/ui/alert/Alert';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { useAccount } from '@/ui/contexts';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { VirtualList } from '@/ui/list/VirtualList';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import {
  type Attendee,
  RecordingPlayerActions,
  RecordingPlayerStore,
  TranscriptionDatesStore,
  TranscriptionNamesStore,
  TranscriptionPlacesStore,
  type TranscriptionSegment,
  TranscriptionSegmentActions,
  TranscriptionSegmentStore,
} from '../state';
import { TranscriptionSegmentItem } from './TranscriptionSegmentItem';
import { TranscriptSearch } from './TranscriptSearch';
import { occurrencesOf, queryPattern, type Row, rowsOf, segmentAt, termsPattern } from './transcriptRows';
import './transcript.css';

/**
 * For each kind of mark its label and the store that has its terms. The order here is the order in
 * the select box.
 */
const HIGHLIGHTS = {
  CALL_SUMMARY_TRANSCRIPTIONS_HIGHLIGHT_DATES: [
    'call_summary.transcription.highlight.dates',
    TranscriptionDatesStore,
  ],
  CALL_SUMMARY_TRANSCRIPTIONS_HIGHLIGHT_NAMES: [
    'call_summary.transcription.highlight.names',
    TranscriptionNamesStore,
  ],
  CALL_SUMMARY_TRANSCRIPTIONS_HIGHLIGHT_PLACES: [
    'call_summary.transcription.highlight.places',
    TranscriptionPlacesStore,
  ],
} as const;
type HighlightType = keyof typeof HIGHLIGHTS;
const TYPES = Object.keys(HIGHLIGHTS) as HighlightType[];

type Props = {
  recordings: readonly Recording[];
  callId: number;
  confKey?: string | undefined;
  attendees: readonly Attendee[];
  /** Writes what is searched into the page's address, from where it comes back. */
  searchTranscript: (query: string) => void;
  /** The transcript didn't come. */
  hasFailed: boolean;
  onRetry: () => void;
  /** Whether it was opened to search. */
  autoFocus: boolean;
};

/** Puts the film where something was said, for whoever plays it next. */
function goTo(recordings: readonly Recording[], { recording_id, beginSec }: TranscriptionSegment) {
  // Selecting comes first: a change of recording puts the time back to 0 and would undo a seek
  // made before it.
  RecordingPlayerActions.setSelected(recordings.findIndex(({ id }) => id === recording_id));
  RecordingPlayerActions.seekTo(beginSec, false);
}

/** Plays from what somebody said. Pressing what is heard already stops there. */
function playFrom(recordings: readonly Recording[], segment: TranscriptionSegment) {
  const { recording_id, beginSec, endSec } = segment;
  // Copied before anything is dispatched, because the seek below changes the store's current time
  // at once.
  const { selected, currentTime, isPlaying } = RecordingPlayerStore;
  // Another recording has to load first, so playing is queued behind the queued seek.
  if (selected?.id !== recording_id) {
    goTo(recordings, segment);
    RecordingPlayerActions.queuePlay();
    return;
  }
  // The end is excluded: in a sentence from 10 to 15, second 10 belongs to it and 15 doesn't.
  const inRange = currentTime >= beginSec && currentTime < endSec;
  RecordingPlayerActions.seekTo(beginSec, true);
  // The player was already running in this sentence, so toggling stops it, and the seek has put it
  // at the sentence's start. In all other cases it plays.
  if (inRange && isPlaying) RecordingPlayerActions.playPause();
  else RecordingPlayerActions.play();
}

/** The line that plays now. */
const usePlayingSegment = () =>
  useStore(RecordingPlayerStore, () => {
    // Undefined when nothing is selected or the recording has no segments.
    const { selected, currentTime } = RecordingPlayerStore;
    const segments = selected && TranscriptionSegmentStore.getByRecordingId(selected.id);
    return segments && segmentAt(segments, currentTime)?.id;
  });

const Notice = ({ text, isError = false }: { text: MessageId; isError?: boolean }) => (
  <Alert open type={isError ? 'error' : 'muted'} message={<Text id={text} />} />
);

function Break({ recording, index }: Extract<Row, { kind: 'break' }>) {
  const { time_format_settings: settings } = useAccount();
  const start = getTime(recording.start_time, TIME_ONLY, null, settings);
  return (
    <p className="said__break small quiet">
      <Text id="call_summary.transcription.break" values={{ index: index + 1, start }} />
    </p>
  );
}

/** What was said: to read along, to search, and to jump into the recording. */
export function TranscriptView(props: Props) {
  const { recordings, callId, confKey, attendees, searchTranscript, hasFailed, onRetry } = props;
  const say = useMessage();
  // `all` isn't drawn itself: it tells the rows below when the segments have changed.
  const [isLoaded, query, jumps, all] = useStore(TranscriptionSegmentStore, () => [
    TranscriptionSegmentStore.isLoaded(),
    TranscriptionSegmentStore.query,
    TranscriptionSegmentStore.getJumpToActiveSegment(),
    TranscriptionSegmentStore.all(),
  ]);
  const hasRecording = useStore(RecordingPlayerStore, () => RecordingPlayerStore.selected !== undefined);
  const playing = usePlayingSegment();

  const [chosen, setChosen] = useState<HighlightType | ''>('');
  // a search takes the place of the marks
  const highlight = query ? '' : chosen;
  // Setting state while drawing makes React draw again at once; the test on `chosen` ends that
  // after one round. It also means that the marks don't come back when the search is cleared.
  if (query && chosen) setChosen('');
  // A hook can't be left out of a drawing, so without a highlight the first store is read. Its
  // terms then go unused, as the pattern comes from the query.
  const termsStore = HIGHLIGHTS[highlight || TYPES[0]!][1];
  const terms = useStore(termsStore as typeof TranscriptionDatesStore, () => termsStore.all());

  // biome-ignore lint/correctness/useExhaustiveDependencies: the store's lists follow all of its segments
  const rows = useMemo(
    () => rowsOf(recordings, TranscriptionSegmentStore.getByRecordingId),
    [recordings, all],
  );
  const pattern = useMemo(
    () => (highlight ? termsPattern(terms.map(({ text }) => text)) : queryPattern(query)),
    [highlight, terms, query],
  );
  // Holds row numbers, one for each occurrence: two in row 4 and one in row 9 give 4, 4, 9.
  const found = useMemo(() => occurrencesOf(rows, pattern), [rows, pattern]);

  // Whoever pressed a sentence elsewhere, or has a link to one, comes to that one.
  const { state, search: address } = useLocation();
  // Kept from the first drawing, so later changes of the address don't move the goal.
  const [said] = useState((state as { said?: string } | null)?.said);
  // A missing parameter becomes 0 and an unreadable one NaN; both count as no link.
  const [linked] = useState(() => Number(new URLSearchParams(address).get('said')));
  // The id in a link goes before the text, since several sentences may have the same words.
  const isWanted = (row: Row | undefined) =>
    row?.kind === 'said' && (linked ? row.segment.id === linked : row.segment.hypothesis === said);
  const first = found.findIndex((place) => isWanted(rows[place]));
  const [step, setStep] = useState<{ found: readonly number[]; at: number }>();
  // A step counts only for the list it was made in. A new search makes a new `found`, so the place
  // falls back to the wanted sentence, or to 0 if that isn't among the matches, without any reset.
  const at = step?.found === found ? step.at : Math.max(first, 0);
  const foundRow = found[at];
  // A row is scrolled to once: afterwards the reader goes where they like.
  const [target, setTarget] = useState<number>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rows at that place are another search's
  useEffect(() => {
    if (foundRow !== undefined) setTarget(foundRow);
    // Without a match this reads row -1, which is undefined, and the sentence looked at is
    // cleared.
    const row = rows[foundRow ?? -1];
    TranscriptionSegmentActions.lookAt(row?.kind === 'said' ? row.segment.id : undefined);
  }, [foundRow]);
  // A ref and not state, because noting it needs no new drawing.
  const isThere = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it leads there once, as soon as the sentence has come
  useEffect(() => {
    // This effect has to stand after the one above: when both run in the same pass, the other may
    // clear the sentence looked at, and this one sets it again.
    const place = linked && !isThere.current ? rows.findIndex(isWanted) : -1;
    const row = rows[place];
    if (row?.kind !== 'said') return;
    // Set only when the sentence was found, so the search for it goes on with each new set of
    // rows. After that, rows that change don't take the reader back.
    isThere.current = true;
    setTarget(place);
    goTo(recordings, row.segment);
    TranscriptionSegmentActions.lookAt(row.segment.id);
  }, [rows]);
  const list = useRef<HTMLDivElement>(null);
  const isLookedFor = Boolean(linked || said);
  useEffect(() => {
    // on a phone it lies far below the film
    const isFar = (list.current?.getBoundingClientRect().top ?? 0) > innerHeight / 2;
    // Waits for the transcript to load. In a window 800 high, a list that begins at 500 lies below
    // the middle and is brought into view; one at 300 stays.
    if (isLoaded && isLookedFor && isFar) list.current?.scrollIntoView({ block: 'nearest' });
  }, [isLoaded, isLookedFor]);
  useEffect(() => {
    // Nothing moves while no line is heard, such as in a silence between two sentences.
    if (!jumps || playing === undefined) return;
    setTarget(rows.findIndex((row) => row.kind === 'said' && row.segment.id === playing));
  }, [jumps, playing, rows]);
  useEffect(() => {
    // Clears the target once the list has been given it, so that the same row can be a target
    // again later. The comparison keeps a newer target that was set in the meantime.
    if (target !== undefined) setTarget((now) => (now === target ? undefined : now));
  }, [target]);
  // Dispatches only while the list scrolls along, as wheel, touch and key events come in great
  // numbers.
  const stopJumping = () => jumps && TranscriptionSegmentActions.jumpToActiveSegment(false);
  useEffect(
    () => () => {
      // The store outlives this view: without this, the next transcript would open scrolling along
      // and with an old sentence still looked at.
      TranscriptionSegmentActions.jumpToActiveSegment(false);
      TranscriptionSegmentActions.lookAt(undefined);
    },
    [],
  );

  const pictures = useMemo(
    () => new Map(attendees.map(({ id, picture_url }) => [id, picture_url])),
    [attendees],
  );
  // Stays the same function as long as the recordings do, so the sentences aren't handed a new
  // handler at each drawing.
  const play = useCallback(
    (segment: TranscriptionSegment) => {
      TranscriptionSegmentActions.lookAt(segment.id);
      playFrom(recordings, segment);
    },
    [recordings],
  );

  // The early returns stand below all hooks, because React needs the same hooks in each drawing.
  // Failure is tested before loading; otherwise a transcript that didn't come would look as if it
  // were still on its way.
  if (!hasRecording) return <Notice text="call_summary.no_transcription" />;
  if (hasFailed)
    return (
      <Alert
        open
        type="error"
        message={<Text id="call_summary.transcription.error" />}
        button={<Text id="buttons.retry" />}
        onButtonClick={onRetry}
      />
    );
  if (!isLoaded) return <Loading centered />;
  // With nothing but breaks and notices there is nothing to search, so the head is left out.
  const hasWords = rows.some(({ kind }) => kind === 'said');
  const move = (by: number) => {
    // Otherwise the line that plays would soon pull the list away from the match.
    stopJumping();
    // Goes round at both ends: with 5 matches, back from 0 is (0 - 1 + 5) % 5 = 4, and on from 4
    // is 10 % 5 = 0. Adding the length keeps the remainder from being negative. It needs at least
    // one match, which its callers see to.
    setStep({ found, at: (at + by + found.length) % found.length });
  };
  // Names what is counted, and when it is empty no message about missing matches appears.
  const label = highlight ? say(HIGHLIGHTS[highlight][0]) : query.trim();

  const draw = (row: Row, place: number): ReactNode => {
    if (row.kind === 'break') return <Break {...row} />;
    if (row.kind === 'notice') return <Notice text={row.text} isError={row.isError} />;
    const { segment, isNew } = row;
    // `active` is the number of the current occurrence within its own row. With 4, 4, 9 found and
    // `at` 1, row 4 gets 1 - 0 = 1, its second occurrence; the other rows get undefined.
    return (
      <TranscriptionSegmentItem
        segment={segment}
        isNew={isNew}
        picture={pictures.get(segment.participant_id ?? 0)}
        pattern={pattern}
        active={place === foundRow ? at - found.indexOf(place) : undefined}
        inRange={segment.id === playing}
        onClick={play}
      />
    );
  };
  return (
    <>
      {hasWords && (
        <search className="transcript__head">
          <TranscriptSearch
            query={query}
            onSearch={searchTranscript}
            onNext={() => found.length > 0 && move(1)}
            autoFocus={props.autoFocus}
          />
          <div className="line line--wrap">
            <NativeSelect
              aria-label={say('call_summary.transcription.highlight.type.placeholder')}
              disabled={Boolean(query)}
              value={highlight}
              onChange={({ target: { value } }) => setChosen(value as HighlightType | '')}
            >
              <option value="">{say('call_summary.transcription.highlight.type.placeholder')}</option>
              {TYPES.map((type) => (
                <option key={type} value={type}>
                  {say(HIGHLIGHTS[type][0])}
                </option>
              ))}
            </NativeSelect>
            {!Platform.isPhoneShell() && (
              <ExternalLink
                className={buttonClasses({ look: 'tertiary' })}
                href={`/conferences/transcription/${callId}${confKey ? `?conf_key=${encodeURIComponent(confKey)}` : ''}`}
              >
                <Text id="call_summary.transcription.download" />
              </ExternalLink>
            )}
          </div>
          <div role="status">
            {found.length > 0 && (
              <div className="line small">
                <span className="transcript__count">
                  <Text
                    id="call_summary.transcription.search.occurrence"
                    values={{ count: found.length, query: label }}
                  />
                </span>
                <IconButton
                  icon="chevron-up"
                  size="small"
                  label={say('buttons.previous')}
                  onClick={() => move(-1)}
                />
                <IconButton
                  icon="chevron-down"
                  size="small"
                  label={say('buttons.next')}
                  onClick={() => move(1)}
                />
              </div>
            )}
            {found.length === 0 && label && (
              <p className="small">
                <Text id="call_summary.transcription.no_match" />
              </p>
            )}
          </div>
        </search>
      )}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only hears that the reader scrolls by themselves */}
      <div
        ref={list}
        className="said fs-exclude"
        onWheel={stopJumping}
        onTouchMove={stopJumping}
        onKeyDown={stopJumping}
      >
        <VirtualList
          rowCount={rows.length}
          rowRenderer={({ index }) => <div className="said__row">{draw(rows[index]!, index)}</div>}
          {...(target !== undefined && { scrollToIndex: target })}
          aria-label={say('call_summary.tabs.transcript')}
        />
      </div>
    </>
  );
}
