import { touch } from '../../../../ground/Memory';
import type { Service } from '../../../../ground/service';
import { missed } from '../../../calls/meetings/channels';
import { isOver, type Meeting } from '../../../calls/meetings/Meeting';
import { isModerator } from '../../../calls/meetings/Participant';
import { publish } from '../publish';

/** How long hosts who come back after a restart are told that it has cut a recording off. */
const NEWS_MS = 10 * 60_000;
/** After a restart people have this long to connect again; then they count as gone. */
const BACK_MS = 15_000;

/**
 * What a restart has cut off becomes a recording as far as it went, and the hosts are told. `beginAgain` films those
 * meetings on that were recorded by themselves.
 */
export function mendCutOff(service: Service, beginAgain: (meeting: Meeting) => void): void {
  const { data, tables } = service;

  for (const { id } of tables.recordings.find({
    is_filmed: true,
    publishing_state: ['recording', 'processing'],
  }))
    void publish(service, id);
  // The recorder is still among the participants of meetings that a restart cut off. A mere live stream leaves no other trace.
  const cutOff = new Map<number, Set<number>>();
  for (const meeting of data.meetings) {
    if (!meeting.participants.some((one) => one.recorder)) continue;
    touch(meeting).participants = meeting.participants.filter((one) => !one.recorder);
    if (isOver(meeting)) continue;
    cutOff.set(meeting.id, new Set());
    if (!meeting.recorded_itself) continue;
    meeting.recorded_itself = false;
    const timer = setTimeout(() => beginAgain(meeting), BACK_MS);
    service.onClose(() => clearTimeout(timer));
  }
  if (cutOff.size > 0) {
    const timer = setTimeout(() => cutOff.clear(), NEWS_MS);
    service.onClose(() => clearTimeout(timer));
    missed.of(service).add(({ meeting, participant }) => {
      const told = cutOff.get(meeting.id);
      if (!told || told.has(participant.id) || !isModerator(participant)) return undefined;
      told.add(participant.id);
      return { event: 'VIDEO_RECORDING_STOPPED_UNEXPECTEDLY' };
    });
  }
}
