import { z } from 'zod';
import type { Attendance } from '../../../../src/media/transcriber';
import type { Service } from '../../../ground/service';
import { mediaRoom } from '../../calls/meetings/attendance';
import type { Meeting } from '../../calls/meetings/Meeting';
import { dismissFromMediaRoom, mediaConfiguration } from '../../calls/signalling';
import { type HiddenPage, openHiddenPage } from '../recordings/recorder/hiddenPages';
import { type Words, writeDown } from './writeDown';

const Phrase = z.object({
  id: z.string(),
  participantId: z.number(),
  from: z.number(),
  to: z.number(),
  isFinal: z.boolean(),
  sound: z.base64(),
});
type Phrase = z.infer<typeof Phrase>;

/** The name by which the clients know it. */
const NAME = 'Transcriber';
/** Without encryption from end to end: whoever is written down must not believe that nobody listens. */
const NO_ENCRYPTION = 'delete globalThis.RTCRtpScriptTransform;';
/** The page's own code comes a little after the page. */
const ATTEND = `async (attendance) => {
  while (!globalThis.attend) await new Promise((resolve) => setTimeout(resolve, 50));
  await globalThis.attend(attendance);
}`;
const TELL = '(message) => globalThis.tell(message)';
const END_PHRASES = '() => globalThis.endPhrases?.()';
const START_MS = 25_000;
/** How long the last words of a recording may take. */
const LAST_MS = 40_000;
/** How many failures one after the other mean that nothing is to be expected any more. */
const MOST_FAILURES = 5;

export interface Hearing {
  /** Whether people read along: they get words before a phrase is over. */
  isRead(): boolean;
  /** Whether it is recorded: what was said before the end is written down also after it. */
  isKept(): boolean;
  /** A phrase is over. */
  onWords(participantId: number, from: number, words: readonly Words[]): void;
  /** Called when the transcriber has ended, for whatever reason. */
  onEnd(): void;
}

/** Listens to one meeting, and tells those who want captions what is said. */
export class Transcriber {
  readonly language: string;
  private page: HiddenPage | undefined;
  private isOver = false;
  private failures = 0;
  /** The latest phrase of each speaker: what they said before is written down first. */
  private readonly latest = new Map<number, Promise<void>>();
  private readonly hearing: Hearing;
  private readonly leave: () => void;

  constructor(service: Service, meeting: Meeting, language: string, hearing: Hearing) {
    this.language = language;
    this.hearing = hearing;
    this.leave = () => dismissFromMediaRoom(service, mediaRoom(meeting), NAME);
    this.start(service, meeting).catch((error) => {
      if (!this.isOver) console.error('The transcriber did not start:', error);
      this.end();
    });
  }

  end() {
    if (this.isOver) return;
    this.isOver = true;
    this.leave();
    void this.page?.close().catch(() => {});
    this.hearing.onEnd();
  }

  /** Waits until all that was said so far is written down. */
  async finish() {
    // a page that hangs has nothing more to say
    const late = new Promise<void>((resolve) => setTimeout(resolve, LAST_MS).unref());
    const told = this.isOver ? undefined : this.page?.run<void>(END_PHRASES).catch(() => {});
    await Promise.race([Promise.resolve(told).then(() => Promise.all(this.latest.values())), late]);
  }

  private async start(service: Service, meeting: Meeting) {
    const room = mediaRoom(meeting);
    const page = await openHiddenPage(service, '/transcriber', {
      host: meeting.organizer_id,
      width: 320,
      height: 180,
      script: NO_ENCRYPTION,
    });
    this.page = page;
    if (this.isOver) return page.close();
    void page.closed.then(() => this.end());
    await page.expose('takePhrase', (text) => this.take(Phrase.parse(JSON.parse(text))));
    const { bosh, mediaToken } = mediaConfiguration(service, {
      room,
      participantId: null,
      name: NAME,
      role: 'participant',
      gateway: false,
    });
    const attendance: Attendance = { room, bosh, mediaToken: mediaToken!, language: this.language };
    let timer: NodeJS.Timeout | undefined;
    const late = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error('The page is silent.')), START_MS);
    });
    await Promise.race([page.run(ATTEND, attendance), late]).finally(() => clearTimeout(timer));
  }

  private take(phrase: Phrase) {
    if (this.isOver) return;
    const { participantId, isFinal } = phrase;
    const before = this.latest.get(participantId);
    // what is said meanwhile comes again with the next part
    if (!isFinal && (before || !this.hearing.isRead())) return;
    const work: Promise<void> = (before ?? Promise.resolve())
      .then(() => this.understand(phrase))
      .finally(() => {
        if (this.latest.get(participantId) === work) this.latest.delete(participantId);
      });
    this.latest.set(participantId, work);
  }

  private async understand({ id, participantId, from, isFinal, sound }: Phrase) {
    const isWanted = () => !this.isOver || (isFinal && this.hearing.isKept());
    if (!isWanted()) return;
    try {
      const words = await writeDown(Buffer.from(sound, 'base64'), this.language.split('-')[0]!);
      this.failures = 0;
      if (!isWanted()) return;
      if (isFinal && words.length > 0) this.hearing.onWords(participantId, from, words);
      if (!this.isOver && this.hearing.isRead()) await this.tell(id, participantId, from, isFinal, words);
    } catch (error) {
      if (this.isOver) return;
      this.failures += 1;
      console.error('Nothing was written down:', error);
      if (this.failures >= MOST_FAILURES) this.end();
    }
  }

  private async tell(
    message_id: string,
    participantId: number,
    from: number,
    isFinal: boolean,
    words: readonly Words[],
  ) {
    const known = words.flatMap(({ confidence }) => confidence ?? []);
    // 1 would say that each phrase is whole, and begin a new notice
    const confidence = known.length > 0 ? Math.min(...known, 0.99) : undefined;
    await this.page?.run(TELL, {
      type: 'transcription-result',
      timestamp: new Date(from).toISOString(),
      message_id,
      participant: { name: String(participantId) },
      language: this.language,
      transcript: [{ text: words.map(({ text }) => text).join(' '), confidence }],
      is_interim: !isFinal,
    });
  }
}
