import { NativeShellHelpers } from '@/core/platform';
import { ParticipantActions } from '@/meeting/state';
import { fillRows } from '../geometry/fillRows';
import { getDockedTileCapacity, getTileStyle } from '../geometry/tileStyle';

/** Spreads the rows over so many narrow columns that each row can share them evenly. */
function columnsFor(rows: readonly number[]): number {
  const [fuller = 1, least = fuller] = [Math.max(...rows), Math.min(...rows)];
  return fuller === least ? fuller : fuller * least;
}

/** People from edge to edge: each takes its share of its row. `n` of them decide the size. */
export function fillWithTiles(list: HTMLElement, n: number): void {
  const rows = fillRows(n, list.clientWidth, list.clientHeight);
  if (rows.length === 0) return;
  const columns = columnsFor(rows);
  list.style.setProperty('--rows', String(rows.length));
  list.style.setProperty('--columns', String(columns));
  const spans = rows.flatMap((count) => new Array<number>(count).fill(columns / count));
  for (const [place, tile] of [...list.children].entries())
    (tile as HTMLElement).style.setProperty('--span', String(spans[place] ?? 1));
  NativeShellHelpers.scheduleIosWebRtcVideoRefresh();
}

/** People in a column beside the stage, which tells how many it has room for. */
export function dockTiles(list: HTMLElement, n: number): void {
  const capacity = getDockedTileCapacity(list);
  if (!capacity) return;
  setTimeout(() => ParticipantActions.setSidebarMax(capacity.total));
  const { width, height, maxWidth } = getTileStyle({ n, container: list, maxColumns: capacity.maxColumns });
  list.classList.toggle('tiles__list--single', capacity.maxColumns === 1);
  list.style.setProperty('--tileW', width);
  list.style.setProperty('--tileH', height);
  list.style.setProperty('--tileMaxW', maxWidth);
  NativeShellHelpers.scheduleIosWebRtcVideoRefresh();
}
