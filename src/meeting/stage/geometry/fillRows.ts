/** The tiles of a crowd keep the proportions of the room, within these; a little wider than high is best. */
const [UPRIGHT, WIDE, WIDER] = [0.5, 1.22, 1.1];
/** What it costs to leave a place in a row to its neighbours. */
const GAP = 0.6;
/** From this shape on three stand in one line. */
const LONG = 1.3;

/**
 * How many people stand in each row, from the top, when they fill the whole room: no tile is much smaller or of
 * another shape than the others.
 */
export function fillRows(n: number, width: number, height: number): number[] {
  if (n <= 0 || width <= 0 || height <= 0) return [];
  const shape = width / height;
  if (n === 3 && shape >= LONG) return [3];
  if (n === 3 && shape <= 1 / LONG) return [1, 1, 1];
  const ideal = Math.min(WIDE, Math.max(UPRIGHT, shape)) * WIDER;
  let best = { rows: 1, cost: Number.POSITIVE_INFINITY };
  for (let rows = 1; rows <= n; rows++) {
    const columns = Math.ceil(n / rows);
    const tile = (shape * rows) / columns;
    const cost = Math.abs(Math.log(tile / ideal)) + (GAP * (columns * rows - n)) / columns;
    if (cost < best.cost - 1e-9) best = { rows, cost };
  }
  const [least, fuller] = [Math.floor(n / best.rows), n % best.rows];
  return Array.from({ length: best.rows }, (_, row) => least + (row < fuller ? 1 : 0));
}
