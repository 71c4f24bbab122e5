const [TOO_TIGHT, ROOM_FOR_ONE_MORE] = [100, 350];

/** Whether a row that grows and shrinks by whole tiles has one too many or room for another. */
export function calcWidth(available: number, used: number): 'INCREMENT' | 'DECREMENT' | undefined {
  if (used > available - TOO_TIGHT) return 'DECREMENT';
  return available - ROOM_FOR_ONE_MORE > used ? 'INCREMENT' : undefined;
}
