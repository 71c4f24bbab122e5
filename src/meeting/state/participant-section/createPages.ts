type Ids = readonly number[];

interface PageRequest {
  /** Everybody who may be seen, in the order of their ids. */
  readonly allIds: Ids;
  /** The first page as it was shown last; empty when it can't be kept. */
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
  if (others.length + own.length <= tilesPerPage) return [[...others, ...own]];

  const room = tilesPerPage - own.length;
  const there = new Set(others);
  const kept = request.cachedFirstPage.filter((id) => there.has(id)).slice(0, room);
  const first = [...kept, ...others.filter((id) => !kept.includes(id))].slice(0, room);
  const speakers = recentSpeakerIds.filter((id) => there.has(id)).slice(0, room);
  const silence = (id: number) => {
    const place = speakers.indexOf(id);
    return place < 0 ? Number.POSITIVE_INFINITY : place;
  };
  for (const speaker of speakers) {
    if (first.includes(speaker)) continue;
    const silent = first.reduce((most, id) => (silence(id) >= silence(most) ? id : most));
    first[first.indexOf(silent)] = speaker;
  }

  const onFirst = new Set(first);
  const rest = others.filter((id) => !onFirst.has(id));
  const pages: Ids[] = [[...first, ...own]];
  for (let from = 0; from < rest.length; from += tilesPerPage)
    pages.push(rest.slice(from, from + tilesPerPage));
  return pages;
}
