/** The most people on a page of the gallery. */
const MAX_GALLERY_TILES = 25;
/** Below this nobody is recognised; a column of tiles is never narrower. */
export const MIN_TILE_WIDTH = 200;
const MIN_TILE_HEIGHT = MIN_TILE_WIDTH / 1.5;
const MIN_RATIO = 1.4;

type Box = Pick<Element, 'clientWidth' | 'clientHeight'>;

export interface DockedTileCapacity {
  readonly maxColumns: number;
  readonly total: number;
}

export interface TileStyle {
  readonly width: string;
  readonly height: string;
  readonly maxWidth: string;
}

const NOTHING: TileStyle = { width: '0%', height: '0px', maxWidth: '0px' };

const within = (least: number, most: number, value: number) => Math.min(most, Math.max(least, value));
/** Never rounded up: a hair too much would break the row. */
const cut = (value: number) => Math.floor(value * 10) / 10;

/** How many tiles a column beside the stage has room for. */
export function getDockedTileCapacity(container: Box | null | undefined): DockedTileCapacity | undefined {
  if (!container) return undefined;
  const { clientWidth, clientHeight } = container;
  const maxColumns = within(1, Math.sqrt(MAX_GALLERY_TILES), Math.floor(clientWidth / MIN_TILE_WIDTH));
  const rows = Math.floor(clientHeight / MIN_TILE_HEIGHT);
  return { maxColumns, total: within(1, MAX_GALLERY_TILES, rows * maxColumns) };
}

function columnChoices(n: number, ratio: number, oneRowFrom: number): number[] {
  if (n === 1) return [1];
  if (n === 2) return [ratio > 1 ? 2 : 1];
  const root = Math.sqrt(n);
  const base = Math.max(1, Math.floor(Math.sqrt(n * ratio)));
  const oneRow = ratio >= oneRowFrom ? [n] : [];
  return [...new Set([...(Number.isInteger(root) ? [root] : []), ...oneRow, base, base + 1])];
}

/** The largest tiles of a video's shape of which `n` fit, in at most `maxColumns` columns. */
export function getTileStyle({
  n,
  container,
  maxColumns = 0,
}: {
  n: number;
  container: Box | null | undefined;
  maxColumns?: number;
}): TileStyle {
  const { clientWidth: width, clientHeight: height } = container ?? { clientWidth: 0, clientHeight: 0 };
  if (n <= 0 || width === 0 || height === 0) return NOTHING;
  const maxRatio = maxColumns > 0 ? 1.85 : 1.75;
  let best = { columns: 0, height: 0, area: -1 };
  for (const choice of columnChoices(n, width / height / MIN_RATIO, 2 * maxRatio)) {
    const columns = maxColumns > 0 ? Math.min(maxColumns, choice) : choice;
    const columnWidth = Math.floor(width / columns);
    const tileHeight = cut(Math.min(columnWidth / MIN_RATIO, height / Math.ceil(n / columns)));
    const area = cut(Math.min(tileHeight * maxRatio, columnWidth)) * tileHeight;
    if (area > best.area || (area === best.area && columns > best.columns))
      best = { columns, height: tileHeight, area };
  }
  return {
    width: `${cut(100 / best.columns)}%`,
    height: `${best.height}px`,
    maxWidth: `${cut(maxRatio * best.height)}px`,
  };
}
