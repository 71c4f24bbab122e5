import { touch } from '../../../../ground/Memory';
import type { Service } from '../../../../ground/service';
import { callEnds, comings } from '../../../calls/meetings/attendance';
import { isOver, type Meeting } from '../../../calls/meetings/Meeting';
import { isModerator, type Participant } from '../../../calls/meetings/Participant';
import { findAccount } from '../../../people/accounts/rights';
import { type RecordingWish, recordingPieces } from '../recordingPieces';
import { EMPTY_MS, type Recorder } from './Recorder';

declare module '../../../calls/meetings/Meeting' {
  interface Meeting {
    /** Whether it was recorded without being asked to. A host who ends that doesn't want another one. */
    recorded_itself?: boolean;
  }
}

/** How the organizer wants this meeting to be recorded and streamed; nothing where that is left to the hosts. */
export function usualWish(service: Pick<Service, 'data'>, meeting: Meeting): RecordingWish | undefined {
  const settings = meeting.plan ?? findAccount(service.data, meeting.organizer_id)?.conference_call_settings;
  // a breakout room is no meeting of its own
  if (!settings || meeting.breakout) return undefined;
  const { auto_record = false, auto_stream = false, auto_record_type: type = 'audio' } = settings;
  const wish = { stream: auto_stream, streamTargets: [], transcribe: Boolean(settings.auto_transcribe) };
  // a podcast's listeners get what its audience got
  const streamOnly = !auto_record && !meeting.plan?.publish_as_podcast;
  // a webinar is recorded with its broadcast, which ends the practice before it
  if (meeting.is_webinar)
    return meeting.plan && auto_stream ? { ...wish, type: 'both', streamOnly } : undefined;
  // sound alone goes out beside a recording only
  return auto_record || (auto_stream && type === 'both') ? { ...wish, type, streamOnly } : undefined;
}

/** Whether enough are there. A webinar waits for its host: panelists who talk until then would be on the air. */
export const isTimeToBegin = ({ is_webinar }: Pick<Meeting, 'is_webinar'>, present: readonly Participant[]) =>
  present.some(isModerator) || (!is_webinar && present.length > 1);

/** What made a recording fail, a want of memory say, may need a moment to pass. */
const PAUSE_MS = 15_000;
/** A machine that can't record isn't asked for ever. */
const MOST_REPEATS = 2;

const presentIn = ({ participants }: Meeting) =>
  participants.filter((one) => one.viewing_call && !one.recorder);

/**
 * Begins to record as soon as a host is there, or two people are, where the organizer has asked for that. Gives what
 * does so again for a meeting whose recording a restart has cut off.
 */
export function recordByItself(
  service: Service,
  recorder: Pick<Recorder, 'startByItself' | 'whenFailed'>,
  allow: (meeting: Meeting, wish: RecordingWish) => RecordingWish | undefined,
): (meeting: Meeting) => void {
  const unasked = new WeakSet<RecordingWish>();
  const repeats = new WeakMap<Meeting, number>();
  const pauses = new Map<Meeting, NodeJS.Timeout>();
  const endPause = (meeting: Meeting) => {
    clearTimeout(pauses.get(meeting));
    pauses.delete(meeting);
  };
  // nobody has to be there who could start it again
  recorder.whenFailed = ({ meeting, wish }) => {
    const before = repeats.get(meeting) ?? 0;
    if (!unasked.has(wish) || before >= MOST_REPEATS) return;
    repeats.set(meeting, before + 1);
    const again = () => {
      pauses.delete(meeting);
      touch(meeting).recorded_itself = false;
      begin(meeting);
    };
    pauses.set(meeting, setTimeout(again, PAUSE_MS));
  };
  // a host was faster
  recordingPieces.of(service).add({ preparing: ({ meeting }) => endPause(meeting) });
  service.onClose(() => {
    for (const meeting of pauses.keys()) endPause(meeting);
  });

  function begin(meeting: Meeting): void {
    if (isOver(meeting) || meeting.recorded_itself || !isTimeToBegin(meeting, presentIn(meeting))) return;
    const usual = usualWish(service, meeting);
    const wish = usual && allow(meeting, usual);
    if (!wish) return;
    touch(meeting).recorded_itself = true;
    unasked.add(wish);
    recorder.startByItself(meeting, wish);
  }
  const emptySince = new WeakMap<Meeting, number>();
  comings.of(service).add((meeting, { recorder: isRecorder }, what) => {
    if (isRecorder) return;
    if (meeting.breakout) {
      // everybody was in the rooms beside it: whoever comes back from there comes to no new meeting
      const primary = service.data.meetings.find(({ id }) => id === meeting.breakout!.primary_id);
      if (primary && emptySince.has(primary)) emptySince.set(primary, Date.now());
      return;
    }
    if (what === 'out') {
      if (presentIn(meeting).length === 0) emptySince.set(meeting, Date.now());
      return;
    }
    // a page that is loaded anew is no new meeting
    if (Date.now() - (emptySince.get(meeting) ?? Date.now()) > EMPTY_MS) meeting.recorded_itself = false;
    emptySince.delete(meeting);
    begin(meeting);
  });
  // whoever comes on the day of a meeting that was tried out before finds it recorded, too
  callEnds.of(service).add((meeting) => {
    meeting.recorded_itself = false;
  });
  return begin;
}
