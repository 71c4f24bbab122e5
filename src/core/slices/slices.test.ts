/*
 * Runs resource slices against the real `sliceStore`, with the requests replaced by functions that
 * record what was sent and hold the answers back. `setUp` clears the shared entry and returns the
 * slice with its helpers; a test dispatches, lets `settle` hand out answers in the order of the
 * requests, then compares state and sent requests. The last two tests cover the end of a meeting
 * and a plain slice that joins late.
 */
import { createSlice } from '@reduxjs/toolkit';
import { describe, expect, it, vi } from 'vitest';
import { Dispatcher } from '@/core/dispatcher';
import { RequestError, type RequestHelper } from '@/core/requests';
import { joinSliceStore, ResourceSlice, SliceApi, type SliceInput, sliceStore } from './index';

interface Leaf {
  id: number | string;
  name?: string;
  uploadPercentage?: number;
  uploadFailed?: boolean;
}

/**
 * Gives `testDoor` its type in the store's state, which `joinSliceStore` needs to accept the name.
 */
declare module './sliceStore' {
  interface SliceStates {
    testDoor: { open: boolean };
  }
}

/**
 * One action touches only `isLoaded`, the other the records themselves, so the selector test can
 * tell a change that matters to a selection from one that doesn't.
 */
class LeafSlice extends ResourceSlice<Leaf> {
  readonly clearLoaded = this.action('clearLoaded', (state) => {
    state.isLoaded = false;
  });
  readonly rename = this.action('rename', (state, { to }: { to: string }) => {
    for (const leaf of state.records) leaf.name = to;
  });
  /**
   * Only an empty name is refused; a record without a name passes.
   */
  override validateRecord({ name }: SliceInput<Leaf>) {
    return name === '' ? 'leaves.name_blank' : undefined;
  }
}

const leaf = (id: number | string, name?: string): Leaf => ({ id, ...(name && { name }) });
const error = (status: number, message = 'no', isWorded = true) =>
  new RequestError(message, status, undefined, isWorded);

/** Answers wait until `settle` sends them, in the order of the requests. */
function setUp(options = {}) {
  const sent: unknown[][] = [];
  const waiting: ((answer: unknown) => void)[] = [];
  const ask = (...request: unknown[]) => {
    sent.push(request);
    // An `Error` handed to `settle` rejects the request; anything else, null included, resolves
    // it.
    return new Promise<never>((resolve, reject) =>
      waiting.push((answer) => (answer instanceof Error ? reject(answer) : resolve(answer as never))),
    );
  };
  const uploads: { progress(sent: number): void; stored(): void; failed(): void }[] = [];
  // Skips the address and the file and keeps the callbacks, so a test decides when bytes move,
  // arrive or fail.
  const uploadFile = (...[, , progress, stored, failed]: Parameters<typeof RequestHelper.uploadFile>) =>
    void uploads.push({
      progress: (sent) => progress?.(sent),
      stored: () => stored?.({} as ProgressEvent),
      failed: () => failed?.({} as ProgressEvent),
    });
  const requests = { getJSON: ask, postJSON: ask, putJSON: ask, deleteJSON: ask, uploadFile };
  const slice = new LeafSlice('testLeaves', { path: '/leaves', ...options }, new SliceApi(requests));
  // Each call uses the same resource name, so the store's entry outlives a test and has to be
  // emptied here.
  sliceStore.dispatch(slice.clear());
  const read = <T>(selector: (state: never) => T) => selector(sliceStore.getState() as never);
  const settle = async (...answers: unknown[]) => {
    for (const answer of answers) waiting.shift()?.(answer);
    // The timeout runs after the waiting promise callbacks, so the slice has handled the answers
    // before a test goes on. Without arguments, `settle` only waits.
    await new Promise((resolve) => setTimeout(resolve));
  };
  const ids = () => read(slice.getAll()).map(({ id }) => id);
  return { slice, sent, settle, read, ids, uploads };
}

describe('ResourceSlice', () => {
  it('reads a list, newest first unless another order was asked for, with its paging', async () => {
    const { slice, settle, read, ids, sent } = setUp({ query: { kind: 'oak' } });
    // 70 records at 25 a page make 2.8, so 3 pages, and the page number 9 is brought down to 3.
    const paged = { data: [leaf(1), leaf(3)], page: '9', per_page: '25', total: '70' };
    void sliceStore.dispatch(slice.fetch({ page: 9, kind: 'any' }));
    // A second fetch while the first is under way sends nothing and leaves the first one's request
    // state in place; `sent` below has no entry for it.
    void sliceStore.dispatch(slice.fetch());
    expect(read(slice.getRequest('fetch'))).toEqual({ status: 'pending', arg: { page: 9, kind: 'any' } });
    await settle(paged);
    expect([ids(), read(slice.getPageNumber()), read(slice.getTotalNumberOfPages())]).toEqual([[3, 1], 3, 3]);
    void sliceStore.dispatch(slice.fetch({ order_by: 'name' }));
    await settle([leaf(1), leaf(3)]);
    // An answer that is a bare list has no paging, so the page number of the earlier answer is
    // gone.
    expect([ids(), read(slice.getPageNumber()), read(slice.isLoaded())]).toEqual([[1, 3], undefined, true]);
    // The slice's own query wins over the caller's parameters: `kind` goes out as oak, not any.
    expect(sent).toEqual([
      ['/leaves', { page: 9, kind: 'oak' }],
      ['/leaves', { order_by: 'name', kind: 'oak' }],
    ]);
  });

  it('keeps what is held when a request fails, and says why', async () => {
    const { slice, settle, read, ids } = setUp();
    sliceStore.dispatch(slice.addRecords([leaf(1)]));
    // Pairs of a failure and the message id expected for it. A 401 has its own message whatever
    // its text, a worded refusal is shown as it is, and the rest fall back to the generic one.
    const failures: [Error, string][] = [
      [error(401), 'errors.unauthorized'],
      [error(422, 'Name is taken'), 'Name is taken'],
      [new Error(''), 'errors.generic_error'],
      [new TypeError('NetworkError when attempting to fetch resource.'), 'errors.generic_error'],
      [error(502, '502 Bad Gateway', false), 'errors.generic_error'],
    ];
    for (const [failure, id] of failures) {
      void sliceStore.dispatch(slice.fetch());
      await settle(failure);
      expect([read(slice.getRequest('fetch')), ids()]).toEqual([
        { status: 'rejected', errorMessage: { id } },
        [1],
      ]);
    }
    // No `settle` is needed, since validation refuses the record before a request is made. The
    // refusal is both the dispatch's result and the state's error message.
    expect(await sliceStore.dispatch(slice.create({ name: '' }))).toEqual({ error: 'leaves.name_blank' });
    expect(read(slice.getRequestErrorMessage('create'))).toEqual({ id: 'leaves.name_blank' });
  });

  it('reads several records one by one: some may fail, but not all', async () => {
    const { slice, settle, read, ids, sent } = setUp({ mergeOnFetch: true });
    // An empty list sends no request, which the count of 3 below confirms.
    void sliceStore.dispatch(slice.fetchAll([]));
    sliceStore.dispatch(slice.addRecords([leaf(1)]));
    void sliceStore.dispatch(slice.fetchAll([{ id: 2 }, { id: 3 }, { id: 4 }]));
    // The 404 for record 3 is passed over; records 2 and 4 join the held 1, newest first.
    await settle(leaf(2), error(404), leaf(4));
    expect([ids(), sent.length]).toEqual([[4, 2, 1], 3]);
    void sliceStore.dispatch(slice.fetchAll([{ id: 5 }, { id: 6 }]));
    // When every read fails, the first failure gives the message: gone, not the 500.
    await settle(error(404, 'gone'), error(500));
    expect([ids(), read(slice.getRequest('fetch')).errorMessage]).toEqual([[4, 2, 1], { id: 'gone' }]);
  });

  it('takes no answer for a list that was cleared meanwhile', async () => {
    const { slice, settle, ids, read } = setUp();
    void sliceStore.dispatch(slice.fetch({ meeting: 1 }));
    sliceStore.dispatch(slice.clear());
    void sliceStore.dispatch(slice.fetch({ meeting: 2 }));
    // This answers the first meeting's fetch, which lost its claim at the clear. The second fetch
    // therefore stays pending and the list empty.
    await settle([leaf(1, 'of the first meeting')]);
    expect([ids(), read(slice.isLoaded()), read(slice.getRequestStatus('fetch'))]).toEqual([
      [],
      false,
      'pending',
    ]);
    await settle([leaf(2)]);
    expect(ids()).toEqual([2]);
    void sliceStore.dispatch(slice.fetch({ meeting: 3 }));
    // Signing out goes through the dispatcher, which passes it on to the slice store, so this
    // covers that path as well.
    Dispatcher.dispatch({ type: 'ACCOUNT_SIGN_OUT' });
    await settle([leaf(3)]);
    expect([ids(), read(slice.isLoaded())]).toEqual([[], false]);
  });

  it('writes one record at its own address and several at the collection', async () => {
    const { slice, settle, sent, ids, read } = setUp({ query: { kind: 'oak' } });
    sliceStore.dispatch(slice.addRecords([leaf(1), leaf(2)]));
    // Both creations start in the same step. Only the first is sent; the second resolves to
    // undefined.
    const answers = ['new', 'again'].map((name) => sliceStore.dispatch(slice.create({ name })));
    await settle(leaf(9, 'new'));
    expect(await Promise.all(answers)).toEqual([{ data: leaf(9, 'new') }, undefined]);
    // A created record goes to the end without sorting, hence 2, 1, 9.
    expect([ids(), read(slice.getRequest('create')).records]).toEqual([[2, 1, 9], [leaf(9, 'new')]]);
    // The slash in the id must be encoded, or it would split the address into another path
    // segment. The null answer changes no record.
    void sliceStore.dispatch(slice.update(leaf('a/b', 'odd')));
    await settle(null);
    void sliceStore.dispatch(slice.update([leaf(1, 'x'), leaf(2, 'x')]));
    await settle([leaf(1, 'x'), leaf(2, 'x')]);
    void sliceStore.dispatch(slice.delete('everything old'));
    // The text names no ids, so the records in the answer decide what leaves the list: 1 and 9 go,
    // 2 stays.
    await settle([leaf(1), leaf(9)]);
    expect(read(slice.getAll())).toEqual([leaf(2, 'x')]);
    expect(sent).toEqual([
      ['/leaves?kind=oak', { name: 'new' }],
      ['/leaves/a%2Fb?kind=oak', leaf('a/b', 'odd')],
      ['/leaves?kind=oak', { records: [leaf(1, 'x'), leaf(2, 'x')] }],
      ['/leaves?kind=oak', { records: 'everything old' }],
    ]);
  });

  it('shows each file on its way, and what became of it', async () => {
    const { slice, settle, sent, read, uploads } = setUp();
    const files = [new File(['12345678'], 'a.txt'), new File([], 'b.txt')];
    void sliceStore.dispatch(slice.uploadFiles({ files, createParams: { room: 5 } }));
    // The answers are matched to the files by position. Descending ids keep that order in the
    // list, which shows the newest first.
    const created = [2, 1].map((id) => ({ ...leaf(id), upload_url: `https://store/${id}` }));
    await settle(created);
    expect(sent).toEqual([
      [
        '/leaves',
        {
          room: 5,
          files: [
            { filename: 'a.txt', size: 8 },
            { filename: 'b.txt', size: 0 },
          ],
        },
      ],
    ]);
    // Fulfilled here means that the records were created; the bytes of both files are still to go.
    expect(read(slice.getRequestStatus('uploadFiles'))).toBe('fulfilled');
    const [first, second] = uploads;
    first?.progress(3);
    // 3 of 8 bytes are 37.5 percent, shown as 37.
    expect(read(slice.getAll())).toMatchObject([{ uploadPercentage: 37 }, leaf(1)]);
    first?.stored();
    second?.failed();
    // The first wait lets the stored file's update go out; only then is there a request for the
    // next `settle` to answer.
    await settle();
    await settle(leaf(2, 'a.txt'));
    expect(sent[1]).toEqual(['/leaves/2', { id: 2, uploaded: true }]);
    // The answer replaces the first record, so its percentage is gone. The failed one stays in the
    // list, marked, with its upload address.
    expect(read(slice.getAll())).toEqual([leaf(2, 'a.txt'), { ...created[1], uploadFailed: true }]);
    expect(read(slice.getRequest('uploadFiles'))).toEqual({ errorMessage: { id: 'errors.generic_error' } });
  });

  it('selects by value, and answers the same result until the records change', () => {
    const { slice, read } = setUp();
    sliceStore.dispatch(slice.addRecords([leaf(1, 'a'), leaf(2, 'b'), leaf(3, 'a')]));
    // The id is given as text although the record holds a number; the two still match.
    const [one, some] = [slice.findBy({ id: '2' }), slice.where({ name: 'a' })];
    const names = slice.map({ conditions: { name: 'a' }, resultMapper: (found) => found.length });
    const before = read(some);
    sliceStore.dispatch(slice.clearLoaded());
    // `clearLoaded` changed the entry but not its records, so `where` must return the very same
    // array, not just an equal one.
    expect([read(one), read(names), read(some) === before]).toEqual([leaf(2, 'b'), 2, true]);
    sliceStore.dispatch(slice.rename({ to: 'c' }));
    expect([read(some), read(slice.isLoaded())]).toEqual([[], false]);
  });
});

it('starts each meeting with an empty slice, whatever is still on its way from the last one', async () => {
  const { slice, settle, ids } = setUp();
  // Borrows the first slice's api so that one `settle` serves the requests of both. Only this
  // slice belongs to a meeting.
  const polls = new ResourceSlice<Leaf>(
    'testPolls',
    { path: '/polls', ofMeeting: true },
    (slice as unknown as { api: SliceApi }).api,
  );
  const held = () =>
    polls
      .getAll()(sliceStore.getState())
      .map(({ id }) => id);
  sliceStore.dispatch(slice.addRecords([leaf(1)]));
  sliceStore.dispatch(polls.addRecords([leaf(1)]));
  void sliceStore.dispatch(polls.create({ name: 'late' }));
  Dispatcher.dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' } as never);
  // The reset also removed the pending creation, so this one is sent although the late one has no
  // answer yet.
  void sliceStore.dispatch(polls.create({ name: 'in time' }));
  await settle(leaf(2), leaf(3));
  // Record 2 answers the request from before the reset and is dropped, while 3 is taken. The other
  // slice keeps its record through the reset.
  expect([held(), ids()]).toEqual([[3], [1]]);
});

it('lets a slice join when its code is loaded, with its first state at once', () => {
  expect(sliceStore.getState().testDoor).toBeUndefined();
  const door = createSlice({
    name: 'testDoor',
    initialState: { open: false },
    reducers: { open: () => ({ open: true }) },
  });
  joinSliceStore(door, { ofMeeting: true });
  expect(sliceStore.getState().testDoor).toEqual({ open: false });
  const changed = vi.fn();
  const end = sliceStore.listen('CHANGE', changed);
  sliceStore.dispatch(door.actions.open());
  // No slice handles this action, so the state stays the same object and no change is told: the
  // count remains 1.
  sliceStore.dispatch({ type: 'nothing/of/ours' });
  expect([sliceStore.getState().testDoor, changed.mock.calls.length]).toEqual([{ open: true }, 1]);
  // The listener is removed before the reset, so the count stays 1 although the door closes again.
  end();
  Dispatcher.dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' } as never);
  expect([sliceStore.getState().testDoor, changed.mock.calls.length]).toEqual([{ open: false }, 1]);
});
