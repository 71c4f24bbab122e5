import { WIDE } from '../devices/pictures';

const USUAL_HEIGHT = 360;

/** What a camera delivers, as far as it says; `shape` is the width by height that was asked for. */
export interface CameraSize {
  readonly width?: number | undefined;
  readonly height?: number | undefined;
  readonly aspectRatio?: number | undefined;
  readonly shape?: number | undefined;
}

export interface Cell {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/**
 * Lays cameras out in wide cells of one picture, as wide as the sharpest camera. Each fills its cell's height; a
 * narrower one stands in its middle, and so does a last row that isn't full.
 */
export function layOut(
  cameras: readonly CameraSize[],
  columns: number,
): { width: number; height: number; cells: Cell[] } {
  const width = Math.max(...cameras.map(({ height }) => height || USUAL_HEIGHT)) * WIDE;
  const cell = { width: width / columns, height: width / columns / WIDE };
  const rows = Math.ceil(cameras.length / columns);
  const lastRow = (rows - 1) * columns;
  const missing = rows * columns - cameras.length;
  return {
    width: Math.round(width),
    height: Math.round(cell.height * rows),
    cells: cameras.map(({ aspectRatio, width: w, height: h, shape = WIDE }, i) => {
      const ratio = aspectRatio || (w && h ? w / h : shape);
      const drawn = Math.min(cell.width, cell.height * ratio);
      return {
        x:
          (i % columns) * cell.width +
          (i >= lastRow ? (cell.width * missing) / 2 : 0) +
          (cell.width - drawn) / 2,
        y: Math.floor(i / columns) * cell.height,
        width: drawn,
        height: cell.height,
      };
    }),
  };
}
