/*
 * Checks how transcript segments become rows, how text is found in them and which segment is
 * spoken at a given second. The same three segments feed each test; the first two pass them
 * through rowsOf, the last asks segmentAt directly.
 */
import { expect, it } from 'vitest';
import { PublishingState } from '@/core/constants/recordings';
import type { TranscriptionSegment } from '../state';
import { occurrencesOf, queryPattern, rowsOf, segmentAt, termsPattern } from './transcriptRows';

/**
 * The id sets the times: segment 2 runs from 20 to 28, two seconds short of the next one.
 */
const said = (id: number, name: string, hypothesis: string): TranscriptionSegment => ({
  id,
  recording_id: 1,
  participant_name: name,
  hypothesis,
  beginSec: id * 10,
  endSec: id * 10 + 8,
  sentiment: null,
  question_flag: false,
});
const segments = [
  said(1, 'Ann', 'Hello. May I?'),
  said(2, 'Ann', 'We met in May, in Mayfield.'),
  said(3, 'Bo', 'Bye'),
];
const recording = {
  id: 1,
  start_time: '',
  end_time: '',
  publishing_state: PublishingState.PUBLISHED,
  download_link: null,
};

it('names a speaker once, and says why a recording has no transcript', () => {
  const texts = rowsOf(
    [
      { ...recording, has_transcriptions: true },
      { ...recording, id: 2 },
      { ...recording, id: 3, transcribe: true },
      { ...recording, id: 4, transcribe: true, finished_transcribing: true },
    ],
    (id) => (id === 1 ? segments : undefined),
  ).map((row) => (row.kind === 'said' ? row.isNew : row.kind === 'notice' ? row.text : row.index));
  // Numbers are break rows and booleans are isNew: Ann's second segment gives false, Bo's gives
  // true.
  expect(texts).toEqual([
    0,
    true,
    false,
    true,
    1,
    'call_summary.no_transcription',
    2,
    'call_summary.transcription.processing',
    3,
    'call_summary.transcription.error',
  ]);
});

it('finds a search anywhere, and terms as whole words', () => {
  const rows = rowsOf([{ ...recording, has_transcriptions: true }], () => segments);
  const found = (pattern: RegExp | undefined) => occurrencesOf(rows, pattern);
  // Row 0 is the break, so "may" finds row 1 once and row 2 twice, the second time inside
  // "Mayfield".
  expect([
    found(queryPattern('may')),
    found(termsPattern(['May', 'Mayfield'])),
    found(queryPattern('.')),
    found(queryPattern('(')),
    found(termsPattern([])),
  ]).toEqual([[1, 2, 2], [1, 2, 2], [1, 2], [], []]);
});

it('knows what is said now', () => {
  // The end is exclusive: 17.9 is still in segment 1, while 18 falls in the gap.
  expect([0, 10, 17.9, 18, 25, 99].map((time) => segmentAt(segments, time)?.id)).toEqual([
    undefined,
    1,
    1,
    undefined,
    2,
    undefined,
  ]);
});
