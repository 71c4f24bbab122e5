import type { ReceiverConstraints } from '../types';
import type { VideoRequest } from './encoding';

export const NOTHING: VideoRequest = { maxHeight: 0 };

interface Wishes {
  constraints: ReceiverConstraints | undefined;
  /** Holds for every source until the first constraints come. */
  defaultHeight: number;
  /** How many videos may come in; -1: all. */
  limit: number;
}

/** What to ask of each of these video sources. When there are too many, those on the stage come first. */
export function requestsFor(
  sources: readonly string[],
  { constraints, defaultHeight, limit }: Wishes,
): Map<string, VideoRequest> {
  const { onStageSources = [], selectedSources = [], defaultConstraints } = constraints ?? {};
  const usual = constraints ? (defaultConstraints ?? NOTHING) : { maxHeight: defaultHeight };
  const requests = new Map(sources.map((source) => [source, constraints?.constraints?.[source] ?? usual]));
  if (limit < 0) return requests;
  const order = new Set([...onStageSources, ...selectedSources, ...sources]);
  let left = limit;
  for (const source of order) {
    const request = requests.get(source);
    if (request && request.maxHeight > 0 && left-- <= 0) requests.set(source, NOTHING);
  }
  return requests;
}
