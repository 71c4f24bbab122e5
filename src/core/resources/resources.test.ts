/*
 * Runs the store, the server actions, the API and the resource actions together over a made-up
 * resource, with only the network calls and the error reports replaced. `setUp` wires a fresh set
 * for each test: answers are queued beforehand, requests take them in order, and the resulting
 * actions and store events are logged. The tests then compare those logs, so they check the order
 * of events as well as the final list.
 */
import { describe, expect, it, vi } from 'vitest';
import { ActionDispatcher, type AnyAction } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestError, RequestHelper } from '@/core/requests';
import { ResourceActions, ResourceApi, ResourceListStore, ResourceServerActions } from './index';

interface Plant {
  id: number;
  name: string;
  tags?: readonly string[];
  place?: { room?: string; shelf?: number };
  _merge?: boolean;
}
/**
 * Registers the resource's name and record type by declaration merging; without it the generic
 * classes would refuse 'TEST_PLANTS' at compile time. Nothing of it exists at run time.
 */
declare module '@/core/resources' {
  interface ListResources {
    TEST_PLANTS: Plant;
  }
}

const plant = (id: number, name = `plant ${id}`): Plant => ({ id, name });

/**
 * Store and server actions share a dispatcher of their own, so actions of one test can't reach the
 * store of another.
 */
function setUp() {
  const dispatcher = new ActionDispatcher();
  const actions: AnyAction[] = [];
  dispatcher.register((action) => actions.push(action));
  const store = new ResourceListStore('TEST_PLANTS', undefined, dispatcher);
  const events: unknown[] = [];
  // Logged as arrays with their arguments, while the events of the next loop are logged as bare
  // names. The expected values below rely on that difference.
  for (const event of ['CHANGE', 'INDEX', 'SHOW', 'CREATE', 'UPDATE', 'DELETE', 'ERROR'] as const)
    store.on(event, (...args: unknown[]) => events.push([event, ...args]));
  for (const event of ['CHANGE_STARTING', 'INDEX_STARTING', 'CHANGE_DONE', 'INDEX_DONE'] as const)
    store.on(event, () => events.push(event));
  const server = new ResourceServerActions('TEST_PLANTS', dispatcher);
  const answers: unknown[] = [];
  const asked: unknown[] = [];
  // Logs all arguments of the request, then takes the next queued answer. An `Error` in the queue
  // becomes a rejection, and an empty queue answers undefined.
  const answer = async (...request: unknown[]) => {
    asked.push(request);
    const next = answers.shift();
    if (next instanceof Error) throw next;
    return next as never;
  };
  // Inherits everything else from the real helper, so just the four calls that would reach the
  // network are replaced.
  const requests = Object.assign(Object.create(RequestHelper), {
    getJSON: answer,
    postJSON: answer,
    putJSON: answer,
    deleteJSON: answer,
  });
  const reports = vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  const api = new ResourceApi('/plants', server, requests);
  const types = () => actions.map(({ type }) => type.replace('TEST_PLANTS_', ''));
  return { dispatcher, store, events, server, api, answers, asked, actions, types, reports, requests };
}

describe('ResourceListStore', () => {
  it('announces what an action did to the list', () => {
    const { store, events, server } = setUp();
    const oak = { ...plant(2), name: 'Oak' };
    // Each step starts from the list the previous one left, so their order matters. Every row
    // holds the act, the events it must cause and the ids held afterwards. Creating plant 1 again
    // replaces it in place, and an update with an equal oak and the unknown plant 9 causes no
    // event at all.
    const steps: [() => void, unknown[], number[]][] = [
      [() => server.indexSuccess([plant(1), plant(2)]), [['CHANGE'], ['INDEX']], [1, 2]],
      [() => server.createSuccess(plant(3)), [['CHANGE'], ['CREATE', plant(3)]], [1, 2, 3]],
      [() => server.createSuccess(plant(1)), [['CHANGE'], ['CREATE', plant(1)]], [1, 2, 3]],
      [() => server.updateSuccess(oak), [['CHANGE'], ['UPDATE', oak]], [1, 2, 3]],
      [() => server.updateSuccess([{ ...oak }, plant(9)]), [], [1, 2, 3]],
      [() => server.destroySuccess('1'), [['CHANGE'], ['DELETE']], [2, 3]],
      [() => server.destroySuccess(8), [['CHANGE'], ['DELETE']], [2, 3]],
      [() => server.updateError('taken'), [['ERROR', 'taken']], [2, 3]],
      [() => server.showSuccess(plant(5)), [['CHANGE'], ['SHOW']], [5]],
      [() => server.requestStarting('INDEX'), ['CHANGE_STARTING', 'INDEX_STARTING'], [5]],
      [() => server.requestDone('WATER'), ['CHANGE_DONE'], [5]],
      [() => server.reset(), [['CHANGE']], []],
    ];
    for (const [act, announced, ids] of steps) {
      // Emptied in place, since the listeners from `setUp` keep pushing to this same array.
      events.length = 0;
      act();
      expect([events, store.all().map(({ id }) => id)]).toEqual([announced, ids]);
    }
    expect(store.isLoaded()).toBe(false);
  });

  it('finds records by values, a number and its text being one', () => {
    const { store, server } = setUp();
    // Plants 6 and 7 are ferns, the others moss, so the first fern found must be 6.
    server.indexSuccess([1, 2, 3, 4, 5, 6, 7].map((id) => plant(id, id > 5 ? 'fern' : 'moss')));
    expect(store.find('7')).toEqual(plant(7, 'fern'));
    expect(store.findByAttribute('name', 'fern')?.id).toBe(6);
    expect(store.where({ id: '2', name: 'moss' })).toEqual([plant(2, 'moss')]);
    // Seven records cut by 3 start at 0, 3 and 6, which leaves one for the last chunk.
    expect([...store.chunked(3)].map((chunk) => chunk.length)).toEqual([3, 3, 1]);
  });

  it('lays a record marked for merging over what it holds, and forgets everything at sign-out', () => {
    const { dispatcher, store, server } = setUp();
    server.indexSuccess([{ ...plant(1), tags: ['a', 'b'], place: { room: 'hall', shelf: 1 } }]);
    // An index answer normally replaces the list outright. Here the mark keeps the name and the
    // room from the held record, while the array of tags is replaced, not joined.
    server.indexSuccess([{ id: 1, _merge: true, tags: ['c'], place: { shelf: 2 } } as unknown as Plant]);
    expect(store.all()).toEqual([{ ...plant(1), tags: ['c'], place: { room: 'hall', shelf: 2 } }]);
    dispatcher.dispatch({ type: 'ACCOUNT_SIGN_OUT' } as never);
    expect([store.all(), store.isLoaded()]).toEqual([[], false]);
  });

  it('counts as loaded after a failure, so that nobody waits for ever', () => {
    const { store, events, server } = setUp();
    server.indexError();
    // The error must come before the change; otherwise a listener to `CHANGE` would take the empty
    // list for one that came.
    expect([store.isLoaded(), events]).toEqual([true, [['ERROR'], ['CHANGE']]]);
  });
});

describe('ResourceApi', () => {
  it('brackets each request, and turns its outcome into an action', async () => {
    const { api, answers, asked, types, reports } = setUp();
    const done: string[] = [];
    // Waits a tick before it logs the actions sent so far. Finding nothing but the start shows
    // that `create` awaits this hook before it dispatches the success.
    vi.spyOn(api as never as { afterCreate(): Promise<void> }, 'afterCreate').mockImplementation(async () => {
      await Promise.resolve();
      done.push(...types());
    });
    // somebody else was quicker to delete it
    answers.push(plant(1), new Error('taken'), new RequestError('gone', 404), new Error('lost'));
    expect(await api.create(plant(1))).toEqual({ data: plant(1) });
    expect(done).toEqual(['REQUEST_STARTING']);
    // The slash in the id must be encoded to `a%2Fb`, or it would split the path. A plain `Error`
    // gives the caller the generic message, not its own text.
    expect(await api.update('a/b', { name: 'x' }, { extraPath: '/name' })).toEqual({
      error: 'errors.generic_error',
    });
    await api.destroy(4, undefined, { deleteUrl: '/elsewhere' });
    await api.index({ page: 2 }, { extraPath: '/wild' });
    // The third answer, a 404 to a deletion, counts as success: the record is gone either way.
    expect(types()).toEqual(
      ['CREATE_SUCCESS', 'UPDATE_ERROR', 'DESTROY_SUCCESS', 'INDEX_ERROR'].flatMap((outcome) => [
        'REQUEST_STARTING',
        outcome,
        'REQUEST_DONE',
      ]),
    );
    expect(asked.map((request) => (request as unknown[])[0])).toEqual([
      '/plants',
      '/plants/a%2Fb/name',
      '/elsewhere',
      '/plants/wild',
    ]);
    // The 404 isn't reported either, so two of the three failures remain.
    expect(reports.mock.calls.map(([tag]) => tag)).toEqual(['/plants#update', '/plants/wild#index']);
  });

  it('leaves the outcome to a handler that the caller gives', async () => {
    const { api, answers, types, reports } = setUp();
    answers.push(new Error('404'), plant(1));
    const onFailure = vi.fn();
    const onSuccess = vi.fn();
    await api.show(1, undefined, { onFailure });
    await api.show(1, undefined, { onSuccess });
    // A handler stands in for the dispatch: neither the success nor the failure becomes an action,
    // and the failure goes unreported. The start and the end are still announced.
    expect([onFailure.mock.calls.length, onSuccess.mock.calls]).toEqual([1, [[plant(1)]]]);
    expect([new Set(types()), reports.mock.calls]).toEqual([
      new Set(['REQUEST_STARTING', 'REQUEST_DONE']),
      [],
    ]);
  });

  // Plant 2 comes on two pages and is kept once. In the second row the total promises 90, yet an
  // empty page ends the reading, which would otherwise go on asking.
  it.each([
    ['every page, each record once', [['1', '2'], ['2', '3'], ['4']], '4', [1, 2, 3, 4]],
    ['until a page is empty', [['1', '2'], []], '90', [1, 2]],
    ['one empty list', [[]], '0', []],
  ])('reads %s', async (_, pages, total, ids) => {
    const { api, answers, actions } = setUp();
    answers.push(...pages.map((page) => ({ data: page.map((id) => plant(Number(id))), total })));
    await api.startIndexRequests({ page: 1 });
    // The first action is the start of the request. All pages together make a single success, so
    // the store never shows half a list.
    expect(actions.slice(1)).toEqual([
      { type: 'TEST_PLANTS_INDEX_SUCCESS', result: ids.map((id) => plant(id)) },
      { type: 'TEST_PLANTS_REQUEST_DONE', requestType: 'INDEX' },
    ]);
    // Nothing left in the queue means that every page was asked for.
    expect(answers).toEqual([]);
  });

  it('keeps the list of the latest question, in whatever order the answers come', async () => {
    const { api, store, requests } = setUp();
    // Holds the resolvers in the order of asking, so the test decides which request is answered
    // when: 0 and 1 belong to the plain calls, 2 and 3 to the paged readings, 4 to the last call.
    const answers: ((plants: Plant[]) => void)[] = [];
    vi.spyOn(requests, 'getJSON').mockImplementation(
      () => new Promise((resolve) => answers.push(resolve as never)),
    );
    const asked = [api.index({ name: 'f' }), api.index({ name: 'fe' })];
    // The request must have gone out within the call itself; otherwise `?.` would skip the answer
    // and the await below would never end.
    answers[1]?.([plant(2)]);
    await asked[1];
    answers[0]?.([plant(1), plant(2)]);
    await asked[0];
    expect(store.all()).toEqual([plant(2)]);
    const readings = [
      api.startIndexRequests({ page: 1, place: 1 }),
      api.startIndexRequests({ page: 1, place: 2 }),
    ];
    answers[3]?.([plant(4)]);
    answers[2]?.([plant(3)]);
    await Promise.all(readings);
    expect(store.all()).toEqual([plant(4)]);
    const last = api.index();
    // Resetting while a request is out makes its answer stale, so plant 5 must neither fill the
    // list nor mark it as loaded.
    api.reset();
    answers[4]?.([plant(5)]);
    await last;
    expect([store.all(), store.isLoaded()]).toEqual([[], false]);
  });

  it('polls at the quarters of the hour until it is stopped', async () => {
    vi.useFakeTimers({ now: new Date(2027, 0, 1, 10, 0, 0) });
    // Polling adds a random delay; a fixed value makes the moments below repeatable.
    vi.spyOn(Math, 'random').mockReturnValue(0.5);
    const { api, asked, store } = setUp();
    api.startPolling();
    await vi.advanceTimersByTimeAsync(15 * 60_000);
    expect(asked).toHaveLength(0);
    // From 10:15 to 10:31 the clock passes the delayed polls of two quarters. The async variant
    // also lets promises settle between timers, so that the next poll can be planned.
    await vi.advanceTimersByTimeAsync(16 * 60_000);
    expect(asked).toHaveLength(2);
    api.stopPolling();
    await vi.advanceTimersByTimeAsync(3600_000);
    expect(asked).toHaveLength(2);
    expect(store.isLoaded()).toBe(true);
    // Fake timers outlast the test that set them, so the real ones are put back for those that
    // follow.
    vi.useRealTimers();
  });
});

it('reports a record that is refused before it is sent', async () => {
  const { api, asked, actions } = setUp();
  class PlantActions extends ResourceActions<'TEST_PLANTS'> {
    protected override validateCreate(record: Partial<Plant>) {
      return record.name ? undefined : 'errors.validation.required.name';
    }
  }
  // The empty record has no name, so the subclass's check refuses it. The caller gets the message
  // id and the store's listeners get the error action, but no request is sent and no start is
  // announced.
  const outcome = await new PlantActions(api, 'TEST_PLANTS').create({});
  expect(outcome).toEqual({ error: 'errors.validation.required.name' });
  expect([asked, actions]).toEqual([
    [],
    [{ type: 'TEST_PLANTS_CREATE_ERROR', error: 'errors.validation.required.name' }],
  ]);
});
