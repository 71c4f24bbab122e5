interface Recorded {
  /** What the meeting's recordings show: everybody alike, tiles beside the speaker, the speakers beside what is shown. */
  readonly gallery: boolean;
  readonly tiles: boolean;
  readonly stage: boolean;
}

/** How a recording has the room arranged: while something is shown, it has a layout of its own. */
export function recordedLayout({ gallery, tiles, stage }: Recorded, isShowing: boolean) {
  const useLeftSideBar = isShowing ? tiles || stage : !gallery && tiles;
  return { useLeftSideBar, isTilesVisible: tiles || useLeftSideBar };
}
