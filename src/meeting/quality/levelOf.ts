import { QualityLevel } from '@/core/constants';

/** How many samples make a block. */
const BLOCK = 6;
/** How many samples of a block must lie beyond the band before the level follows. */
const STEP = 3;

const bands = Object.keys(QualityLevel) as QualityLevel[];

/** What is known of somebody's connection, and what was measured since the level last had its say. */
export interface Tracking {
  readonly level?: QualityLevel;
  readonly samples: readonly number[];
}
export const UNKNOWN: Tracking = { samples: [] };

function median(samples: readonly number[]): number {
  const sorted = samples.toSorted((a, b) => a - b);
  const middle = sorted.length / 2;
  return (sorted[Math.ceil(middle) - 1]! + sorted[Math.floor(middle)]!) / 2;
}

/**
 * Follows the quality, 0 to 100, without trembling: the first level is the median of a whole block, and from then on
 * it moves one band at a time, when half a block lies beyond its band.
 */
export function follow({ level, samples: before }: Tracking, quality: number): Tracking {
  const samples = [...before, quality];
  const isFull = samples.length >= BLOCK;
  if (!level) {
    if (!isFull) return { samples };
    const typical = median(samples);
    return { level: bands.findLast((band) => typical >= QualityLevel[band].from) ?? 'veryLow', samples: [] };
  }
  const { from, below } = QualityLevel[level];
  const at = bands.indexOf(level);
  const next =
    samples.filter((sample) => sample < from).length >= STEP
      ? bands[at - 1]
      : samples.filter((sample) => sample >= below).length >= STEP
        ? bands[at + 1]
        : undefined;
  return { level: next ?? level, samples: next || isFull ? [] : samples };
}
