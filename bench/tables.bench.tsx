/*
 * Measures a filterable table of 10,000 rows: how soon its first cells stand, how smoothly it
 * scrolls, how many rows the document holds and how long a sort takes. The clock starts before
 * mounting and is handed to the case, so the wait for the rows counts as drawing. All figures come
 * from one mounted table in turn, so the sort meets a table that has been scrolled already.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import '@/ui/base.css';
import { DataTable } from '@/ui/table/DataTable';
import { InEnglish } from '@/ui/text/InEnglish';
import { type Bench, frame, longestTask, ms } from './bench';

/**
 * 7,919 shares no factor with 10,000, so each name is different and they stand out of order: id 2
 * gives 15,838 % 10,000 = 5,838. A sort by name has real work to do.
 */
const rows = Array.from({ length: 10_000 }, (_, id) => ({
  id,
  name: `Host ${(id * 7919) % 10_000}`,
  email: `host${id}@northwind.example`,
  department: ['Sales', 'Product', 'Design', 'Support'][id % 4],
  code: String(100_000_000 + id * 7919),
}));
const columns = Object.keys(rows[0] ?? {}).map((id) => ({ id, Header: id }));

/** Draws the table and gives what stands in it; with `act` it is measured until the change is on the screen. */
function draw() {
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  const start = performance.now();
  flushSync(() =>
    root.render(
      <InEnglish>
        <DataTable data={rows} columns={columns} filterable showPagination={false} />
      </InEnglish>,
    ),
  );
  const end = () => {
    root.unmount();
    place.remove();
  };
  return { place, start, end };
}

export default {
  'a table of 10,000 rows': async () => {
    const { place, start, end } = draw();
    // Mounting alone needn't bring the rows. With five columns, 20 cells are four rows.
    while (place.querySelectorAll('td').length < 20) await frame();
    const drawn = performance.now() - start;

    const scroller = place.querySelector<HTMLElement>('[data-virtuoso-scroller]');
    if (!scroller) throw new Error('The table draws every row.');
    const gaps: number[] = [];
    const longest = await longestTask(async () => {
      let last = await frame();
      for (let turn = 0; turn < 240; turn++) {
        scroller.scrollTop += 400;
        const now = await frame();
        // At 60 frames a second a gap is about 17 ms, and about 33 when one frame is missed. The
        // limit of 25 below lies between the two.
        gaps.push(now - last);
        last = now;
      }
    });
    const held = place.querySelectorAll('tr').length;

    const sort = performance.now();
    flushSync(() => place.querySelectorAll<HTMLElement>('th button')[1]?.click());
    await frame();
    const sorted = performance.now() - sort;
    end();
    return {
      'drawn after': ms(drawn),
      'longest task while scrolling': ms(longest),
      'late frames of 240': gaps.filter((gap) => gap > 25).length,
      'rows held': held,
      'sorted after': ms(sorted),
    };
  },
} satisfies Bench;
