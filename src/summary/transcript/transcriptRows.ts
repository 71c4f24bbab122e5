import { escapeRegExp } from 'es-toolkit';
import type { MessageId } from '@/locales';
import type { Recording } from '@/recordings/list';
import type { TranscriptionSegment } from '../state';

/** A line of the transcript: where a recording begins, what somebody said, or why nothing stands here. */
export type Row =
  | { readonly kind: 'break'; readonly recording: Recording; readonly index: number }
  | { readonly kind: 'notice'; readonly text: MessageId; readonly isError: boolean }
  | {
      readonly kind: 'said';
      readonly segment: TranscriptionSegment;
      /** Another one spoke before. */
      readonly isNew: boolean;
    };

/** Why a recording has no transcript, or not yet. */
function noticeOf({ transcribe, finished_transcribing }: Recording): Row {
  if (!transcribe) return { kind: 'notice', text: 'call_summary.no_transcription', isError: false };
  return finished_transcribing
    ? { kind: 'notice', text: 'call_summary.transcription.error', isError: true }
    : { kind: 'notice', text: 'call_summary.transcription.processing', isError: false };
}

export function rowsOf(
  recordings: readonly Recording[],
  segmentsOf: (id: number) => readonly TranscriptionSegment[] | undefined,
): readonly Row[] {
  return recordings.flatMap((recording, index): Row[] => {
    const segments = recording.has_transcriptions ? segmentsOf(recording.id) : undefined;
    return [
      { kind: 'break', recording, index },
      ...(segments?.map((segment, place): Row => {
        const before = segments[place - 1];
        return { kind: 'said', segment, isNew: before?.participant_name !== segment.participant_name };
      }) ?? [noticeOf(recording)]),
    ];
  });
}

/** Finds what is searched for, wherever it stands. */
export const queryPattern = (query: string): RegExp | undefined =>
  query.trim() ? new RegExp(`(${escapeRegExp(query.trim())})`, 'gi') : undefined;

/** Finds whole words out of a list, the longest first: "Tomas Novak" is one name. */
export const termsPattern = (terms: readonly string[]): RegExp | undefined =>
  terms.length > 0
    ? new RegExp(
        `(?<![\\p{L}\\p{N}])(${terms
          .toSorted((a, b) => b.length - a.length)
          .map(escapeRegExp)
          .join('|')})(?![\\p{L}\\p{N}])`,
        'giu',
      )
    : undefined;

/** The row of each thing found, in the order in which they stand. */
export const occurrencesOf = (rows: readonly Row[], pattern: RegExp | undefined): readonly number[] =>
  pattern
    ? rows.flatMap((row, place) =>
        row.kind === 'said' ? (row.segment.hypothesis.match(pattern) ?? []).map(() => place) : [],
      )
    : [];

/** What is said at this time: what began last, where two speak at once. */
export function segmentAt(
  segments: readonly TranscriptionSegment[],
  time: number,
): TranscriptionSegment | undefined {
  let [from, to] = [0, segments.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (segments[middle]!.beginSec <= time) from = middle + 1;
    else to = middle;
  }
  const last = segments[from - 1];
  return last && time < last.endSec ? last : undefined;
}
