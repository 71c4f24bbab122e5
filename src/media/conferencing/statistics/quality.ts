/** Points between which the quality falls in a straight line. */
type Scale = readonly (readonly [value: number, quality: number])[];

/** The bands that the client draws begin at 90, 60 and 10. */
const BY_LOSS: Scale = [
  [0, 100],
  [2, 90],
  [10, 60],
  [30, 10],
  [50, 0],
];
const BY_ROUND_TRIP: Scale = [
  [150, 100],
  [300, 90],
  [800, 60],
  [2_000, 10],
];

/** How well the call gets through, 0 to 100: as good as its worst side. Loss in per cent, round trip in ms. */
export function connectionQuality({ loss, rtt }: { loss: number; rtt: number }): number {
  return Math.min(onScale(BY_LOSS, loss), onScale(BY_ROUND_TRIP, rtt));
}

function onScale(scale: Scale, value: number): number {
  const next = scale.findIndex(([at]) => value <= at);
  if (next === 0) return scale[0]![1];
  if (next < 0) return scale.at(-1)![1];
  const [[from, high], [to, low]] = [scale[next - 1]!, scale[next]!];
  return high + ((low - high) * (value - from)) / (to - from);
}
