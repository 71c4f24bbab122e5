/*
 * Tests the page's side of the worker protocol without a real worker: a fake one records the
 * orders and answers from a table, or says what a test hands to it. Timers are faked, so the ten
 * seconds without an answer pass at once. What sharedWorker keeps outlives a test, so the other
 * tests start workers of their own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type CameraFrame, SegmentationMessage, type WorkerOrder } from './messages';
import { SegmentationWorker, sharedWorker } from './SegmentationWorker';

const { INIT, READY, ERROR, INFER, RESULT } = SegmentationMessage;

/** Answers as it is told to; without a word for an order, never. */
class FakeWorker {
  readonly orders: WorkerOrder[] = [];
  onmessage: Worker['onmessage'] = null;
  onerror: Worker['onerror'] = null;
  readonly terminate = vi.fn();
  readonly #answers: Partial<Record<number, object>>;
  constructor(answers: Partial<Record<number, object>> = { [INIT]: { id: READY } }) {
    this.#answers = answers;
  }
  /**
   * The order's fields come first, so the answer keeps its effect number but gets its own id. It
   * waits for a microtask, as a real worker never answers within postMessage.
   */
  postMessage = (order: WorkerOrder) => {
    this.orders.push(order);
    const answer = this.#answers[order.id];
    if (answer) queueMicrotask(() => this.say({ ...order, ...answer }));
  };
  say = (data: object) => this.onmessage?.call(this as never, { data } as MessageEvent);
}
const start = (worker: FakeWorker) => SegmentationWorker.start(worker as unknown as Worker);
const frame = () => ({ close: vi.fn() }) as unknown as CameraFrame;
const picture = () => ({ close: vi.fn() });

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'info').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});
afterEach(() => vi.useRealTimers());

test('all who ask while the effect loads get the same one; after a failure it is tried again', async () => {
  const workers = [new FakeWorker({ [INIT]: { id: ERROR, error: 'no memory' } }), new FakeWorker()];
  const begin = vi.fn(() => start(workers.shift()!));
  // The second call waits for the first one's promise, sees it fail, finds the shared place empty
  // and begins again itself.
  const first = await Promise.allSettled([sharedWorker(begin), sharedWorker(begin)]);
  // the second asked for another one as soon as the first had failed
  expect(first.map(({ status }) => status)).toEqual(['rejected', 'fulfilled']);
  const [one, two] = await Promise.all([sharedWorker(begin), sharedWorker(begin)]);
  expect([one === two, begin.mock.calls.length]).toEqual([true, 2]);

  // An ended worker still fills the shared place; its isEnded makes the next call start another.
  one.end();
  workers.push(new FakeWorker());
  expect(await sharedWorker(begin)).not.toBe(one);
});

test('each stream gets its own pictures, and one that came too late is released', async () => {
  const fake = new FakeWorker();
  const worker = await start(fake);
  const [first, second] = [worker.compose(1, frame(), false), worker.compose(2, frame(), false)];
  const pictures = [picture(), picture()];
  // Answered in reverse, so that only the effect number can match them.
  fake.say({ id: RESULT, effect: 2, picture: pictures[1] });
  fake.say({ id: RESULT, effect: 1, picture: pictures[0] });
  expect([await first, await second]).toEqual(pictures);

  const third = worker.compose(1, frame(), false);
  worker.close(1);
  await expect(third).rejects.toThrow('The effect was stopped.');
  const late = picture();
  // Closing has already settled effect 1, so nobody waits for this picture.
  fake.say({ id: RESULT, effect: 1, picture: late });
  expect(late.close).toHaveBeenCalled();
});

test('a frame that fails is over at once, and one that nobody answers ends the worker', async () => {
  const fake = new FakeWorker({ [INIT]: { id: READY }, [INFER]: { id: RESULT, error: 'lost context' } });
  const worker = await start(fake);
  await expect(worker.compose(1, frame(), false)).rejects.toThrow('lost context');
  expect(worker.isEnded).toBe(false);

  const silent = new FakeWorker();
  const other = await start(silent);
  // Attached before the clock moves, or the rejection would come while nobody handles it.
  const answer = expect(other.compose(1, frame(), false)).rejects.toThrow('does not answer');
  await vi.advanceTimersByTimeAsync(10_000);
  await answer;
  expect([other.isEnded, silent.terminate.mock.calls.length]).toEqual([true, 1]);
  // An ended worker can't take the frame over, so compose has to close it.
  const unused = frame();
  await expect(other.compose(1, unused, false)).rejects.toThrow('has ended');
  expect(unused.close).toHaveBeenCalled();
});
