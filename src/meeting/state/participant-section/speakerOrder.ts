type Ids = readonly number[];
/** When a participant last took the floor; nothing if they never did. */
type SpokeAt = (id: number) => number | undefined;

/** The participant who has been silent longest; of those who never spoke the first, of equals the last. */
function leastRecent(ids: Ids, spokeAt: SpokeAt): number | undefined {
  const never = ids.find((id) => !spokeAt(id));
  if (never !== undefined) return never;
  return ids.reduce<number | undefined>(
    (least, id) => (least === undefined || spokeAt(id)! <= spokeAt(least)! ? id : least),
    undefined,
  );
}

function moveBefore(order: Ids, id: number, place: number): Ids {
  const from = order.indexOf(id);
  const without = order.filter((one) => one !== id);
  return without.toSpliced(from < place ? place - 1 : place, 0, id);
}

/**
 * Gives a speaker one of the first `places`: that of whoever there has been silent longest, who becomes the first
 * one after them.
 */
export function seatSpeaker(order: Ids, seated: Ids, places: number, speaker: number, spokeAt: SpokeAt): Ids {
  const leaving = leastRecent(seated, spokeAt);
  if (leaving === undefined) return order;
  const [theirs, ours] = [order.indexOf(leaving), order.indexOf(speaker)];
  if (theirs < 0 || ours < 0) return order;
  return moveBefore(order.with(theirs, speaker).with(ours, leaving), leaving, places);
}

/** One place fewer: who loses it stands before the first of the others who have been silent even longer. */
export function unseatOne(order: Ids, seated: Ids, places: number, spokeAt: SpokeAt): Ids {
  const leaving = leastRecent(seated, spokeAt);
  if (leaving === undefined) return order;
  const since = spokeAt(leaving) ?? 0;
  const next = order.findIndex((id, place) => place >= places && (!spokeAt(id) || spokeAt(id)! < since));
  return moveBefore(order, leaving, next < 0 ? order.length : next);
}
