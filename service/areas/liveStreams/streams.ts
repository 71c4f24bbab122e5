import type { StreamingTargetInUse } from '../../../src/meeting/state/conference/ConferenceCallRecord';
import type { Service } from '../../ground/service';
import type { Meeting } from '../meetings/Meeting';
import { onAirSince, putOnAir, takeOffAir } from '../meetings/onAir';
import { pushStream } from '../meetings/pushes';
import { type Film, recordingPieces } from '../recordings/recordingPieces';
import { LiveStream } from './LiveStream';
import { sharedStreams, viewerUrl } from './targets';

/** Whoever is some seconds behind still sees the end. */
const LINGER_MS = 60_000;

interface Running {
  readonly film: Film;
  readonly stream: LiveStream;
  isOver: boolean;
}

/** By meeting: its newest stream. */
const streams = new WeakMap<Meeting, Running>();

/** Where the meeting is streamed to, or will be in a moment. */
export function targetsInUse(service: Service, meeting: Meeting): StreamingTargetInUse[] {
  const running = streams.get(meeting);
  if (!running || running.isOver) return [];
  const started_at = running.stream.isReady ? (onAirSince(meeting) ?? null) : null;
  const stream_url = started_at && `/live_streams/${meeting.id}/${running.film.id}/stream.m3u8`;
  return [{ name: 'ORVIK', started_at, stream_url, share_url: viewerUrl(service, meeting) }];
}

/** The stream that this film makes, while there is something of it left. */
export function streamOf(meeting: Meeting, filmId: number): LiveStream | undefined {
  const running = streams.get(meeting);
  return running?.film.id === filmId ? running.stream : undefined;
}

/** A request that names no target means all that there are. */
const isForUs = (service: Service, { meeting, wish, mimetype }: Film) =>
  wish.stream &&
  /^(video|audio)\/mp4/.test(mimetype) &&
  (wish.streamTargets.length === 0 || wish.streamTargets.includes('ORVIK')) &&
  sharedStreams(service, meeting).length > 0;

/** Makes a stream out of each film that is to be seen live. */
export function streamFilms(service: Service): void {
  const timers = new Set<NodeJS.Timeout>();
  service.onClose(() => {
    for (const timer of timers) clearTimeout(timer);
  });
  const runningOf = (film: Film) => {
    const running = streams.get(film.meeting);
    return running?.film.id === film.id && !running.isOver ? running : undefined;
  };

  function end(running: Running): void {
    const { meeting } = running.film;
    running.isOver = true;
    running.stream.end();
    pushStream(service, meeting);
    const timer = setTimeout(() => {
      timers.delete(timer);
      if (streams.get(meeting) !== running) return;
      streams.delete(meeting);
      takeOffAir(meeting);
    }, LINGER_MS);
    timers.add(timer);
  }

  recordingPieces.of(service).add({
    started(film) {
      if (!isForUs(service, film)) return;
      streams.set(film.meeting, { film, stream: new LiveStream(), isOver: false });
      pushStream(service, film.meeting);
    },
    piece(film, bytes) {
      const running = runningOf(film);
      if (!running) return;
      const wasReady = running.stream.isReady;
      try {
        running.stream.add(bytes);
      } catch (error) {
        console.error('The live stream has ended:', error);
        end(running);
        return;
      }
      if (wasReady || !running.stream.isReady) return;
      putOnAir(film.meeting);
      pushStream(service, film.meeting);
    },
    ended(film) {
      const running = runningOf(film);
      if (running) end(running);
    },
  });
}
