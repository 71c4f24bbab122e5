import type { ConferencingTrack, EndpointMessage } from '../conferencing';
import { installConferencingLibrary } from '../conferencing/library';
import { toBase64 } from '../toBase64';
import { hearTrack } from './hearTrack';
import { type Phrase, PhraseCutter } from './PhraseCutter';

/** The meeting to attend, and the language that people speak there. */
export interface Attendance {
  readonly room: string;
  readonly bosh: string;
  readonly mediaToken: string;
  readonly language: string;
}

/** A phrase on its way to the service: 16 bits a sample. */
interface SpokenPhrase extends Omit<Phrase, 'samples'> {
  readonly participantId: number;
  readonly sound: string;
}

declare global {
  /** Takes a phrase. The service defines it, which opens this page. */
  var takePhrase: (phrase: string) => void;
}

/** Screens have a sound too ("c123"), and telephones no participant. */
const PERSON = /^\d+$/;

/** How long the last words may take from this page to the service. */
const LAST_WORDS_MS = 1_000;

/** Samples as whole numbers of 16 bits. */
const encode = (samples: Float32Array): string =>
  toBase64(
    new Uint8Array(Int16Array.from(samples, (sample) => Math.max(-1, Math.min(1, sample)) * 0x7fff).buffer),
  );

/** Joins a meeting's media, hands over what each person says, and gives what tells the others how it was understood. */
export async function attend({ room, bosh, mediaToken, language }: Attendance): Promise<void> {
  const library = installConferencingLibrary();
  library.init();
  const connection = library.createConnection(null, null, {
    serviceUrl: `${bosh}?room=${room}`,
    mediaToken,
    gatherStats: false,
  });
  await new Promise<void>((resolve, reject) => {
    connection.on('connection.established', resolve);
    connection.on('connection.failed', reject);
    connection.connect();
  });
  connection.on('connection.failed', () => globalThis.close());

  const conference = connection.createConference(room, { channelLastN: 0 });
  conference.setLocalProperty('transcription_language', language);
  const heard = new Map<ConferencingTrack, PhraseCutter>();
  const hear = async (track: ConferencingTrack) => {
    if (track.local || track.kind !== 'audio') return;
    const name = conference.getParticipant(track.endpointId)?.displayName ?? '';
    if (!PERSON.test(name)) return;
    const cutter = new PhraseCutter(`${track.endpointId}-${Date.now()}`, ({ samples, ...phrase }) => {
      const spoken: SpokenPhrase = { ...phrase, participantId: Number(name), sound: encode(samples) };
      globalThis.takePhrase(JSON.stringify(spoken));
    });
    heard.set(track, cutter);
    await hearTrack(
      track.mediaTrack,
      (samples) => cutter.take(samples),
      () => heard.get(track) === cutter,
    );
    cutter.end();
  };
  conference.on('conference.trackAdded', (track) => {
    void hear(track);
    // it comes over another connection now
    track.stream.addEventListener('addtrack', () => heard.has(track) && void hear(track));
  });
  conference.on('conference.trackRemoved', (track) => void heard.delete(track));
  // whoever speaks just now is cut off: what they have said so far is all that is wanted
  const endPhrases = () => {
    for (const cutter of heard.values()) cutter.end();
  };
  // the meeting is over, or the service doesn't want us any more
  connection.on('connection.disconnected', () => {
    endPhrases();
    setTimeout(() => globalThis.close(), LAST_WORDS_MS);
  });
  Object.assign(globalThis, {
    tell: (message: EndpointMessage) => conference.sendEndpointMessage(message),
    endPhrases,
  });
  await new Promise<void>((resolve, reject) => {
    conference.on('conference.joined', resolve);
    conference.on('conference.failed', reject);
    conference.join();
  });
}
