import { NativeShellHelpers } from '@/core/platform';
import { ParticipantActions } from '@/meeting/state';
import { fitGallery, TILE_GAP } from '../geometry/fitGallery';
import { getDockedTileCapacity, getTileStyle } from '../geometry/tileStyle';

/** People all equally large, as large as the room allows. `n` of them decide the size. */
export function fillWithTiles(list: HTMLElement, n: number): void {
  const shape = fitGallery(n, list.clientWidth, list.clientHeight);
  if (!shape) return;
  const { columns, width, height } = shape;
  list.style.setProperty('--tile-width', `${width}px`);
  list.style.setProperty('--tile-height', `${height}px`);
  list.style.setProperty('--row-width', `${columns * (width + TILE_GAP) - TILE_GAP}px`);
  NativeShellHelpers.scheduleIosWebRtcVideoRefresh();
}

/** Two people: in a wide room one stands in the other's corner, in an upright one they share it. */
export function pairTiles(list: HTMLElement): void {
  const isWide = list.clientWidth > list.clientHeight;
  list.classList.toggle('tiles__list--wide', isWide);
  fillWithTiles(list, isWide ? 1 : 2);
}

/** People in a column beside the stage, which tells how many it has room for. */
export function dockTiles(list: HTMLElement, n: number): void {
  const capacity = getDockedTileCapacity(list);
  if (!capacity) return;
  setTimeout(() => ParticipantActions.setSidebarMax(capacity.total));
  const { width, height, maxWidth } = getTileStyle({ n, container: list, maxColumns: capacity.maxColumns });
  list.style.setProperty('--tileW', width);
  list.style.setProperty('--tileH', height);
  list.style.setProperty('--tileMaxW', maxWidth);
  NativeShellHelpers.scheduleIosWebRtcVideoRefresh();
}
