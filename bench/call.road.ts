import { cpus } from 'node:os';
import { type Browser, chromium, type Page } from 'playwright-core';
import { findHeadlessShell, PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { type Figures, median, ms, pause } from './bench';
import { memoryOf } from './memoryOf';

/*
 * A call as people have it, through the join page and in the room, with fake cameras. All of it runs on one machine:
 * in life the six have a computer each. BENCH_MINUTES says how long the large call lasts (1).
 */
const MINUTES = Number(process.env.BENCH_MINUTES ?? 1);
const TIMES = 5;
const ROOM = '/conf/call/4829153301';

const launch = () =>
  chromium.launch({
    executablePath: findHeadlessShell(),
    args: [...PRETENDED_DEVICES, '--auto-select-desktop-capture-source=Entire screen'],
  });

/** What happened when, in ms; the click on Join is the first. */
interface Stages {
  click: number;
  joined: number;
  known: number;
  packet: number;
  frame: number;
}
declare global {
  interface Window {
    stages: Partial<Stages>;
    peers: RTCPeerConnection[];
  }
}

/** Notes the stages from outside: what the signalling says, and what the connections count. */
function watch(): void {
  const note = (stage: keyof Stages) => {
    window.stages[stage] ??= performance.now();
  };
  window.stages = {};
  window.peers = [];
  addEventListener('click', () => note('click'), true);
  const { RTCPeerConnection: Peer, WebSocket: Socket } = window;
  window.WebSocket = class extends Socket {
    constructor(url: string | URL, protocols?: string | string[]) {
      super(url, protocols);
      this.addEventListener('message', ({ data }) => {
        if (!String(data).includes('"type":"joined"')) return;
        note('joined');
        if (JSON.parse(data).body.others.length > 0) note('known');
      });
    }
  };
  window.RTCPeerConnection = class extends Peer {
    constructor(configuration?: RTCConfiguration) {
      super(configuration);
      // a list of closed ones would hold their memory
      window.peers = [...window.peers.filter((peer) => peer.connectionState !== 'closed'), this];
      const timer = setInterval(async () => {
        for (const report of (await this.getStats()).values()) {
          if (report.type !== 'inbound-rtp' || report.kind !== 'video') continue;
          if (report.packetsReceived > 0) note('packet');
          if (report.framesDecoded > 0) note('frame');
        }
        if (window.stages.frame || this.connectionState === 'closed') clearInterval(timer);
      }, 5);
    }
  };
}

async function comeIn(browser: Browser, url: string, name: string, query = 'skipJoin=true'): Promise<Page> {
  const page = await (await browser.newContext({ baseURL: url })).newPage();
  // what the script below was translated with expects it
  await page.addInitScript('window.__name = (value) => value');
  await page.addInitScript(watch);
  await page.goto(`${ROOM}?${query}&name=${name}`);
  return page;
}
const seesVideo = (page: Page) => page.waitForFunction(() => window.stages.frame, null, { timeout: 60_000 });

async function join(_: Browser, url: string): Promise<Figures> {
  const browser = await launch();
  try {
    await comeIn(browser, url, 'Host');
    const runs: Stages[] = [];
    for (let time = 0; time < TIMES; time += 1) {
      const page = await comeIn(browser, url, `Guest-${time}`, '');
      const button = page.getByRole('button', { name: 'Join Meeting', exact: true });
      await button.waitFor();
      // as long as people look at themselves at least
      await pause(2_000);
      await button.click();
      await seesVideo(page);
      runs.push((await page.evaluate(() => window.stages)) as Stages);
      await page.context().close();
    }
    const after = (stage: keyof Stages) => ms(median(runs.map((run) => run[stage] - run.click)));
    return {
      joined: after('joined'),
      'the other known': after('known'),
      'first packet': after('packet'),
      'first frame': after('frame'),
    };
  } finally {
    await browser.close();
  }
}

/** Frames that a page has received so far of each video that it shows. */
const framesOf = (page: Page) =>
  page.evaluate(async () => {
    const frames: Record<string, number> = {};
    for (const peer of window.peers)
      if (peer.connectionState === 'connected')
        for (const report of (await peer.getStats()).values())
          if (report.type === 'inbound-rtp' && report.kind === 'video')
            frames[report.trackIdentifier] = report.framesDecoded ?? 0;
    return frames;
  });

/** One browser draws all its windows in one process, and would be what is measured: so many people share one. */
const IN_ONE_BROWSER = 2;

/** What this machine has worked so far, on everything, in seconds of one processor. */
const workDone = () =>
  cpus().reduce((sum, { times }) => sum + times.user + times.nice + times.sys + times.irq, 0) / 1000;

/** People with cameras, and one more who shares a screen. Above four they meet on the forwarding server. */
async function largeCall(url: string, count: number): Promise<Figures> {
  const browsers: Browser[] = [];
  const people: Page[] = [];
  try {
    for (let number = 0; number < count; number += 1) {
      if (number % IN_ONE_BROWSER === 0) browsers.push(await launch());
      people.push(await comeIn(browsers.at(-1)!, url, `Person-${number + 1}`));
    }
    await Promise.all(people.map(seesVideo));
    browsers.push(await launch());
    await comeIn(browsers.at(-1)!, url, 'Presenter', 'joinScreenShare=true');
    await pause(10_000);
    const sessions = await Promise.all(browsers.map((browser) => browser.newBrowserCDPSession()));
    const measure = async () => {
      const all = await Promise.all(
        sessions.map(async (session, browser) =>
          (await session.send('SystemInfo.getProcessInfo')).processInfo.map((info) => ({ ...info, browser })),
        ),
      );
      return {
        time: performance.now(),
        work: workDone(),
        processes: all.flat().map((info) => ({ ...info, memory: memoryOf(info.id) })),
        frames: await Promise.all(people.map(framesOf)),
      };
    };
    const before = await measure();
    await pause(MINUTES * 60_000);
    const after = await measure();
    const seconds = (after.time - before.time) / 1000;
    // videos that nobody looks at don't come in
    const rates = after.frames.map((videos, person) =>
      Object.entries(videos)
        .map(([id, frames]) => (frames - (before.frames[person]![id] ?? 0)) / seconds)
        .filter((rate) => rate > 0.5),
    );
    const pages = after.processes
      .filter(({ type }) => type === 'renderer')
      .map(({ id, cpuTime, memory }) => {
        const earlier = before.processes.find((one) => one.id === id);
        return {
          memory,
          first: earlier?.memory ?? 0,
          processors: (cpuTime - (earlier?.cpuTime ?? 0)) / seconds,
        };
      })
      // browsers keep spare pages, which do nothing
      .sort((one, other) => other.processors - one.processors)
      .slice(0, count + 1);
    const megabytes = (value: number) => `${Math.round(value)} MB`;
    return {
      'frames a second of each video on a screen': Math.round(median(rates.flat())),
      'of the slowest': Math.round(Math.min(...rates.flat())),
      'videos on a screen': median(rates.map(({ length }) => length)),
      'processors of one page': median(pages.map(({ processors }) => processors)).toFixed(2),
      'of the busiest': pages[0]!.processors.toFixed(2),
      'of the whole machine': ((after.work - before.work) / seconds).toFixed(1),
      'memory of one page': megabytes(median(pages.map(({ first }) => first))),
      [`after ${MINUTES} min`]: megabytes(median(pages.map(({ memory }) => memory))),
    };
  } finally {
    await Promise.all(browsers.map((browser) => browser.close()));
  }
}

const callOf =
  (count: number) =>
  (_: Browser, url: string): Promise<Figures> =>
    largeCall(url, count);

/** BENCH_PEOPLE=12 measures a call of that size alone. */
const { BENCH_PEOPLE } = process.env;

export default BENCH_PEOPLE
  ? { [`${BENCH_PEOPLE} people with cameras and a shared screen`]: callOf(Number(BENCH_PEOPLE)) }
  : {
      'from the click on Join': join,
      'four people with cameras and a shared screen, from page to page': callOf(4),
      'six people, over the forwarding server': callOf(6),
      'twelve people, over the forwarding server': callOf(12),
    };
