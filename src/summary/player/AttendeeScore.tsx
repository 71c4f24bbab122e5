/*
 * Draws who was present as lanes over one stretch of time, under the bar on which the recording is
 * played. `AttendeeScore` settles what "now" is, `useSpan` turns the recording or the meeting into
 * two ends, and each `Line` places its connections between them as percentages. The playing
 * position takes another way: an effect listens to the player's store and writes straight into the
 * style of two elements, past React's rendering.
 */
import { type CSSProperties, memo, type Ref, useEffect, useMemo, useRef, useState } from 'react';
import { TIME_ONLY } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Avatar } from '@/ui/avatar/Avatar';
import { Button } from '@/ui/button/Button';
import { useAccount } from '@/ui/contexts';
import { Text, useMessage } from '@/ui/text';
import { type Attendee, type CallSummary, RecordingPlayerStore, TranscriptionSegmentStore } from '../state';
import { InsightBar, InsightKey } from './InsightBar';
import { placeOf } from './insights';
import './score.css';

/** More lines than these wait for a press. */
const MOST_LINES = 20;

/**
 * Both ends are in milliseconds since the epoch, as `Date.parse` gives them.
 */
interface Span {
  readonly from: number;
  readonly to: number;
}

/**
 * Adds up the connections, an open one running until `now`. From 10:00 to 10:20 and from 10:30 to
 * 10:40 make 30 minutes. Nothing is cut to the span, so the minutes are those of the whole meeting
 * even while the lanes show one recording.
 */
const lasted = ({ live_cdrs }: Attendee, now: number) =>
  live_cdrs.reduce(
    (sum, { start_time, end_time }) => sum + (end_time ? Date.parse(end_time) : now) - Date.parse(start_time),
    0,
  );

function Line({ attendee, span, now }: { attendee: Attendee; span: Span; now: number }) {
  const say = useMessage();
  const { time_format_settings: settings } = useAccount();
  const { name, picture_url, is_you, live_cdrs } = attendee;
  const length = span.to - span.from;
  // In a span of an hour, a quarter of an hour after its start gives `25.00%`. `placeOf` keeps to
  // 0 and 100, so a connection that reaches beyond the span ends at its edge.
  const at = (time: number) => placeOf(time - span.from, length);
  const clock = (time: string) => getTime(time, TIME_ONLY, null, settings);
  // An open connection has nothing after its dash.
  const times = live_cdrs
    .map(({ start_time, end_time }) => `${clock(start_time)} – ${end_time ? clock(end_time) : ''}`)
    .join(', ');
  // A stay that rounds to 0 minutes still shows as 1; somebody without connections gets no number.
  return (
    <li className="score__line" title={times}>
      <span className="score__who">
        <Avatar name={name} src={picture_url} />
        <span className="score__name fs-exclude">{is_you ? say('conference_item.organizer_you') : name}</span>
      </span>
      <span className="lane">
        <span className="unseen">{times}</span>
        {live_cdrs.map(({ start_time, end_time }) => {
          const [from, to] = [Date.parse(start_time), end_time ? Date.parse(end_time) : now];
          // A connection that ends before the span or begins after it would otherwise be squeezed
          // to no width at one edge. One that merely touches an edge counts as outside too.
          if (to <= span.from || from >= span.to) return null;
          return <i key={start_time} style={{ '--from': at(from), '--to': at(to) } as CSSProperties} />;
        })}
      </span>
      <span className="small quiet">
        {live_cdrs.length > 0 && (
          <Text
            id="call_summary.minutes"
            values={{ minutes: Math.max(1, Math.round(lasted(attendee, now) / 60_000)) }}
          />
        )}
      </span>
    </li>
  );
}

/** What the lines stand for: the recording that is looked at, without one the whole meeting. */
function useSpan({ start_time, end_time, attendees }: CallSummary, now: number): Span {
  const [recordedFrom, length] = useStore(RecordingPlayerStore, () => [
    RecordingPlayerStore.selected?.start_time,
    RecordingPlayerStore.length,
  ]);
  return useMemo(() => {
    // The player's length is in seconds, hence the 1000: from 10:05 on, 600 seconds reach 10:15.
    // Until a length is known, the whole meeting is shown.
    if (recordedFrom && length > 0) {
      const from = Date.parse(recordedFrom);
      return { from, to: from + length * 1000 };
    }
    // Somebody may have connected before the stated start, and the earliest moment counts. Without
    // attendees the stated start is left alone in `Math.min`.
    const comings = attendees.flatMap(({ live_cdrs }) => live_cdrs.map((one) => Date.parse(one.start_time)));
    return {
      from: Math.min(Date.parse(start_time), ...comings),
      to: end_time ? Date.parse(end_time) : now,
    };
  }, [recordedFrom, length, attendees, start_time, end_time, now]);
}

type Props = {
  data: CallSummary;
  /** The end of the bar on which the recording is played. */
  barEnd: Ref<HTMLElement>;
};

/**
 * Who was there: time runs from left to right, a line for each, and one moment goes through them all. A search in the
 * transcript beside it draws none of them anew.
 */
export const AttendeeScore = memo(function AttendeeScore({ data, barEnd }: Props) {
  const say = useMessage();
  // a meeting that goes on is longer with each answer
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is the time at which the answer came
  const now = useMemo(Date.now, [data]);
  const [isWhole, showWhole] = useState(false);
  const line = useRef<HTMLElement>(null);
  const played = useRef<HTMLElement>(null);
  const span = useSpan(data, now);
  // The same condition under which `InsightBar` draws itself, so the moving line doesn't appear
  // without its bar.
  const hasPlayer = useStore(RecordingPlayerStore, () =>
    Boolean(RecordingPlayerStore.selected?.download_link),
  );
  const hasSpeech = useStore(TranscriptionSegmentStore, () => !TranscriptionSegmentStore.isEmpty());

  // Several times a second: two elements move, and nothing else is drawn or styled anew.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the two come and go with the player
  useEffect(() => {
    // The refs are checked each time, as both elements exist only with the player.
    const follow = () => {
      const { currentTime, length } = RecordingPlayerStore;
      const place = placeOf(currentTime, length);
      if (line.current) line.current.style.left = place;
      if (played.current) played.current.style.width = place;
    };
    // Puts the line in place at once, without waiting for the next change in the store.
    follow();
    // What `listen` returns is handed to React as the cleanup of this effect.
    return RecordingPlayerStore.listen('CHANGE', follow);
  }, [hasPlayer]);

  const { attendees, is_webinar } = data;
  // The cut comes before the split, so in a webinar panelists and audience share the 20 lines.
  const shown = isWhole ? attendees : attendees.slice(0, MOST_LINES);
  // Outside a webinar everybody passes both filters, and only the first list is drawn. In a
  // webinar, somebody without `is_panelist` counts as a panelist.
  const [panelists, audience] = [true, false].map((isPanelist) =>
    shown.filter(({ is_panelist = true }) => is_panelist === isPanelist || !is_webinar),
  ) as [Attendee[], Attendee[]];
  const lines = (people: readonly Attendee[], label: string) => (
    <ul aria-label={label}>
      {people.map((attendee) => (
        <Line key={attendee.id} attendee={attendee} span={span} now={now} />
      ))}
    </ul>
  );
  return (
    <div className="score">
      <div className="score__lines">
        <InsightBar end={barEnd} />
        {attendees.length === 0 && (
          <p className="quiet">
            <Text id="call_summary.no_attendees" />
          </p>
        )}
        {lines(panelists, say(is_webinar ? 'call_summary.tabs.panelists' : 'call_summary.tabs.attendees'))}
        {is_webinar && audience.length > 0 && (
          <>
            <h2 className="strong">
              <Text id="call_summary.tabs.attendees" />
            </h2>
            {lines(audience, say('call_summary.tabs.attendees'))}
          </>
        )}
        {hasPlayer && (
          <span className="score__now" aria-hidden="true">
            <b ref={played} />
            <i ref={line} />
          </span>
        )}
      </div>
      {shown.length < attendees.length && (
        <Button look="tertiary" onClick={() => showWhole(true)}>
          <Text id="buttons.show_all" />
        </Button>
      )}
      {hasPlayer && hasSpeech && <InsightKey />}
    </div>
  );
});
