import { type Browser, chromium, type Page } from 'playwright-core';
import { findChromium, PRETENDED_DEVICES } from '../scripts/chromium.mjs';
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
    executablePath: findChromium(),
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

async function largeCall(_: Browser, url: string): Promise<Figures> {
  const browser = await launch();
  try {
    const people: Page[] = [];
    for (let number = 1; number <= 6; number += 1)
      people.push(await comeIn(browser, url, `Person-${number}`));
    await Promise.all(people.map(seesVideo));
    await comeIn(browser, url, 'Presenter', 'joinScreenShare=true');
    await pause(10_000);
    const session = await browser.newBrowserCDPSession();
    const measure = async () => {
      const { processInfo } = await session.send('SystemInfo.getProcessInfo');
      return {
        time: performance.now(),
        processes: processInfo.map(({ id, type, cpuTime }) => ({ id, type, cpuTime, memory: memoryOf(id) })),
        frames: await Promise.all(people.map(framesOf)),
      };
    };
    const before = await measure();
    await pause(MINUTES * 60_000);
    const after = await measure();
    const seconds = (after.time - before.time) / 1000;
    const rates = after.frames.flatMap((videos, person) =>
      Object.entries(videos).map(([id, frames]) => (frames - (before.frames[person]![id] ?? 0)) / seconds),
    );
    const processors = after.processes.map(
      ({ id, cpuTime }) =>
        (cpuTime - (before.processes.find((one) => one.id === id)?.cpuTime ?? 0)) / seconds,
    );
    // whoever shares a screen works the hardest; browsers keep spare pages, which do nothing
    const pages = after.processes
      .map(({ id, type, memory }, index) => ({
        type,
        memory,
        first: before.processes.find((one) => one.id === id)?.memory ?? 0,
        processors: processors[index]!,
      }))
      .filter(({ type }) => type === 'renderer')
      .sort((a, b) => b.processors - a.processors)
      .slice(0, 7);
    const [presenter, ...others] = pages;
    const megabytes = (value: number) => `${Math.round(value)} MB`;
    return {
      // videos that nobody looks at don't come in
      'frames a second of each video on a screen': Math.round(median(rates.filter((rate) => rate > 0.5))),
      'processors of one person': median(others.map((page) => page.processors)).toFixed(2),
      'of the presenter': presenter!.processors.toFixed(2),
      'of everything': processors.reduce((sum, one) => sum + one, 0).toFixed(1),
      'memory of one page': megabytes(median(others.map(({ first }) => first))),
      [`after ${MINUTES} min`]: megabytes(median(others.map(({ memory }) => memory))),
      'of everything after that': megabytes(after.processes.reduce((sum, { memory }) => sum + memory, 0)),
    };
  } finally {
    await browser.close();
  }
}

export default {
  'from the click on Join': join,
  'six people with cameras and a shared screen': largeCall,
};
