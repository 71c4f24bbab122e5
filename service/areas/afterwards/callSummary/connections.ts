import type { Service } from '../../../ground/service';
import { comings, mediaRoom, meetingEnds } from '../../calls/meetings/attendance';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import type { Participant } from '../../calls/meetings/Participant';
import { arrivals } from '../../calls/meetings/pushes';
import { takeSpeech } from '../../calls/signalling';

declare module '../../../ground/area' {
  interface Tables {
    connections: Connection;
  }
}

/** A time that somebody was in a meeting. */
export interface Connection {
  id: number;
  meeting_id: number;
  participant_id: number;
  start_time: string;
  /** Null while they are there. */
  end_time: string | null;
  /** How long they spoke, in milliseconds. */
  spoken_ms: number;
  /** They only watched the live stream. */
  watches?: boolean;
}

/** A shorter break is none: each connection counts in begun minutes. */
const BREAK_MS = 60_000;

/** Notes that somebody is in a meeting from now on, or watches its live stream. */
export function connect(service: Service, meeting: Meeting, participant: Participant, isBack: boolean): void {
  const { tables, newId } = service;
  const { id: participant_id, recorder, watches = false } = participant;
  if (recorder || isOver(meeting)) return;
  const last = tables.connections.last({ participant_id });
  const isSame = last !== undefined && (last.watches ?? false) === watches;
  if (last?.end_time === null) {
    if (isSame) return;
    // from the audience onto the stage, or back
    disconnect(service, meeting, participant);
  }
  const now = new Date().toISOString();
  const goesOn = isBack && isSame && Date.parse(now) - Date.parse(last.end_time ?? now) < BREAK_MS;
  tables.connections.put(
    goesOn
      ? { ...last, end_time: null }
      : {
          id: newId(),
          meeting_id: meeting.id,
          participant_id,
          start_time: now,
          end_time: null,
          spoken_ms: 0,
          ...(watches && { watches }),
        },
  );
}

/** Notes that somebody is gone, from the meeting or from its stream. */
export function disconnect(service: Service, meeting: Meeting, { id: participant_id }: Participant): void {
  const { tables } = service;
  const last = tables.connections.last({ participant_id });
  if (last?.end_time !== null) return;
  const spoken_ms = last.spoken_ms + takeSpeech(service, mediaRoom(meeting), participant_id);
  tables.connections.put({ ...last, end_time: new Date().toISOString(), spoken_ms });
}

/** Writes down who is in which meeting, and when. */
export function keepConnections(service: Service): void {
  const { data, sessions, tables } = service;
  // Connections that were open end when the service was last heard: people who stayed connect again.
  const heardLast = sessions.heardLast();
  for (const { id: meeting_id } of data.meetings.filter(({ started_at }) => started_at))
    for (const one of tables.connections.find({ meeting_id, end_time: null }))
      tables.connections.put({ ...one, end_time: [heardLast, one.start_time].sort()[1]! });
  arrivals.of(service).add(({ meeting, participant }) => {
    if (participant.viewing_call) connect(service, meeting, participant, true);
  });

  comings.of(service).add((meeting, participant, what) => {
    if (what === 'out') disconnect(service, meeting, participant);
    else connect(service, meeting, participant, what === 'back');
  });
  // those who watch are some seconds behind, and their pages stay open
  meetingEnds.of(service).add((meeting) => {
    for (const participant of meeting.participants)
      if (participant.watches) disconnect(service, meeting, participant);
  });
}
