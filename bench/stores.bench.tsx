/*
 * Measures what the dispatcher, its stores and their React readers cost under heavy traffic. Each
 * case makes a dispatcher of its own and hands it to its stores, so that the cases share no
 * records. Two of them change persons while mounted readers each look at one, and the third
 * updates records in a long resource list. The count of draws is shared by the module, so one set
 * of readers has to be finished before the next is drawn.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { ActionDispatcher, Store, useStore } from '@/core/dispatcher';
import { ResourceListStore, ResourceServerActions } from '@/core/resources';
import { type Bench, longestTask, ms, pause } from './bench';

interface Person {
  readonly id: number;
  readonly name: string;
  readonly muted: boolean;
}

/**
 * Adds the actions of this bench to the known types, so that handlers and dispatches are checked
 * against them. Nothing of it remains at run time.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    BENCH_PERSON_CHANGED: { person: Person };
    BENCH_ELSEWHERE: { person: Person };
  }
}
declare module '@/core/resources' {
  interface ListResources {
    BENCH_FILES: Person;
  }
}

class People extends Store<{ byId: Record<number, Person> }> {
  protected override handlers = this.handle({
    BENCH_PERSON_CHANGED: (state, { person }) => {
      state.byId[person.id] = person;
    },
  });
  find(id: number): Person | undefined {
    return this.state.byId[id];
  }
}

/** One of the many stores that an action does not concern. */
class Bystander extends Store<{ byId: Record<number, Person> }> {
  /**
   * No case sends this action. These stores are there for what it costs to pass them by.
   */
  protected override handlers = this.handle({
    BENCH_ELSEWHERE: (state, { person }) => {
      state.byId[person.id] = person;
    },
  });
}

const person = (id: number, turn = 0): Person => ({ id, name: `Person ${id}`, muted: turn % 2 === 1 });
const peopleOf = (count: number) =>
  Object.fromEntries(Array.from({ length: count }, (_, id) => [id, person(id)]));

let draws = 0;
function Reader({ people, id }: { people: People; id: number }) {
  draws++;
  // Picks out the one flag and not the person, so a new record with the same flag gives the reader
  // no reason to redraw.
  return <p>{useStore(people, () => people.find(id)?.muted) ? 'muted' : 'heard'}</p>;
}

/** Draws one reader for each person; answers the function that takes them away and tells how often they redrew. */
function drawReaders(people: People, count: number): () => number {
  const root = createRoot(document.body.appendChild(document.createElement('div')));
  const ids = Array.from({ length: count }, (_, id) => id);
  flushSync(() => root.render(ids.map((id) => <Reader key={id} people={people} id={id} />)));
  // The first drawing of each reader has been counted by now. From here on only redraws are.
  draws = 0;
  return () => {
    root.unmount();
    return draws;
  };
}

export default {
  '100 stores, 1,000 actions a second for 3 s, 500 records changing, 200 readers': async () => {
    const dispatcher = new ActionDispatcher();
    const people = new People({ byId: peopleOf(500) }, dispatcher);
    // Starts at 1, because `people` is the first of the 100.
    for (let store = 1; store < 100; store++) new Bystander({ byId: {} }, dispatcher);
    const endReaders = drawReaders(people, 200);
    let busy = 0;
    let sent = 0;
    const longest = await longestTask(async () => {
      const start = performance.now();
      while (sent < 3000) {
        // One action falls due for each millisecond that has passed. After 7 ms with 3 sent, the
        // next 4 go out together, so a late turn catches up, and the cap ends it at 3,000.
        const due = Math.min(3000, Math.floor(performance.now() - start));
        const before = performance.now();
        // Each round of 500 flips every person once: action 1,203 gives person 203 in turn 3, who
        // is then muted, after being heard in turn 2. The readers look at the first 200 persons,
        // so 300 actions of each round concern nobody on the page.
        for (; sent < due; sent++)
          dispatcher.dispatch({
            type: 'BENCH_PERSON_CHANGED',
            person: person(sent % 500, Math.floor(sent / 500) + 1),
          });
        busy += performance.now() - before;
        await pause(4);
      }
    });
    return { 'longest task': ms(longest), 'per action': ms(busy / sent), redraws: endReaders() };
  },

  'a list store of 5,000 records, 1,000 updates of one': () => {
    const dispatcher = new ActionDispatcher();
    const files = new ResourceListStore('BENCH_FILES', undefined, dispatcher);
    const server = new ResourceServerActions('BENCH_FILES', dispatcher);
    let looks = 0;
    server.indexSuccess(
      Array.from({ length: 5000 }, (_, id) => ({
        id,
        muted: false,
        // Counts how often a name is read, which shows whether an update goes through the other
        // records.
        get name() {
          looks++;
          return 'file';
        },
      })),
    );
    // Taking in the list may have read names too, and only the updates are to count.
    looks = 0;
    const start = performance.now();
    // Steps of 7 reach 1,000 different records: turn 715 gives 5,005 % 5,000 = 5.
    for (let turn = 0; turn < 1000; turn++) server.updateSuccess(person((turn * 7) % 5000));
    const time = performance.now() - start;
    return { 'per update': ms(time / 1000), 'records compared': looks, held: files.all().length };
  },

  '200 mounted readers of one store, 1,000 changes of one value': () => {
    const dispatcher = new ActionDispatcher();
    const people = new People({ byId: peopleOf(200) }, dispatcher);
    const endReaders = drawReaders(people, 200);
    const start = performance.now();
    // The flag of person 7 changes in every turn, and `flushSync` draws each change before the
    // next, so React can't gather several into one. One of the 200 readers is concerned.
    for (let turn = 1; turn <= 1000; turn++)
      flushSync(() => dispatcher.dispatch({ type: 'BENCH_PERSON_CHANGED', person: person(7, turn) }));
    const time = performance.now() - start;
    return { 'per change': ms(time / 1000), redraws: endReaders() };
  },
} satisfies Bench;
