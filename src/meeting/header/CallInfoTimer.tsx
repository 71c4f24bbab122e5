/*
 * Draws the running time and the mark that says whether the meeting is recorded, streamed or about
 * to be. The time is read from CallTimerStore by an interval, not by a subscription. The mark
 * follows ConferenceCall, lets recordingStatus choose a single status from its flags, and adds
 * moving dots while something is being prepared.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { formatTimer } from '@/core/formats';
import type { MessageId } from '@/locales';
import { ConferenceCall } from '@/meeting/state';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { CallTimerStore } from './CallTimer';

const SECOND_MS = 1_000;

/**
 * Asks for the start time at each call, so a start that has changed shows at the next tick.
 */
const read = () => formatTimer(CallTimerStore.getStartTime());

/** Counts up once a second. Only its own text is drawn anew. */
export function RunningTime() {
  // The function itself is passed, so React calls it only for the first render, and a time is
  // there before the first tick.
  const [time, setTime] = useState(read);
  useEffect(() => {
    // Each tick works from the start time instead of adding a second, so late or skipped ticks
    // leave no lasting error.
    const timer = setInterval(() => setTime(read()), SECOND_MS);
    return () => clearInterval(timer);
  }, []);
  return <time>{time}</time>;
}

/** Three dots that come one after the other, while something is on its way. */
function Dots() {
  const [count, setCount] = useState(0);
  useEffect(() => {
    // Goes 0, 1, 2, 3 and back to 0, as (3 + 1) % 4 is 0. The updater form is needed because the
    // effect runs once and would otherwise keep seeing the first count.
    const timer = setInterval(() => setCount((before) => (before + 1) % 4), SECOND_MS);
    return () => clearInterval(timer);
  }, []);
  // Hidden from screen readers: the dots stand inside a status region and change each second.
  return <span aria-hidden="true">{'.'.repeat(count)}</span>;
}

/**
 * The kind ends up in a class name and decides on the sign in front. It is left out while
 * something is being prepared.
 */
type Status = { text: MessageId; tooltip: MessageId; kind?: 'live' | 'failed'; isWaiting?: boolean };

/**
 * Falls back to audio, so the message ids built from it below are complete even before a type is
 * set.
 */
const recordType = () => ConferenceCall.get('record_type') ?? 'audio';

/** What the recorder does, in the meeting's own words. */
function recordingStatus(isModerator: boolean): Status | undefined {
  const preparesRecording = ConferenceCall.isInitializingRecording();
  const preparesStream = ConferenceCall.isInitializingStreaming();
  const type = recordType();
  // Preparing comes before all else: a meeting that is already recorded and now prepares a stream
  // shows the preparation.
  if (preparesRecording || preparesStream) {
    const both = preparesStream
      ? 'button_bar.preparing_to_record_and_stream'
      : 'button_bar.preparing_to_record';
    return {
      text: preparesRecording ? both : 'button_bar.preparing_to_stream',
      tooltip: 'button_bar.recording_tooltip.preparing',
      isWaiting: true,
    };
  }
  // Only moderators hear of a failure. For others the search goes on to what is running now.
  if (isModerator && ConferenceCall.isInitRecordFailed())
    return {
      text: 'button_bar.preparing_to_record_failed',
      tooltip: ConferenceCall.get('recorder_full')
        ? 'button_bar.recording_tooltip.full'
        : 'button_bar.recording_tooltip.failed',
      kind: 'failed',
    };
  const isRecording = ConferenceCall.isRecording();
  if (!isRecording && !ConferenceCall.isStreaming()) return undefined;
  // Matters only while there is a stream: recording and stream give recording_and_live, the stream
  // alone gives live. A recording alone takes the plain recording text below.
  const live = isRecording ? 'button_bar.recording_and_live' : 'button_bar.live';
  return {
    text: ConferenceCall.isStreaming() ? live : 'button_bar.recording',
    tooltip: `button_bar.recording_tooltip.${type}`,
    kind: 'live',
  };
}

/** Whether the meeting is recorded or streamed: nobody should have to ask. */
export function RecordingMark({ isModerator }: { isModerator: boolean }) {
  const say = useMessage();
  // recordingStatus builds a new object at each call, which never equals the last one. Its plain
  // fields can be compared one by one.
  const [text, tooltip, kind, isWaiting, type, isBroadcasting] = useStore(ConferenceCall, () => {
    const status = recordingStatus(isModerator);
    return [
      status?.text,
      status?.tooltip,
      status?.kind,
      status?.isWaiting,
      recordType(),
      ConferenceCall.isBroadcastingOnOrvik(),
    ];
  });
  // A broadcast alone is enough for the mark, which then holds nothing but the streaming icon.
  if (!text && !isBroadcasting) return null;
  return (
    <span className={classes('room__fact', kind && `room__fact--${kind}`)} title={tooltip && say(tooltip)}>
      {text && kind !== 'failed' && !isWaiting && <span className="badge badge--live" aria-hidden="true" />}
      {kind === 'failed' && <Icon name="warning" size="small" />}
      {text && (
        <span className="room__word" role={kind === 'live' ? undefined : 'status'}>
          <Text id={text} values={{ type: say(`recording.type.${type}`) }} />
          {isWaiting && <Dots />}
        </span>
      )}
      {isBroadcasting && <Icon name="streaming" size="small" title={say('broadcast_stream.active')} />}
    </span>
  );
}
