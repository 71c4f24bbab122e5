import type { TranscriptionSegment } from '../state';

/** From here on a sentence counts as good or bad. */
const STRONG = 0.9;

export type InsightMarkerType = 'positive' | 'negative' | 'question';
export interface Marker {
  readonly key: string;
  readonly type: InsightMarkerType;
  readonly segment: TranscriptionSegment;
}

/** The sentences worth jumping to: first all good ones, then the bad ones, then the questions. */
export function markersOf(segments: readonly TranscriptionSegment[]): readonly Marker[] {
  const are = (type: InsightMarkerType, isIt: (segment: TranscriptionSegment) => boolean): Marker[] =>
    segments.filter(isIt).map((segment) => ({ key: `${type}-${segment.id}`, type, segment }));
  return [
    ...are('positive', ({ sentiment }) => (sentiment?.score ?? 0) >= STRONG),
    ...are('negative', ({ sentiment }) => (sentiment?.score ?? 0) <= -STRONG),
    ...are('question', ({ question_flag }) => question_flag),
  ];
}

/** Where a time lies on the line. */
export const placeOf = (time: number, duration: number): string =>
  `${(time > 0 && duration > 0 ? Math.min(100, (100 * time) / duration) : 0).toFixed(2)}%`;
