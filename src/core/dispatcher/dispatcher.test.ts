/*
 * Checks in what order actions reach callbacks and how a store announces a change. Each test
 * builds its own ActionDispatcher, so no registration or queued action passes from one test to the
 * next. The dispatcher tests write into one log as callbacks run and compare it whole, so a
 * missing, repeated or misplaced call fails them.
 */
import { describe, expect, it } from 'vitest';
import { ActionDispatcher, type AnyAction, Store, type StoreEvents } from './index';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    TEST_RENAMED: { id: number; name: string };
  }
}

const record = (dispatcher: ActionDispatcher, log: string[], name: string, then?: (a: AnyAction) => void) =>
  dispatcher.register((action) => {
    log.push(`${name}:${action.type}`);
    then?.(action);
  });
const send = (dispatcher: ActionDispatcher, type: string) => dispatcher.dispatch({ type } as never);

describe('ActionDispatcher', () => {
  it('delivers an action of a callback after the current one has reached every store, in order', () => {
    const dispatcher = new ActionDispatcher();
    const log: string[] = [];
    record(dispatcher, log, 'a', ({ type }) => {
      if (type !== 'X') return;
      // X is still being delivered, so both calls only fill the queue and return at once. That
      // puts "a:returned" ahead of "b:X", and Y and Z after it.
      for (const next of ['Y', 'Z']) send(dispatcher, next);
      log.push('a:returned');
    });
    record(dispatcher, log, 'b');
    send(dispatcher, 'X');
    expect(log).toEqual(['a:X', 'a:returned', 'b:X', 'a:Y', 'b:Y', 'a:Z', 'b:Z']);
  });

  it('goes on after a callback that throws, and hands the error to the outermost dispatch', () => {
    const dispatcher = new ActionDispatcher();
    const log: string[] = [];
    record(dispatcher, log, 'a', ({ type }) => {
      if (type !== 'X') return;
      // Y is queued before the throw. The throw ends the delivery of X, so "b:X" is absent from
      // the log, yet Y still reaches both callbacks.
      send(dispatcher, 'Y');
      throw new Error('broken');
    });
    record(dispatcher, log, 'b');
    expect(() => send(dispatcher, 'X')).toThrow('broken');
    send(dispatcher, 'Z');
    expect(log).toEqual(['a:X', 'a:Y', 'b:Y', 'a:Z', 'b:Z']);
  });

  it('runs the stores that another waits for once, and refuses a circle', () => {
    const dispatcher = new ActionDispatcher();
    const log: string[] = [];
    const tokens: string[] = [];
    // The token of b is looked up when the callback runs, since b registers later. Here a starts
    // first and waits, so b runs inside it and is then skipped as handled.
    tokens.push(record(dispatcher, log, 'a', () => dispatcher.waitFor([tokens[1]!])));
    tokens.push(
      record(dispatcher, log, 'b', ({ type }) => {
        if (type === 'CIRCLE') dispatcher.waitFor([tokens[0]!]);
      }),
    );
    send(dispatcher, 'X');
    expect(log).toEqual(['a:X', 'b:X']);
    expect(() => send(dispatcher, 'CIRCLE')).toThrow(/circular/i);
  });
});

describe('Store', () => {
  interface Names {
    byId: Record<number, { name: string }>;
  }
  interface Events extends StoreEvents {
    RENAMED: [id: number];
  }
  class NameStore extends Store<Names, Events> {
    protected override handlers = this.handle({
      TEST_RENAMED: (state, { id, name }, emit) => {
        state.byId[id] = { name };
        emit('RENAMED', id);
      },
    });
    find(id: number) {
      return this.state.byId[id];
    }
  }

  it('announces a change once, then the events, and never touches what a reader holds', () => {
    const dispatcher = new ActionDispatcher();
    const names = new NameStore({ byId: { 1: { name: 'Ada' }, 2: { name: 'Bo' } } }, dispatcher);
    const log: unknown[] = [];
    names.on('CHANGE', () => log.push('CHANGE')).on('RENAMED', (id) => log.push(id));
    // Both are read before the dispatch: the old record of 1 must keep its name, and the untouched
    // record of 2 must stay the same object.
    const [ada, bo] = [names.find(1), names.find(2)];
    dispatcher.dispatch({ type: 'TEST_RENAMED', id: 1, name: 'Ada L.' });
    expect([log, ada, names.find(1), names.find(2) === bo]).toEqual([
      ['CHANGE', 1],
      { name: 'Ada' },
      { name: 'Ada L.' },
      true,
    ]);
  });
});
