/*
 * Tests the conferencing layer with several browser pages in one room, against a rig that is
 * started once per worker. The `join` fixture opens a page, has its connections, sockets and
 * timers counted, fetches a media configuration and hands over to `window.call`, the small client
 * in that page. The tests then look in from outside: `seen` and `heard` measure media that has
 * arrived, `happened` counts noted events, and `left` counts what is still open. Media and events
 * come with a delay, so checks that wait for them poll.
 */
import type { Page, WebSocketRoute } from '@playwright/test';
import { type Rig, startRig } from './startRig';
import { test as base, expect } from './test';

/** What a page still holds: everything that must be gone after a call. */
function countResources() {
  // One probe per watched object, telling whether it still counts as open. The function is sent to
  // the page as source text, so it can use nothing from this module.
  const open = new Set<() => boolean>();
  const connections: RTCPeerConnection[] = [];
  const watch = (
    name: 'RTCPeerConnection' | 'WebSocket' | 'AudioContext',
    isOpen: (item: never) => boolean,
  ) => {
    // A subclass takes the place of the global: objects work as before, but building one with
    // `new` registers a probe. This has to happen before the page's own scripts run, or they could
    // hold on to the original constructor.
    const Original = window[name] as new (...args: never[]) => object;
    const Watched = class extends Original {
      constructor(...args: never[]) {
        super(...args);
        open.add(() => isOpen(this as never));
        if (name === 'RTCPeerConnection') connections.push(this as never);
      }
    };
    Object.assign(window, { [name]: Watched });
  };
  watch('RTCPeerConnection', (item: RTCPeerConnection) => item.connectionState !== 'closed');
  // States 0 and 1 are connecting and open; 2 and 3, closing and closed, no longer count.
  watch('WebSocket', (item: WebSocket) => item.readyState < 2);
  watch('AudioContext', (item: AudioContext) => item.state !== 'closed');
  const timers = new Set<number>();
  // Taken out before the replacement, so that the wrappers below call the browser's functions and
  // not themselves.
  const { setInterval, clearInterval } = window;
  Object.assign(window, {
    setInterval(...args: Parameters<typeof setInterval>) {
      const timer = setInterval(...args) as unknown as number;
      timers.add(timer);
      return timer;
    },
    clearInterval(timer: number) {
      timers.delete(timer);
      clearInterval(timer);
    },
    // `connections` counts what isn't closed now, `opened` everything ever built, and `left` open
    // objects plus running intervals. If one connection has been replaced by two, `opened` gives 3
    // and `connections` gives 2.
    connections: () => connections.filter(({ connectionState }) => connectionState !== 'closed').length,
    opened: () => connections.length,
    left: () => [...open].filter((isOpen) => isOpen()).length + timers.size,
  });
}

interface Joining {
  /** Runs before the page loads. */
  prepare?(page: Page): Promise<void>;
  role?: 'moderator';
  /**
   * Everything else goes on to `window.call.join` and can replace a default of the fixture, such
   * as `devices`.
   */
  [option: string]: unknown;
}

const test = base.extend<{ join(id: number, options?: Joining): Promise<Page> }, { rig: Rig }>({
  rig: [
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names out of the braces
    async ({}, use) => {
      // three are many here: they take the way of large calls
      const rig = await startRig('conferencing', { MEDIA_DIRECT_PEOPLE: '2' });
      // What follows `use` is teardown and runs once the worker is done with its tests.
      await use(rig);
      await rig.stop();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ rig }, use) => use(rig.url),
  // The test's id serves as the room's name, so different tests that share a rig meet in different
  // rooms.
  join: async ({ newPerson, rig }, use, { testId: room }) =>
    use(async (id, { prepare, role, ...options } = {}) => {
      const page = await newPerson();
      // Both this and `prepare` have to come before `goto`, since init scripts only take effect on
      // pages loaded afterwards.
      await page.addInitScript(countResources);
      await prepare?.(page);
      await page.goto('/');
      const video = await rig.configuration(room, id, role && { role });
      // The id doubles as display name, which is why results below are keyed by '1' or '2'.
      const all = { room, name: String(id), video, devices: ['audio', 'video'], ...options };
      await page.evaluate((joining) => window.call.join(joining as never), all);
      return page;
    }),
});

// One after the other: each worker would build the page anew.
test.describe.configure({ mode: 'default' });

/**
 * Counts over the whole life of the page, so an expected 1 also rules out a second occurrence up
 * to then.
 */
const happened = (page: Page, event: string) =>
  page.evaluate((wanted) => window.call.events.filter(({ name }) => name === wanted).length, event);

/** The height at which each of the others is seen, while their pictures move. */
async function seen(page: Page) {
  // Looks twice, 400 ms apart, and keeps the videos whose frame count has grown, so a frozen
  // picture counts as not seen. If one goes from 10 to 20 frames at height 180 and another stays
  // at 7, only the first is in the result, with 180. Names are read before the wait, so whoever
  // joins during it is left out.
  return page.evaluate(async () => {
    const names = new Map(
      window.call.conference
        .getParticipants()
        .map((participant) => [participant.endpointId, participant.displayName]),
    );
    const before = new Map(window.call.pictures().map(({ endpoint, frames }) => [endpoint, frames]));
    await new Promise((resolve) => setTimeout(resolve, 400));
    // A video that appeared during the wait is compared with 0, so a single frame is enough. If
    // one name has several moving videos, the last in the document wins.
    return Object.fromEntries(
      window.call
        .pictures()
        .filter(({ endpoint, frames }) => names.has(endpoint ?? '') && frames > (before.get(endpoint) ?? 0))
        .map(({ endpoint, height }) => [names.get(endpoint ?? ''), height]),
    );
  });
}

const heard = (page: Page) =>
  page.evaluate(async () => {
    // Without a connection or an audio report the answer is 0. The energy is a running total of
    // the first report found, so a value above 0 says that sound has come in at some time, not
    // that it still does.
    const connection = window.call.conference.activePeerConnection?.peerConnection;
    const reports = [...((await connection?.getStats()) ?? new Map()).values()];
    return (
      reports.find(({ type, kind }) => type === 'inbound-rtp' && kind === 'audio')?.totalAudioEnergy ?? 0
    );
  });

test('the first connection is ready before the join, and goes where it isn’t needed', {
  tag: '@firefox',
}, async ({ join }) => {
  // Calls the functions that `countResources` put on `window`; their types aren't declared there,
  // hence the cast.
  const count = (page: Page, what: 'opened' | 'connections') =>
    page.evaluate((name) => (window as unknown as Record<string, () => number>)[name]!(), what);
  // The half second passes after connecting and before the conference is created, which leaves
  // time to get a connection ready ahead of the join.
  const anna = await join(1, { choosesFor: 500 });
  expect(await count(anna, 'connections')).toBe(0);
  const ben = await join(2, { choosesFor: 500 });
  for (const page of [anna, ben]) {
    await expect.poll(async () => Object.values(await seen(page))).toEqual([180]);
    await expect.poll(() => heard(page)).toBeGreaterThan(0);
  }
  // Asks for all ever opened, not for those open now: a prepared connection that was thrown away
  // and replaced would give 2.
  expect(await count(ben, 'opened')).toBe(1);
  // over the server, with one that sends and one that receives
  const carl = await join(3, { choosesFor: 500 });
  await expect.poll(async () => Object.keys(await seen(carl)).length).toBe(2);
  expect(await count(carl, 'connections')).toBe(2);
});

test('three people meet on the server, each seen as large as asked for, and leave nothing behind', {
  tag: '@firefox',
}, async ({ join }) => {
  const anna = await join(1, { role: 'moderator' });
  const ben = await join(2);
  const carl = await join(3);
  for (const page of [anna, ben, carl]) {
    await expect.poll(async () => Object.keys(await seen(page)).length).toBe(2);
    await expect.poll(() => heard(page)).toBeGreaterThan(0);
  }
  const connections = (page: Page) =>
    page.evaluate(() => (window as unknown as { connections(): number }).connections());
  // one sends, one receives: those from page to page have gone
  for (const page of [anna, ben, carl]) await expect.poll(() => connections(page)).toBe(2);
  // encryption takes new ones, and the server, which has no key, forwards what it can't read
  await anna.evaluate(() => window.call.conference.toggleE2EE(true));
  // Both figures matter: old and new pairs exist side by side for a while, 2 + 2 = 4, and then the
  // old pair goes. This poll has to start right after the switch, or the 4 may have passed
  // already.
  await expect.poll(() => connections(carl)).toBe(4);
  await expect.poll(() => connections(carl)).toBe(2);
  await expect.poll(() => seen(carl)).toEqual({ 1: 180, 2: 180 });
  // The change of connections must not look to the others' clients like tracks that went away.
  expect(await happened(anna, 'trackRemoved')).toBe(0);

  await anna.evaluate(() => {
    const { conference } = window.call;
    const ben = conference.getParticipants().find(({ displayName }) => displayName === '2');
    const source = `${ben?.endpointId}-v0`;
    // Constraints are keyed by source, so Ben's endpoint id had to be looked up first. The default
    // of 0 applies to whatever isn't listed, which is why Carl is missing from what Anna sees from
    // here on.
    conference.setReceiverConstraints({
      defaultConstraints: { maxHeight: 0 },
      constraints: { [source]: { maxHeight: 2160 } },
    });
  });
  // With -2.7 digits the allowed difference is just under 10^2.7 / 2, about 250. Heights from 470
  // to 970 pass, and the earlier 180 doesn't.
  await expect.poll(() => seen(anna)).toEqual({ 2: expect.closeTo(720, -2.7) });
  // nobody else gets more for it
  await expect.poll(() => seen(carl)).toEqual({ 1: 180, 2: 180 });

  const camera = () =>
    ben.evaluate(() => window.call.local.find(({ kind }) => kind === 'video')?.mediaTrack.readyState);
  await ben.evaluate(() => window.call.local.find(({ kind }) => kind === 'video')?.mute());
  // Muting has to let go of the camera itself. An ended track can't be revived, so the unmute
  // below needs a new one.
  await expect.poll(camera).toBe('ended');
  await expect.poll(() => seen(anna)).toEqual({});
  await ben.evaluate(() => window.call.local.find(({ kind }) => kind === 'video')?.unmute());
  await expect.poll(() => seen(anna)).toEqual({ 2: expect.closeTo(720, -2.7) });

  // two quick presses of the microphone's button
  await ben.evaluate(async () => {
    const microphone = window.call.local.find(({ kind }) => kind === 'audio');
    await microphone?.mute();
    await microphone?.unmute();
  });
  // Gives a late effect of the mute time to show; a poll started at once could pass on a state
  // that is about to change.
  await ben.waitForTimeout(500);
  // Without an active connection this is undefined, which simply keeps the poll going.
  const isSent = () => {
    const { peerConnection } = window.call.conference.activePeerConnection ?? {};
    return peerConnection?.getSenders().some(({ track }) => track?.kind === 'audio');
  };
  await expect.poll(() => ben.evaluate(isSent)).toBe(true);

  // another camera takes over, and nobody has to learn of it
  await ben.evaluate(async () => {
    const { call, library } = window;
    const before = call.local.find(({ kind }) => kind === 'video');
    // Asking for 480 lines instead of 720 makes the swap measurable: the height that Anna sees has
    // to become exactly 480.
    const [next] = await library.createLocalTracks({
      devices: ['video'],
      constraints: { video: { height: 480, width: 640 } },
    });
    await call.conference.replaceTrack(before, next);
    await before?.dispose();
    // `leave` releases what is in `local`, so the new track has to be put there.
    if (next) call.local.push(next);
  });
  await expect.poll(() => seen(anna)).toEqual({ 2: 480 });
  expect(await anna.evaluate(() => window.call.events.filter(({ name }) => name === 'trackRemoved'))).toEqual(
    [],
  );

  await ben.evaluate(() => window.call.leave());
  // Covers connections, sockets, audio contexts and intervals. Media tracks aren't among the
  // things counted, so they are checked separately below.
  await expect.poll(() => ben.evaluate(() => (window as unknown as { left(): number }).left())).toBe(0);
  expect(
    await ben.evaluate(() => window.call.local.filter(({ mediaTrack }) => mediaTrack.readyState === 'live')),
  ).toEqual([]);
  await expect.poll(() => anna.evaluate(() => window.call.conference.getParticipants().length)).toBe(1);
});

test('what a page draws has the same colours behind the server', { tag: '@firefox' }, async ({ join }) => {
  // Nobody brings a camera, so the one video that can reach Anna is the one Carl draws, and taking
  // the first in the document is enough.
  const anna = await join(1, { devices: [] });
  await join(2, { devices: [] });
  const carl = await join(3, { devices: [] });
  await carl.evaluate(() => window.call.draw(['rgb(216, 209, 190)', 'rgb(46, 50, 61)']));
  const colours = () =>
    anna.evaluate(() => {
      // The picture is squeezed onto 4 by 1 pixels: x = 0 lies in the left half, x = 3 in the
      // right, and neither touches the middle, where the colours meet. Until a video is there the
      // pixels stay 0 and the poll goes on.
      const context = new OffscreenCanvas(4, 1).getContext('2d')!;
      const video = document.querySelector('video');
      if (video) context.drawImage(video, 0, 0, 4, 1);
      return [0, 3].map((x) => [...context.getImageData(x, 0, 1, 1).data.slice(0, 3)]);
    });
  // a line may cost a few shades; without its range a picture is some fifteen brighter, and ten darker
  const near = (...shades: number[]) => shades.map((shade) => expect.closeTo(shade, -0.9));
  // With -0.9 digits the difference must be below 10^0.9 / 2, just under 4: for 216, the shades
  // 213 to 219 pass.
  await expect.poll(colours).toEqual([near(216, 209, 190), near(46, 50, 61)]);
});

test(
  'a shared screen reaches the others, and never its owner',
  { tag: '@firefox' },
  async ({ join, rig }, { testId: room }) => {
    const anna = await join(1);
    const ben = await join(2);
    // A second client in Ben's page joins as c2 and brings the screen, while the page's first
    // client stays in the room as '2'.
    await ben.evaluate((options) => new window.Call().join(options as never), {
      room,
      name: 'c2',
      video: await rig.configuration(room, 2),
      devices: ['desktop'],
      channelLastN: 0,
      startSilent: true,
    });
    await expect.poll(() => seen(anna)).toHaveProperty('c2');
    // Ben's first client knows c2 as a participant but gets no track from it, whereas Anna has
    // two, microphone and camera.
    expect(
      await ben.evaluate(() =>
        window.call.conference
          .getParticipants()
          .map((other) => [other.displayName, other.getTracks().length]),
      ),
    ).toEqual([
      ['1', 2],
      ['c2', 0],
    ]);
  },
);

test('a dropped way to the service heals by itself, and nobody notices', { tag: '@firefox' }, async ({
  join,
}) => {
  const anna = await join(1);
  const sockets: WebSocketRoute[] = [];
  let reachable = true;
  const ben = await join(2, {
    prepare: (page) =>
      page.routeWebSocket(/signalling/, (socket) => {
        // Each connection adds two entries, the page's side and the side towards the service, as
        // both are closed to cut the way. While `reachable` is false, new attempts are turned away
        // at once.
        if (reachable) sockets.push(socket, socket.connectToServer());
        else socket.close({ code: 3001 });
      }),
  });
  await expect.poll(() => seen(anna)).toEqual({ 2: 180 });
  reachable = false;
  for (const socket of sockets) await socket.close({ code: 3001 });
  await expect.poll(() => happened(ben, 'interrupted')).toBe(1);
  // Sent while the way is cut. It has to be kept and delivered exactly once after the return,
  // which Anna's count of 1 checks below.
  await ben.evaluate(() => window.call.conference.sendEndpointMessage({ type: 'hello' }));
  // Ben's picture must still move after five seconds without signalling, so the media can't depend
  // on that socket.
  await ben.waitForTimeout(5_000);
  await expect.poll(() => seen(anna)).toEqual({ 2: 180 });
  reachable = true;
  await expect.poll(() => happened(ben, 'restored')).toBe(1);
  await expect.poll(() => happened(anna, 'message')).toBe(1);
  // A return that was handled as leaving and joining anew would show here.
  expect(await happened(anna, 'userLeft')).toBe(0);
});

test(
  'whoever was taken for gone is neither seen nor heard, and both again once they are back',
  { tag: '@firefox' },
  async ({ join, rig }, { testId: room }) => {
    const anna = await join(1);
    const sockets: WebSocketRoute[] = [];
    let reachable = true;
    const ben = await join(2, {
      prepare: (page) =>
        page.routeWebSocket(/signalling/, (socket) => {
          if (reachable) sockets.push(socket, socket.connectToServer());
          else socket.close({ code: 3001 });
        }),
    });
    await expect.poll(() => seen(anna)).toEqual({ 2: 180 });
    reachable = false;
    for (const socket of sockets) await socket.close({ code: 3001 });
    await expect.poll(() => happened(ben, 'interrupted')).toBe(1);
    // the service learns of it a moment later than the page
    await expect
      .poll(async () => {
        // Asked again in every round, because a single request could come before the service knows
        // that Ben is gone, and polling `seen` alone would then wait in vain.
        await rig.configuration(room, 2, { hidden: true });
        return seen(anna);
      })
      .toEqual({});
    // The separation works in both directions: Ben, whose signalling is still cut, stops seeing
    // Anna too.
    await expect.poll(() => seen(ben)).toEqual({});
    reachable = true;
    await expect.poll(() => seen(anna)).toEqual({ 2: 180 });
    await expect.poll(() => seen(ben)).toEqual({ 1: 180 });
  },
);

test('encrypted media is seen by whoever has the key, and by nobody else', { tag: '@firefox' }, async ({
  join,
}) => {
  const anna = await join(1);
  const ben = await join(2, { role: 'moderator' });
  await ben.evaluate(() => window.call.conference.toggleE2EE(true));
  // The property holds the string 'true', not a boolean. Waiting for it makes sure that Anna has
  // learned of the encryption before her view is measured.
  await expect
    .poll(() => anna.evaluate(() => window.call.conference.getParticipants()[0]?.getProperty('e2ee.enabled')))
    .toBe('true');
  await expect.poll(() => seen(anna)).toEqual({ 2: 180 });

  await anna.evaluate(async () => {
    // The address of the worker script is looked up among the resources this page has loaded,
    // because a built file's name isn't known beforehand.
    const address = performance
      .getEntriesByType('resource')
      .find(({ name }) => name.includes('worker'))?.name;
    const worker = new Worker(address ?? '', { type: 'module' });
    // A freshly made key that nobody sends with. Putting it on each receiver takes away Anna's
    // ability to decrypt, while everything else stays as it was.
    const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
      'decrypt',
      'encrypt',
    ]);
    for (const receiver of window.call.conference.activePeerConnection?.peerConnection.getReceivers() ?? [])
      receiver.transform = new RTCRtpScriptTransform(worker, {
        side: 'receive',
        kind: receiver.track.kind,
        key,
      });
  });
  await expect.poll(() => seen(anna)).toEqual({});
});
