import { randomBytes } from 'node:crypto';
import { WaitingRoomStatus } from '../../../../../src/core/constants/meetings';
import { Refusal } from '../../../../ground/Refusal';
import type { Service } from '../../../../ground/service';
import { busyElsewhere, takeOut } from '../../../calls/meetings/attendance';
import { isOver, type Meeting } from '../../../calls/meetings/Meeting';
import { isModerator, newParticipant, type Participant } from '../../../calls/meetings/Participant';
import { pushMeeting, pushParticipants, pushToConference } from '../../../calls/meetings/pushes';
import { publish } from '../publish';
import { type Film, type FilmListener, type RecordingWish, recordingPieces } from '../recordingPieces';
import { addRecording, changeRecording } from '../recordings';
import { FILM_TYPES, type FilmedPage, filmPage } from './FilmedPage';
import { FilmFile } from './FilmFile';
import { hasBrowser, TooManyPages } from './hiddenPages';
import { FilmCutter } from './mp4';

/** How long a page may send nothing before it counts as hung. */
const SILENCE_MS = 20_000;
/** The shortest recording that a host expects to find afterwards. */
const SHORTEST_MS = 3_000;
/** How long a recording waits in an empty room. */
export const EMPTY_MS = 60_000;
const WATCH_MS = 5_000;

/** A full disk, say, must not keep the rest of an end from happening. */
async function attempt(failure: string, work: () => unknown) {
  try {
    await work();
  } catch (error) {
    console.error(`${failure}:`, error);
  }
}

interface Running {
  readonly film: Film;
  readonly participant: Participant;
  /** Lets the recorder's browser in, once. */
  readonly token: string;
  readonly storage_key: string;
  phase: 'preparing' | 'recording' | 'ending';
  page?: FilmedPage;
  file?: FilmFile;
  lastPiece: number;
  emptySince?: number;
  /** People were back while it ended, or a host wants another one: what is to be recorded then. */
  next?: RecordingWish;
  /** When it last looked different. */
  changed: number;
}

/** Films meetings, each at most once at a time. */
export class Recorder {
  private readonly service: Service;
  private readonly running = new Map<number, Running>();
  /** Meetings whose last start of a recording has failed, and whether others had taken all places. */
  private readonly failed = new Map<number, { isFull: boolean }>();
  private isClosing = false;
  /** Hears that a recording has failed, as soon as another one can begin. */
  whenFailed: (film: Film) => void = () => {};

  constructor(service: Service) {
    this.service = service;
    const timer = setInterval(() => this.watch(), WATCH_MS);
    service.onClose(() => {
      clearInterval(timer);
      // What was recorded lies on the disk, and is finished at the next start.
      this.isClosing = true;
      for (const { file } of this.running.values()) file?.close().catch(() => {});
    });
  }

  start(meeting: Meeting, wish: RecordingWish): void {
    const before = this.running.get(meeting.id);
    if (before && before.phase !== 'ending') throw new Refusal(409, 'This meeting is recorded already.');
    if (!hasBrowser()) throw new Refusal(503, 'This machine has no browser that could record.');
    // the last one is still being finished: this one follows
    if (before) {
      before.next = wish;
      return;
    }
    const { service } = this;
    const participant = newParticipant({
      id: service.newId(),
      person_id: service.newId(),
      name: 'Recorder',
      recorder: true,
      passed: true,
      waiting_room_status: meeting.waiting_room ? WaitingRoomStatus.ADMITTED : null,
    });
    meeting.participants.push(participant);
    const running: Running = {
      film: { id: service.newId(), meeting, wish, mimetype: FILM_TYPES[wish.type] },
      participant,
      token: randomBytes(24).toString('base64url'),
      storage_key: service.files.newKey(wish.type === 'both' ? 'film.mp4' : 'sound.m4a'),
      phase: 'preparing',
      lastPiece: Date.now(),
      changed: Date.now(),
    };
    this.running.set(meeting.id, running);
    this.failed.delete(meeting.id);
    this.tell('preparing', running.film);
    pushParticipants(service, meeting, [participant]);
    pushMeeting(service, meeting);
    pushToConference(service, meeting, { event: 'START_RECORDING_REQUESTED' });
    this.film(running).catch((error) => this.fail(running, error));
  }

  /** Starts a planned recording: nobody has pressed anything, but the hosts see it if it can't be. */
  startByItself(meeting: Meeting, wish: RecordingWish): void {
    const running = this.running.get(meeting.id);
    if (running) {
      if (running.phase === 'ending') running.next = wish;
      return;
    }
    if (hasBrowser()) {
      this.start(meeting, wish);
      return;
    }
    this.failed.set(meeting.id, { isFull: false });
    pushMeeting(this.service, meeting);
  }

  /** Ends a recording: a host wants it, or the meeting is over. */
  async stop(meeting: Meeting): Promise<void> {
    const running = this.running.get(meeting.id);
    if (running) await this.end(running, 'stopped');
  }

  /** The session that comes with this token is the recorder, once. */
  admit(token: string, session_key: string): Meeting | undefined {
    const running = [...this.running.values()].find((one) => one.token === token);
    if (running?.phase !== 'preparing' || running.participant.session_key !== null) return undefined;
    running.participant.session_key = session_key;
    return running.film.meeting;
  }

  /** What pages learn of it. */
  fields({ id }: Meeting) {
    const running = this.running.get(id);
    if (!running)
      return {
        recording_status: this.failed.has(id) ? ('init_record_failed' as const) : null,
        recorder_full: this.failed.get(id)?.isFull ?? false,
        // what isn't sent stays as it was: a host would wait for the last recording, and couldn't begin another
        current_recordings: [],
      };
    const { film, phase, changed } = running;
    const state = { preparing: 'prepare_recording', recording: 'recording', ending: 'processing' } as const;
    return {
      record_type: film.wish.type,
      recorder_full: false,
      recording_status: phase === 'preparing' ? ('initializing' as const) : ('recording' as const),
      current_recordings: film.wish.streamOnly
        ? []
        : [
            {
              id: film.id,
              last_updated: changed,
              publishing_state: state[phase],
              end_time: phase === 'ending' ? new Date(changed).toISOString() : null,
              record_type: film.wish.type,
            },
          ],
    };
  }

  private async film(running: Running) {
    const { service } = this;
    const { film, storage_key, token } = running;
    const { meeting, wish } = film;
    if (!wish.streamOnly)
      running.file = await FilmFile.create(service.files.path(storage_key), (error) =>
        this.fail(running, error),
      );
    const cutter = new FilmCutter();
    const take = (bytes: Buffer) => {
      running.lastPiece = Date.now();
      for (const piece of cutter.take(bytes)) {
        running.file?.add(piece);
        this.tell('piece', film, piece);
      }
    };
    const isWanted = () => running.phase === 'preparing';
    const address = `/recorder/${token}`;
    const page = await filmPage(service, address, wish.type, meeting, take, isWanted);
    running.page = page;
    // the host may have thought better of it, and the meeting may be over
    if (!isWanted()) return page.close();
    void page.closed.then(() => this.fail(running, new Error('The browser ended.')));
    running.lastPiece = Date.now();
    if (!wish.streamOnly)
      addRecording(service, {
        id: film.id,
        conference_call_id: meeting.id,
        owner_id: meeting.organizer_id,
        organization_id: meeting.organization_id,
        kind: wish.type === 'both' ? 'video' : 'audio',
        mimetype: film.mimetype.split(';')[0]!,
        storage_key,
        transcribe: wish.transcribe,
        finished_transcribing: !wish.transcribe,
        is_filmed: true,
      });
    this.turn(running, 'recording');
    this.tell('started', film);
  }

  private async fail(running: Running, error: Error) {
    if (this.isClosing || running.phase === 'ending') return;
    console.error('The recording has ended:', error.message);
    const { meeting } = running.film;
    const isHostThere = meeting.participants.some((one) => one.viewing_call && isModerator(one));
    // whoever leads and comes later sees it
    if (running.phase === 'preparing' || !isHostThere)
      this.failed.set(meeting.id, { isFull: error instanceof TooManyPages });
    if (running.phase === 'recording')
      pushToConference(this.service, meeting, { event: 'VIDEO_RECORDING_STOPPED_UNEXPECTEDLY' });
    await this.end(running, 'failed');
  }

  private async end(running: Running, reason: 'stopped' | 'failed') {
    if (running.phase === 'ending') return;
    const { film, participant, page, file, phase } = running;
    const { meeting } = film;
    const hasStarted = phase === 'recording';
    const lasted = Date.now() - running.changed;
    this.turn(running, 'ending');
    if (reason === 'stopped') await attempt('The end of a recording is missing', () => page?.end());
    await attempt('The recorder stays open', () => page?.close());
    await attempt('A recording stays open', () => file?.close());
    this.tell('ended', film, reason);
    await attempt('The recorder stays in the meeting', () =>
      takeOut(this.service, meeting, participant, true),
    );
    meeting.participants = meeting.participants.filter((one) => one !== participant);
    if (this.isClosing) return;
    if (file && hasStarted) {
      const end_time = new Date(running.changed).toISOString();
      await attempt('A recording could not be marked as ended', () => {
        changeRecording(this.service, film.id, { end_time, publishing_state: 'processing' });
      });
      await publish(this.service, film.id);
      // nothing has come of it, and its host would look for it in vain
      if (reason === 'stopped' && lasted > SHORTEST_MS && !this.service.tables.recordings.get(film.id))
        pushToConference(this.service, meeting, { event: 'VIDEO_RECORDING_STOPPED_UNEXPECTEDLY' });
    } else if (file)
      await attempt('A film stays on the disk', () => this.service.files.delete(running.storage_key));
    this.running.delete(meeting.id);
    pushParticipants(this.service, meeting, [participant]);
    pushMeeting(this.service, meeting);
    if (reason === 'failed') this.whenFailed(film);
    if (running.next && !isOver(meeting)) this.startByItself(meeting, running.next);
  }

  private turn(running: Running, phase: Running['phase']) {
    running.phase = phase;
    running.changed = Math.max(Date.now(), running.changed + 1);
    pushMeeting(this.service, running.film.meeting);
  }

  private tell<Event extends keyof FilmListener>(
    event: Event,
    ...words: Parameters<NonNullable<FilmListener[Event]>>
  ) {
    for (const listener of recordingPieces.of(this.service))
      try {
        (listener[event] as ((...words: unknown[]) => void) | undefined)?.(...words);
      } catch (error) {
        // nobody who listens can end a recording
        console.error('A listener of the recorder failed:', error);
      }
  }

  private watch() {
    const now = Date.now();
    for (const running of this.running.values()) {
      const { meeting } = running.film;
      if (running.phase !== 'recording') continue;
      if (now - running.lastPiece > SILENCE_MS) void this.fail(running, new Error('Nothing comes any more.'));
      // whoever is in a breakout room comes back, and expects the recording to go on
      const isEmpty =
        !meeting.participants.some(({ viewing_call, recorder }) => viewing_call && !recorder) &&
        ![...busyElsewhere.of(this.service)].some((isBusy) => isBusy(meeting));
      running.emptySince = isEmpty ? (running.emptySince ?? now) : undefined;
      if (isOver(meeting) || now - (running.emptySince ?? now) > EMPTY_MS) void this.stop(meeting);
    }
  }
}
