/** From a hair over 6:5 to 16:9: no camera loses more than 32 % of its picture, and who sits beside the middle stays. */
const [NARROWEST, WIDEST] = [1.21, 16 / 9];
/** What is wider than this shows only more wall. */
const USEFUL = 3 / 2;
/** Between two tiles, in pixels: `--s1`. */
export const TILE_GAP = 4;

export interface GalleryShape {
  readonly columns: number;
  readonly rows: number;
  /** The size of each tile, in whole pixels. */
  readonly width: number;
  readonly height: number;
}

function shapeWith(columns: number, n: number, width: number, height: number): GalleryShape {
  const rows = Math.ceil(n / columns);
  const wide = (width - (columns - 1) * TILE_GAP) / columns;
  const high = (height - (rows - 1) * TILE_GAP) / rows;
  const tileWidth = Math.max(0, Math.floor(Math.min(wide, high * WIDEST)));
  const tileHeight = Math.max(0, Math.floor(Math.min(high, tileWidth / NARROWEST)));
  return { columns, rows, width: tileWidth, height: tileHeight };
}

const worth = ({ width, height }: GalleryShape) => height * Math.min(width, height * USEFUL);

/**
 * The arrangement in which `n` people are largest. All are equally large, and what is left of the room stays empty:
 * nobody is cut to fill it.
 */
export function fitGallery(n: number, width: number, height: number): GalleryShape | undefined {
  if (n <= 0 || width <= 0 || height <= 0) return undefined;
  const shapes = Array.from({ length: n }, (_, place) => shapeWith(place + 1, n, width, height));
  return shapes.reduce((best, next) => (worth(next) > worth(best) ? next : best));
}

/** How much of the room is picture, and the most that a camera's picture of 16:9 loses, both from 0 to 1. */
export function judgeGallery(n: number, width: number, height: number) {
  const tile = fitGallery(n, width, height);
  if (!tile) return { picture: 0, lost: 0 };
  const shape = tile.width / tile.height;
  return {
    picture: (n * tile.width * tile.height) / (width * height),
    lost: 1 - Math.min(shape, WIDEST) / Math.max(shape, WIDEST),
  };
}
