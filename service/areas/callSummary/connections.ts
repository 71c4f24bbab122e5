import type { Service } from '../../ground/service';
import { comings, mediaRoom } from '../meetings/attendance';
import { takeSpeech } from '../signalling';

declare module '../../ground/area' {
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
}

/** Writes down who is in which meeting, and when. */
export function keepConnections(service: Service): void {
  const { tables, newId } = service;
  comings.of(service).add((meeting, { id: participant_id, recorder }, what) => {
    if (recorder) return;
    const last = tables.connections.last({ participant_id });
    const now = new Date().toISOString();
    if (what === 'out') {
      if (last?.end_time !== null) return;
      const spoken_ms = last.spoken_ms + takeSpeech(service, mediaRoom(meeting), participant_id);
      tables.connections.put({ ...last, end_time: now, spoken_ms });
    } else if (what === 'back' && last) tables.connections.put({ ...last, end_time: null });
    else if (last?.end_time !== null)
      tables.connections.put({
        id: newId(),
        meeting_id: meeting.id,
        participant_id,
        start_time: now,
        end_time: null,
        spoken_ms: 0,
      });
  });
}
