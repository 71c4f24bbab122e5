// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { MediaActions } from '../actions/MediaActions';
import { WorkerTimer } from '../timer/WorkerTimer';
import { FakeMediaTrack } from './fakeLibrary';
import { MediaShares } from './sending/MediaShare';

/**
 * Takes the place of MediaStream. `active` is worked out from the tracks on each read, so a test
 * ends the stream by ending its tracks and needs no event.
 */
class FakeStream {
  readonly tracks: FakeMediaTrack[];
  constructor(tracks: FakeMediaTrack[]) {
    this.tracks = tracks;
  }
  get active() {
    return this.tracks.some(({ readyState }) => readyState === 'live');
  }
  getTracks = () => this.tracks;
  getVideoTracks = () => this.tracks.filter(({ kind }) => kind === 'video');
  getAudioTracks = () => this.tracks.filter(({ kind }) => kind === 'audio');
}

/** Draws the next frame; the timer that does it in the page. */
let tick: () => void;
/**
 * One timer serves all the tests, so the counts of `start` and `stop` are right only because
 * `beforeEach` clears the mocks.
 */
const timer = { start: vi.fn(), stop: vi.fn() };
const shares = () =>
  new MediaShares((onTick) => {
    // Keeps the callback instead of running it on a clock: a frame is drawn when a test calls
    // `tick()`, which makes the draw counts exact.
    tick = onTick;
    return timer;
  });
const drawImage = vi.fn();
/** What is heard now, of all that was captured. */
let heard: FakeMediaTrack[];
/**
 * `connect` adds the tracks of a source to `heard`, and `disconnect` empties the whole list,
 * whichever source it is called on. The order of the two calls therefore shows in what is left.
 */
class FakeAudioContext {
  state = 'running';
  close = async () => undefined;
  createMediaStreamDestination = () => ({ stream: new FakeStream([new FakeMediaTrack('audio')]) });
  createMediaStreamSource = ({ tracks }: FakeStream) => ({
    connect: () => heard.push(...tracks),
    disconnect: () => heard.splice(0),
  });
}

beforeEach(() => {
  vi.clearAllMocks();
  heard = [];
  vi.stubGlobal('MediaStream', FakeStream);
  vi.stubGlobal('AudioContext', FakeAudioContext);
  vi.spyOn(MediaActions, 'screenSharingStopped').mockImplementation(() => undefined);
  vi.spyOn(MediaActions, 'screenSharingFailed').mockImplementation(() => undefined);
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockImplementation(() => undefined);
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  HTMLImageElement.prototype.decode = async () => undefined;
  Object.assign(HTMLCanvasElement.prototype, {
    getContext: () => ({ drawImage }),
    // as browsers do it, the track names its canvas, and nobody else may
    captureStream(this: HTMLCanvasElement) {
      // The outer function is a method so that `this` is the canvas, and the getter is an arrow so
      // that it keeps it. Without a setter, assigning `canvas` in a module throws.
      const track = new FakeMediaTrack('video');
      return new FakeStream([Object.defineProperty(track, 'canvas', { get: () => this })]);
    },
  });
  Object.assign(HTMLMediaElement.prototype, {
    captureStream: () => new FakeStream([new FakeMediaTrack('video'), new FakeMediaTrack('audio')]),
  });
});

/**
 * Own properties hide the size getters of the prototype, since jsdom decodes no film and would
 * report no size.
 */
const film = (videoWidth: number, videoHeight: number) =>
  Object.defineProperties(document.createElement('video'), {
    videoWidth: { value: videoWidth },
    videoHeight: { value: videoHeight },
  });
const open = async (mediaElement: HTMLMediaElement, share = shares()) => {
  const stream = await share.start({ mediaElement, autoplay: true });
  const [picture] = stream.getVideoTracks() as unknown as { canvas: HTMLCanvasElement; audioOnly: boolean }[];
  const { canvas, audioOnly } = picture!;
  return { share, stream, audioOnly, size: [canvas.width, canvas.height] };
};

// The picture has to fit into 1280 by 720 with its shape kept. 1920x1080 shrinks by 2/3 to
// 1280x720, and 1080x1920 by 720/1920 = 0.375 to 405x720, while 640x360 fits already and isn't
// enlarged. Films tick about every 33 ms, sound alone every 200 ms.
test.each([
  ['a large film', film(1920, 1080), [1280, 720], false, 1000 / 30],
  ['a small film', film(640, 360), [640, 360], false, 1000 / 30],
  ['a film held upright', film(1080, 1920), [405, 720], false, 1000 / 30],
  ['sound alone', document.createElement('audio'), [2, 2], true, 200],
])('sends %s with its sound, never larger than it is', async (_, element, size, audioOnly, interval) => {
  const sent = await open(element);
  expect(sent).toMatchObject({ size, audioOnly });
  expect(sent.stream.getAudioTracks()).toHaveLength(1);
  expect(timer.start).toHaveBeenCalledWith(interval, true);
});

test('draws on only while somebody gets it, and leaves the element as it was', async () => {
  const element = film(640, 360);
  element.src = 'https://velmora.example/film.mp4';
  document.body.append(element);
  const { stream } = await open(element);
  tick();
  expect(drawImage).toHaveBeenCalledTimes(1);
  // another one shows something now: the engine has let the tracks go
  for (const track of stream.getTracks()) (track as unknown as { readyState: string }).readyState = 'ended';
  // The stream is no longer active at this tick, so the tick has to end the share rather than
  // draw: the draw count stays at 1 while `stop` and `screenSharingStopped` go to 1.
  tick();
  expect(drawImage).toHaveBeenCalledTimes(1);
  expect(timer.stop).toHaveBeenCalledTimes(1);
  expect(MediaActions.screenSharingStopped).toHaveBeenCalledTimes(1);
  expect(element.src).toBe('https://velmora.example/film.mp4');
});

test('is heard again when it is played again: the browser ends its sound with it', async () => {
  const element = film(640, 360);
  const { stream, share } = await open(element);
  const [sent] = stream.getAudioTracks();
  const [first] = heard;
  // Ends the captured track by hand, and the `playing` event then has to bring a new capture.
  first!.stop();
  element.dispatchEvent(new Event('playing'));
  // One entry, and not the first, means that the old source was disconnected before the new one
  // was connected. The other way round the list would be empty, and without disconnecting it would
  // hold two.
  expect(heard).toHaveLength(1);
  expect(heard[0]).not.toBe(first);
  // What is sent is the track of the audio destination, so it has to outlive the captured track
  // that feeds it.
  expect(sent!.readyState).toBe('live');
  share.stop();
  // Reads the entry after `stop`, so this also fails if `stop` disconnects the source and empties
  // `heard`.
  expect(heard[0]!.readyState).toBe('ended');
});

test('says why nothing can be shared', async () => {
  await expect(shares().start({})).rejects.toThrow('Invalid');
  // A stream without a picture can't be shared even though its sound is live.
  const deaf = new FakeStream([new FakeMediaTrack('audio')]) as unknown as MediaStream;
  await expect(shares().start({ mediaStream: deaf, secondCamera: true })).rejects.toThrow('Invalid Stream');
  expect(MediaActions.screenSharingFailed).toHaveBeenCalledTimes(2);
});

test('ticks never pile up behind a slow call, nor wait for the timeouts of a hidden page, and none comes after the end', async () => {
  const worker = { postMessage: vi.fn(), terminate: vi.fn(), onmessage: null as Worker['onmessage'] };
  const hear = (id: number) => worker.onmessage?.call(worker as never, { data: { id } } as MessageEvent);
  /** All that was on its way has arrived. */
  const arrive = () =>
    new Promise((resolve) => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve(port1.close());
      port2.postMessage(undefined);
    });
  // Nobody moves the faked clock, so a call that waited for `setTimeout` would not come at all.
  // MessageChannel stays real, which lets `arrive` wait for messages.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const called = vi.fn();
  const running = new WorkerTimer(called, worker);
  running.start(40, true);
  // Four messages come in before a call has had a chance to run, and a single call results. The
  // next message after that call brings the second one.
  for (const id of [3, 3, 3, 9]) hear(id);
  await arrive();
  expect(called).toHaveBeenCalledTimes(1);
  hear(3);
  await arrive();
  expect(called).toHaveBeenCalledTimes(2);
  hear(3);
  // Stops while a tick is still on its way: the count has to stay at 2 after everything has
  // arrived.
  running.stop();
  await arrive();
  expect(called).toHaveBeenCalledTimes(2);
  expect(worker.terminate).toHaveBeenCalled();
  vi.useRealTimers();
});
