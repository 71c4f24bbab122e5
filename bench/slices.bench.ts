/*
 * Times single actions on a store slice that already holds many records, and gives the mean for
 * each kind of action. Each measure clears and refills the slice first, so none sees what another
 * left.
 */
import { ResourceSlice, sliceStore } from '@/core/slices';
import { type Bench, ms } from './bench';

const record = (id: number, turn = 0) => ({ id, name: `File ${id}`, turn });
const slice = new ResourceSlice<ReturnType<typeof record>>('benchFiles');

/** Fills the slice with 5,000 records, then times 1,000 actions. */
function time(act: (turn: number) => ReturnType<typeof slice.addRecords>) {
  sliceStore.dispatch(slice.clear());
  sliceStore.dispatch(slice.addRecords(Array.from({ length: 5000 }, (_, id) => record(id))));
  const start = performance.now();
  for (let turn = 1; turn <= 1000; turn++) sliceStore.dispatch(act(turn));
  return ms((performance.now() - start) / 1000);
}

/**
 * Ids 3 to 3000 are among the records 0 to 4999, while 5001 to 6000 are new.
 */
export default {
  'a slice of 5,000 records, 1,000 pushes': () => ({
    'per changed record': time((turn) => slice.updateRecord(record(turn * 3, turn))),
    'per new record': time((turn) => slice.addRecords([record(5000 + turn)])),
    'per removed record': time((turn) => slice.deleteRecord({ id: turn * 3 })),
  }),
} satisfies Bench;
