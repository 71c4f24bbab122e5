import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { findAccount } from '../../accounts/rights';
import { comings } from '../../meetings/attendance';
import { isOver, type Meeting } from '../../meetings/Meeting';
import { isModerator, type Participant } from '../../meetings/Participant';
import type { RecordingWish } from '../recordingPieces';
import { EMPTY_MS, type Recorder } from './Recorder';

declare module '../../meetings/Meeting' {
  interface Meeting {
    /** It has been recorded without anybody's asking. Whoever ends that doesn't want another one. */
    recorded_itself?: boolean;
  }
}

/** How the organizer wants this meeting to be recorded; nothing where that is left to the hosts. */
export function usualWish(service: Pick<Service, 'data'>, meeting: Meeting): RecordingWish | undefined {
  const settings = meeting.plan ?? findAccount(service.data, meeting.organizer_id)?.conference_call_settings;
  // a breakout room is no meeting of its own
  if (!settings || meeting.breakout) return undefined;
  const { auto_record = false, auto_stream = false, auto_record_type: type = 'audio' } = settings;
  const wish = { stream: auto_stream, streamTargets: [], transcribe: Boolean(settings.auto_transcribe) };
  // a webinar is recorded with its broadcast, which ends the practice before it
  if (meeting.is_webinar)
    return meeting.plan && auto_stream ? { ...wish, type: 'both', streamOnly: !auto_record } : undefined;
  return auto_record ? { ...wish, type, streamOnly: false } : undefined;
}

/** Whether enough are there. A webinar waits for its host: panelists who talk until then would be on the air. */
export const isTimeToBegin = ({ is_webinar }: Pick<Meeting, 'is_webinar'>, present: readonly Participant[]) =>
  present.some(isModerator) || (!is_webinar && present.length > 1);

const presentIn = ({ participants }: Meeting) =>
  participants.filter((one) => one.viewing_call && !one.recorder);

/**
 * Begins to record as soon as a host is there, or two people are, where the organizer has asked for that. Gives what
 * does so again for a meeting whose recording a restart has cut off.
 */
export function recordByItself(
  service: Service,
  recorder: Recorder,
  allow: (meeting: Meeting, wish: RecordingWish) => RecordingWish | undefined,
): (meeting: Meeting) => void {
  function begin(meeting: Meeting): void {
    if (isOver(meeting) || meeting.recorded_itself || !isTimeToBegin(meeting, presentIn(meeting))) return;
    const usual = usualWish(service, meeting);
    const wish = usual && allow(meeting, usual);
    if (!wish) return;
    touch(meeting).recorded_itself = true;
    recorder.startByItself(meeting, wish);
  }
  const emptySince = new WeakMap<Meeting, number>();
  comings.of(service).add((meeting, { recorder: isRecorder }, what) => {
    if (isRecorder) return;
    if (what === 'out') {
      if (presentIn(meeting).length === 0) emptySince.set(meeting, Date.now());
      return;
    }
    // a page that is loaded anew is no new meeting
    if (Date.now() - (emptySince.get(meeting) ?? Date.now()) > EMPTY_MS) meeting.recorded_itself = false;
    emptySince.delete(meeting);
    begin(meeting);
  });
  return begin;
}
