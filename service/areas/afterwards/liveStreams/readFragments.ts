import { FilmCutter, fragmentSeconds, isHeader, timescales } from '../recordings/recorder/mp4';

/** What every player needs before the first part: which tracks there are, and how they are coded. */
export interface Header {
  readonly kind: 'header';
  readonly bytes: Buffer;
}
/** A part of the film that begins where the last one ended. */
export interface Fragment {
  readonly kind: 'fragment';
  readonly bytes: Buffer;
  readonly seconds: number;
}

/** Cuts a film that comes in pieces of any length into what players of streams fetch one by one. */
export function readFragments(): (piece: Uint8Array) => (Header | Fragment)[] {
  const cutter = new FilmCutter();
  let scales: ReadonlyMap<number, number> = new Map();
  return (piece) =>
    cutter.take(piece).map((bytes) => {
      if (!isHeader(bytes)) return { kind: 'fragment', bytes, seconds: fragmentSeconds(bytes, scales) };
      scales = timescales(bytes);
      return { kind: 'header', bytes };
    });
}
