import { z } from 'zod';

/** What a server for speech recognition answers ("verbose_json"). Simple ones send the text alone. */
const Answer = z.object({
  text: z.string(),
  segments: z
    .array(
      z.object({
        start: z.number(),
        end: z.number(),
        text: z.string(),
        avg_logprob: z.number().optional(),
        no_speech_prob: z.number().optional(),
      }),
    )
    .nullish(),
});

export interface Words {
  text: string;
  /** Seconds from the beginning of the sound. */
  start: number;
  end: number;
  /** From 0 to 1, where the server tells. */
  confidence?: number;
}

const SAMPLE_RATE = 16_000;
const HEADER_BYTES = 44;
const ANSWER_MS = 30_000;
/** Out of silence and noise these servers make words. They know it, and say so. */
const NO_SPEECH = 0.6;

/** Where speech is written down; nothing where the deployment names no server. */
export const transcriptionServer = () => process.env.TRANSCRIBE_URL || undefined;

function waveFile(samples: Buffer): Buffer {
  const header = Buffer.alloc(HEADER_BYTES);
  header.write('RIFF', 0, 'latin1');
  header.writeUInt32LE(HEADER_BYTES - 8 + samples.length, 4);
  header.write('WAVEfmt ', 8, 'latin1');
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(SAMPLE_RATE, 24);
  header.writeUInt32LE(SAMPLE_RATE * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write('data', 36, 'latin1');
  header.writeUInt32LE(samples.length, 40);
  return Buffer.concat([header, samples]);
}

/** Writes down one person's phrase: 16 bits a sample. Empty where nothing was said. */
export async function writeDown(samples: Buffer, language: string): Promise<Words[]> {
  const { TRANSCRIBE_KEY: key, TRANSCRIBE_MODEL: model } = process.env;
  const form = new FormData();
  form.set('file', new Blob([new Uint8Array(waveFile(samples))], { type: 'audio/wav' }), 'speech.wav');
  if (model) form.set('model', model);
  form.set('language', language);
  form.set('response_format', 'verbose_json');
  const response = await fetch(transcriptionServer()!, {
    method: 'POST',
    body: form,
    headers: key ? { authorization: `Bearer ${key}` } : {},
    signal: AbortSignal.timeout(ANSWER_MS),
  });
  if (!response.ok) throw new Error(`The transcription server answered with ${response.status}.`);
  const { text, segments } = Answer.parse(await response.json());
  const seconds = samples.length / 2 / SAMPLE_RATE;
  const all = segments?.length
    ? segments.flatMap(({ avg_logprob, no_speech_prob = 0, ...words }) =>
        no_speech_prob > NO_SPEECH
          ? []
          : [
              {
                ...words,
                ...(avg_logprob !== undefined && { confidence: Math.min(1, Math.exp(avg_logprob)) }),
              },
            ],
      )
    : [{ text, start: 0, end: seconds }];
  return all.map((words) => ({ ...words, text: words.text.trim() })).filter((words) => words.text !== '');
}
