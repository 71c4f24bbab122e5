/*
 * Turns films that are being recorded into live streams, for the service's own pages and through
 * relays for other networks. The recorder's events drive it: preparing sets up a Running, every
 * piece is cut by its LiveStream and handed on to the relays, and the end of the film closes both.
 * Two collections share the Running: underWay holds it while pieces are taken, streams holds it
 * for the meeting until some time after the end. That is why viewers can still fetch parts of a
 * stream that is no longer listed as in use.
 */
import type { StreamingTargetInUse } from '../../../../src/meeting/state/conference/ConferenceCallRecord';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import { onAirSince, prepareAir, putOnAir, takeOffAir } from '../../calls/meetings/onAir';
import { pushStream } from '../../calls/meetings/pushes';
import { type Film, recordingPieces } from '../recordings/recordingPieces';
import { LiveStream } from './LiveStream';
import { Relay } from './Relay';
import { program, type Target, targetsOf } from './targets';

/** How long a stream is kept after its end: viewers are some seconds behind. */
const LINGER_MS = 60_000;

interface Running {
  readonly film: Film;
  readonly targets: readonly (Target & { readonly relay?: Relay })[];
  readonly stream: LiveStream;
  /**
   * Once true, targetsInUse lists nothing, while streamOf still finds the stream until the timer
   * in end() drops it.
   */
  isOver: boolean;
}

/** The newest stream of each meeting. */
const streams = new WeakMap<Meeting, Running>();

/** Where the meeting is streamed to, or will be in a moment. */
export function targetsInUse(meeting: Meeting): StreamingTargetInUse[] {
  const running = streams.get(meeting);
  if (!running || running.isOver) return [];
  return running.targets.map(({ name, share_url, relay }) => {
    if (relay) return { name, started_at: relay.startedAt, share_url };
    const started_at = onAirSince(meeting) ?? null;
    // Until the meeting is on air, started_at is null, and so is the address: the target is
    // listed, but there is nothing to play yet.
    const stream_url = started_at && `/live_streams/${meeting.id}/${running.film.id}/stream.m3u8`;
    return { name, started_at, stream_url, share_url };
  });
}

const isForUs = ({ name }: Target) => name === 'ORVIK';

/** The stream that this film makes for our own pages, while there is something of it left. */
export function streamOf(meeting: Meeting, filmId: number): LiveStream | undefined {
  const running = streams.get(meeting);
  return running?.film.id === filmId && running.targets.some(isForUs) ? running.stream : undefined;
}

/** A request that names no target means all that there are. */
function wantedTargets(service: Service, { meeting, wish, mimetype }: Film): Target[] {
  // Only the beginning of the type counts, so "video/mp4;codecs=..." passes and "video/webm" gives
  // no targets.
  if (!wish.stream || !/^(video|audio)\/mp4/.test(mimetype)) return [];
  return targetsOf(service, meeting).filter(
    ({ name }) => wish.streamTargets.length === 0 || wish.streamTargets.includes(name),
  );
}

/** Makes a stream out of each film that is to be seen live. */
export function streamFilms(service: Service): void {
  const timers = new Set<NodeJS.Timeout>();
  const underWay = new Set<Running>();
  service.onClose(() => {
    for (const timer of timers) clearTimeout(timer);
    for (const { targets } of underWay) for (const { relay } of targets) relay?.end();
  });
  const runningOf = (film: Film) => [...underWay].find((running) => running.film.id === film.id);

  function end(running: Running): void {
    const { meeting } = running.film;
    // This comes before pushStream, so that targetsInUse is already empty when people are told.
    running.isOver = true;
    underWay.delete(running);
    running.stream.end();
    for (const { relay } of running.targets) relay?.end();
    pushStream(service, meeting);
    const timer = setTimeout(() => {
      timers.delete(timer);
      // A newer film may have taken the meeting's place within the minute. If film 8 is prepared
      // 20 seconds after film 7 ended, the timer of film 7 finds film 8 here and must not take it
      // off the air.
      if (streams.get(meeting) !== running) return;
      streams.delete(meeting);
      takeOffAir(meeting);
    }, LINGER_MS);
    timers.add(timer);
  }

  recordingPieces.of(service).add({
    // people are told that it will come
    preparing(film) {
      const { meeting } = film;
      const tell = () => pushStream(service, meeting);
      const targets = wantedTargets(service, film).map((target) =>
        target.address && program ? { ...target, relay: new Relay(program, target.address, tell) } : target,
      );
      // Without a Running, the later pieces and the end of this film are passed over.
      if (targets.length === 0) return;
      const running = { film, targets, stream: new LiveStream(), isOver: false };
      prepareAir(meeting);
      streams.set(meeting, running);
      underWay.add(running);
      tell();
    },
    piece(film, bytes) {
      const running = runningOf(film);
      if (!running) return;
      // Read before the piece is added, so that the step from not ready to ready is seen just once
      // and the meeting is put on air once per film.
      const wasReady = running.stream.isReady;
      try {
        const found = running.stream.add(bytes);
        for (const { relay } of running.targets) relay?.add(found);
      } catch (error) {
        console.error('The live stream has ended:', error);
        // This takes the film out of underWay: later pieces are ignored, and ended() finds nothing
        // to end a second time.
        end(running);
        return;
      }
      if (wasReady || !running.stream.isReady || !running.targets.some(isForUs)) return;
      putOnAir(film.meeting);
      pushStream(service, film.meeting);
    },
    ended(film) {
      const running = runningOf(film);
      if (running) end(running);
    },
  });
}
