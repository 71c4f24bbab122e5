import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { defineArea } from '../../../ground/area';
import { languageOf } from '../../../mails';
import { mediaRoom } from '../../calls/meetings/attendance';
import { meetingById } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import { captionWishes } from '../../calls/signalling';
import { findAccount } from '../../people/accounts/rights';
import { featureRules, meetingHas } from '../../people/features';
import { hasBrowser } from '../recordings/recorder/hiddenPages';
import { type Film, recordingPieces } from '../recordings/recordingPieces';
import { addSegment, changeRecording } from '../recordings/recordings';
import { sendTranscript } from './sendTranscript';
import { Transcriber } from './Transcriber';
import { transcriptionServer } from './writeDown';

/** A language's code, with its region perhaps. */
const LANGUAGE = /^[a-z]{2,3}(-[A-Za-z0-9]{2,8})*$/;

/** Whether what is said can be written down here: that takes a server that understands speech, and a browser that listens. */
export const canTranscribe = () => transcriptionServer() !== undefined && hasBrowser();

const AGAIN_MS = 10_000;

/** Why a meeting is listened to. */
interface Need {
  /** The language in which people read captions; nothing while they don't. */
  captions?: string | undefined;
  /** The film whose host wants to have in writing what was said. */
  film?: Film | undefined;
  /** When the film was over; its last words may still be on their way. */
  filmedUntil?: number | undefined;
  transcriber?: Transcriber | undefined;
  /** The transcriber before this one. It may still write down its last words. */
  former?: Transcriber | undefined;
}

/** Writes down what is said: for those who read captions, and beside recordings whose host has asked for it. */
export default defineArea({
  start(service) {
    const needs = new Map<string, Need>();
    featureRules.of(service).add((features) => {
      if (canTranscribe()) return;
      features.delete(FeatureType.CALL_CAPTIONING);
      features.delete(FeatureType.TRANSCRIPTIONS);
    });

    function begin(meeting: Meeting, need: Need) {
      const asked = need.captions ?? '';
      // a recording says nothing of the language: people most likely speak their host's
      const host = findAccount(service.data, meeting.organizer_id);
      const language = LANGUAGE.test(asked) ? asked : languageOf(service, host?.language);
      const transcriber: Transcriber = new Transcriber(service, meeting, language, {
        isRead: () => need.captions !== undefined,
        isKept: () => need.film !== undefined,
        onWords(participantId, from, words) {
          const name = meeting.participants.find(({ id }) => id === participantId)?.name;
          // people know of being written down while they are recorded with it, and only then
          if (!need.film || name === undefined || from > (need.filmedUntil ?? from)) return;
          for (const { text, start, end, confidence } of words)
            addSegment(service, {
              conference_call_id: meeting.id,
              participant_id: participantId,
              participant_name: name,
              hypothesis: text,
              from: from + start * 1000,
              to: from + end * 1000,
              confidence: confidence ?? null,
            });
        },
        onEnd() {
          need.transcriber = undefined;
          need.former = transcriber;
          // a browser that ended, say: whoever still needs the transcriber gets another
          setTimeout(() => change(mediaRoom(meeting), {}), AGAIN_MS).unref();
        },
      });
      need.transcriber = transcriber;
    }

    /** Changes what a room needs. A transcriber understands one language for as long as it stays. */
    function change(room: string, fields: Need) {
      const need = Object.assign(needs.get(room) ?? {}, fields);
      needs.set(room, need);
      if (need.captions === undefined && !need.film) {
        needs.delete(room);
        need.transcriber?.end();
        return;
      }
      const meeting = service.data.meetings.find((one) => mediaRoom(one) === room);
      const isHeard = need.captions !== undefined || need.filmedUntil === undefined;
      if (meeting && isHeard && !need.transcriber && canTranscribe()) begin(meeting, need);
    }

    /** The last words of a film still come when it is over. */
    async function finish(film: Film) {
      const room = mediaRoom(film.meeting);
      const need = needs.get(room);
      if (need?.film === film) {
        need.filmedUntil = Date.now();
        await Promise.all([need.transcriber?.finish(), need.former?.finish()]);
        // a host may have begun another one meanwhile
        if (need.film === film) change(room, { film: undefined });
      }
      close(film.id, film.meeting);
    }
    function close(id: number, meeting: Meeting | undefined) {
      const recording = changeRecording(service, id, { finished_transcribing: true });
      // where nobody spoke there is nothing to read
      if (recording && meeting && service.tables.transcript_segments.count({ recording_id: id }))
        sendTranscript(service, meeting);
    }

    captionWishes.of(service).add((room, captions) => {
      const meeting = service.data.meetings.find((one) => mediaRoom(one) === room);
      change(room, {
        captions: meeting && meetingHas(service, meeting, FeatureType.CALL_CAPTIONING) ? captions : undefined,
      });
    });
    recordingPieces.of(service).add({
      started: (film) =>
        film.wish.transcribe && change(mediaRoom(film.meeting), { film, filmedUntil: undefined }),
      ended: (film) => {
        if (film.wish.transcribe) finish(film).catch(console.error);
      },
    });
    // Recordings that a restart has cut off get no more words. The mail needs an address of the service to lead to.
    service.http.server.once('listening', () => {
      for (const one of service.tables.recordings.find({ finished_transcribing: false }))
        close(one.id, meetingById(service, one.conference_call_id));
    });
    service.onClose(() => {
      for (const need of needs.values()) {
        need.film = undefined;
        need.transcriber?.end();
      }
    });
  },
});
