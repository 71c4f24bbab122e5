/*
 * Follows speech from the sound of a phrase to the mail about the transcript. Two tests run
 * writeDown against a local HTTP server whose address goes into the environment, one gives a
 * Transcriber a fake page instead of a browser, and the last ends films through recordingPieces
 * and looks into the mailbox. They share end, which serve sets and afterEach calls.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { startTestService } from '../../../testing';
import { newMeeting } from '../../calls/meetings/Meeting';
import * as hiddenPages from '../recordings/recorder/hiddenPages';
import { type Film, recordingPieces } from '../recordings/recordingPieces';
import { addRecording, addSegment } from '../recordings/recordings';
import { Transcriber } from './Transcriber';
import { transcriptionServer, writeDown } from './writeDown';

/**
 * Does nothing at first, so that afterEach can call it also when no server was begun.
 */
let end = () => {};
afterEach(() => {
  end();
  vi.unstubAllEnvs();
});

/** Plays a transcription server that answers this, and keeps what it was sent. */
async function serve(status: number, answer: object) {
  // Returned before any request has come; the handler fills the same array later.
  const heard: { body: string; authorization: string | undefined }[] = [];
  const server = createServer(async (request, response) => {
    const parts: Buffer[] = [];
    for await (const part of request) parts.push(part);
    // Latin1 turns each byte into one character, so the binary sound survives beside the form's
    // text.
    heard.push({
      body: Buffer.concat(parts).toString('latin1'),
      authorization: request.headers.authorization,
    });
    response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(answer));
  });
  // Port 0 lets the system choose a free one, which can be read only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
  end = () => server.close();
  vi.stubEnv('TRANSCRIBE_URL', `http://localhost:${(server.address() as AddressInfo).port}/transcriptions`);
  return heard;
}
/**
 * One second of silence: 16,000 samples of 2 bytes each.
 */
const second = Buffer.alloc(32_000);

it('sends a phrase as a sound file, and takes the words without those made out of silence', async () => {
  const heard = await serve(200, {
    text: 'Hello there. Thanks for watching!',
    segments: [
      { start: 0, end: 0.6, text: ' Hello there.', avg_logprob: -0.1, no_speech_prob: 0.01 },
      { start: 0.6, end: 1, text: ' Thanks for watching!', avg_logprob: -0.9, no_speech_prob: 0.9 },
    ],
  });
  vi.stubEnv('TRANSCRIBE_KEY', 'secret');
  const words = await writeDown(second, 'de');
  // The first confidence is exp(-0.1), about 0.905. The second segment is dropped because its
  // no_speech_prob of 0.9 is above 0.6.
  expect(words).toEqual([{ start: 0, end: 0.6, text: 'Hello there.', confidence: expect.closeTo(0.9, 1) }]);
  expect(heard[0]!.authorization).toBe('Bearer secret');
  // The s flag lets the dots run over the line breaks between the parts of the form.
  expect(heard[0]!.body).toMatch(/name="file"; filename="speech.wav".*RIFF.*name="language"\r\n\r\nde\r\n/s);
});

it('takes the text alone too, and says when there was an error', async () => {
  await serve(200, { text: ' Hello. ' });
  // Without segments the whole text becomes one entry, as long as the sound: 32,000 / 2 / 16,000 =
  // 1 second.
  expect(await writeDown(second, 'en')).toEqual([{ start: 0, end: 1, text: 'Hello.' }]);
  // The next serve overwrites end, so this server has to be closed first.
  end();
  await serve(500, {});
  await expect(writeDown(second, 'en')).rejects.toThrow('500');
  vi.stubEnv('TRANSCRIBE_URL', '');
  expect(transcriptionServer()).toBeUndefined();
});

it('writes down the last words of a recording also when the meeting has ended meanwhile', async () => {
  await serve(200, { text: 'Goodbye.' });
  const service = await startTestService();
  onTestFinished(service.close);
  // Replaced when the transcriber exposes takePhrase; calling it then plays the page handing over
  // a phrase.
  let take = (_phrase: string) => {};
  let close = () => {};
  // Stands for the page's run and resolves at once, so the start succeeds long before its time
  // limit.
  const attend = vi.fn(async () => undefined);
  vi.spyOn(hiddenPages, 'openHiddenPage').mockResolvedValue({
    closed: new Promise<void>((resolve) => {
      close = resolve;
    }),
    expose: async (_: string, hear: typeof take) => {
      take = hear;
    },
    run: attend as never,
    close: async () => undefined,
  });
  // Nobody reads along, so nothing is told to the page; isKept alone lets the phrase be written
  // down after the end.
  const hearing = { isRead: () => false, isKept: () => true, onWords: vi.fn(), onEnd: vi.fn() };
  const transcriber = new Transcriber(service, service.data.meetings[0]!, 'en', hearing);
  // The transcriber runs the page only after exposing takePhrase, so from here on take is the real
  // one.
  await vi.waitFor(() => expect(attend).toHaveBeenCalled());
  const sound = second.toString('base64');
  take(JSON.stringify({ id: 'a', participantId: 1, from: 5, to: 1_005, isFinal: true, sound }));
  // The phrase is already in the transcriber's queue when the page closes, which ends the
  // transcriber.
  close();
  await vi.waitFor(() => expect(hearing.onEnd).toHaveBeenCalled());
  // After the end this no longer asks the page for phrases, but still waits for those in the
  // queue.
  await transcriber.finish();
  // The phrase's own start, 5, is passed on unchanged; the words count their seconds from there.
  expect(hearing.onWords).toHaveBeenCalledExactlyOnceWith(1, 5, [{ text: 'Goodbye.', start: 0, end: 1 }]);
});

it('tells the host that the transcript of a recording is there, unless they want no such mails', async () => {
  const service = await startTestService();
  onTestFinished(service.close);
  const host = service.data.accounts.find(({ person }) => person.name.startsWith('Hanna'))!;
  const meeting = newMeeting(host, {
    id: service.newId(),
    access_code: '7000000077',
    subject: 'Written down',
  });
  service.data.meetings.push(meeting);
  const mail = () => service.mailbox.latest(host.person.email)?.subject;
  // Compared with later, since the mailbox may already hold something for this host.
  const before = mail();
  async function film(words: string) {
    const { id } = addRecording(service, {
      conference_call_id: meeting.id,
      owner_id: host.id,
      organization_id: host.organization_id,
      kind: 'audio',
      mimetype: 'audio/mp4',
      storage_key: service.files.newKey('sound.m4a'),
      transcribe: true,
    });
    const now = Date.now();
    const said = { conference_call_id: meeting.id, participant_id: 1, participant_name: 'Gus' };
    // A film without words leaves no segment, and then no mail is sent.
    if (words) addSegment(service, { ...said, hypothesis: words, from: now, to: now + 1000 });
    // The cast allows a film with just the three fields that the transcription area reads when one
    // ends.
    const over = { id, meeting, wish: { transcribe: true } } as Film;
    for (const { ended } of recordingPieces.of(service)) ended?.(over, 'stopped');
    // The flag is set just before sendTranscript is called, without a pause between, so whoever
    // sees it can check the mailbox.
    await vi.waitFor(() =>
      expect(service.tables.recordings.get(id)).toMatchObject({ finished_transcribing: true }),
    );
  }
  await film('');
  expect(mail()).toBe(before);
  const wantTranscripts = (wants: boolean) => {
    // The setting says what is disabled, hence the negation.
    host.conference_call_settings = { disabled_email_types: { transcription_summaries: !wants } };
  };
  wantTranscripts(false);
  await film('Hello.');
  expect(mail()).toBe(before);
  wantTranscripts(true);
  await film('Hello again.');
  expect(mail()).toBe('Transcript of "Written down"');
});
