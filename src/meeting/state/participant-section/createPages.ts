type Ids = readonly number[];

interface PageRequest {
  /** Everybody who may be seen, in the order of their ids. */
  readonly allIds: Ids;
  /** The first page as it was shown last. */
  readonly cachedFirstPage: Ids;
  /** Who spoke, the latest first. */
  readonly recentSpeakerIds: Ids;
  /** The viewer, when their own tile closes the first page. */
  readonly selfId?: number;
  /** The viewer, when their own tile is left out. */
  readonly excludeSelfId?: number;
  readonly tilesPerPage: number;
}

/**
 * Spreads people over pages. Nobody moves without need: whoever is on the first page stays in place, and makes
 * room only for somebody who speaks and isn't there, the longest silent first.
 */
export function createPages(request: PageRequest): Ids[] {
  const { allIds, recentSpeakerIds, selfId, excludeSelfId, tilesPerPage } = request;
  const own = selfId === undefined ? [] : [selfId];
  const others = allIds.filter((id) => id !== selfId && id !== excludeSelfId);
  const room = Math.min(others.length, tilesPerPage - own.length);
  const first = keepPlaces(
    others,
    request.cachedFirstPage.filter((id) => id !== selfId),
    room,
  );
  if (room < others.length) {
    const there = new Set(others);
    seatSpeakers(
      first,
      recentSpeakerIds.filter((id) => there.has(id)),
    );
  }

  const onFirst = new Set(first);
  const rest = others.filter((id) => !onFirst.has(id));
  const pages: Ids[] = [[...first, ...own]];
  for (let from = 0; from < rest.length; from += tilesPerPage)
    pages.push(rest.slice(from, from + tilesPerPage));
  return pages;
}

/** Who comes takes the place of who has left. */
function keepPlaces(others: Ids, before: Ids, room: number): number[] {
  const there = new Set(others);
  const kept = new Set(before.slice(0, room).filter((id) => there.has(id)));
  const next = others.filter((id) => !kept.has(id));
  const first: number[] = [];
  for (const id of before.slice(0, room)) {
    const here = kept.has(id) ? id : next.shift();
    if (here !== undefined) first.push(here);
  }
  return [...first, ...next].slice(0, room);
}

function seatSpeakers(first: number[], speakers: Ids): void {
  const recent = speakers.slice(0, first.length);
  const silence = (id: number) => {
    const place = recent.indexOf(id);
    return place < 0 ? Number.POSITIVE_INFINITY : place;
  };
  for (const speaker of recent) {
    if (first.includes(speaker)) continue;
    const silent = first.reduce((most, id) => (silence(id) >= silence(most) ? id : most));
    first[first.indexOf(silent)] = speaker;
  }
}
