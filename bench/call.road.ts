import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join as joinPath } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { findHeadlessShell, PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { measureBarePair } from './barePair';
import { type Figures, median, ms, pause } from './bench';
import { keepPeers } from './keepPeers';
import { memoryOf, workDone, workOfServer, writeQuiet, writeVoice } from './processes';

/*
 * A call as people have it, through the join page and in the room, with fake cameras. All of it runs on one machine:
 * in life the six have a computer each. BENCH_MINUTES says how long the large call lasts (1).
 */
const MINUTES = Number(process.env.BENCH_MINUTES ?? 1);
const TIMES = 5;
const ROOM = '/conf/call/4829153301';

const launch = (...more: string[]) =>
  chromium.launch({ executablePath: findHeadlessShell(), args: [...PRETENDED_DEVICES, ...more] });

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
  }
}

/** Notes the stages from outside: what the signalling says, and what the connections count. */
function watch(): void {
  const note = (stage: keyof Stages) => {
    window.stages[stage] ??= performance.now();
  };
  window.stages = {};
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

/** A screen as people share it: a slide, and every five seconds the next. Chromium's own is a film of 30 pictures a second. */
function showSlides(): void {
  const canvas = Object.assign(document.createElement('canvas'), { width: 1920, height: 1080 });
  const pen = canvas.getContext('2d')!;
  let slide = 0;
  const turn = () => {
    slide += 1;
    pen.fillStyle = `hsl(${slide * 40} 60% 92%)`;
    pen.fillRect(0, 0, 1920, 1080);
    pen.fillStyle = '#222';
    pen.font = '32px sans-serif';
    for (let line = 1; line <= 20; line += 1)
      pen.fillText(
        `${slide}.${line} Of all that was planned for this quarter, ${line * slide} % is done`,
        120,
        50 * line,
      );
  };
  navigator.mediaDevices.getDisplayMedia = async () => {
    setInterval(turn, 5_000);
    const stream = canvas.captureStream();
    turn();
    return stream;
  };
}

async function comeIn(browser: Browser, url: string, name: string, query = 'skipJoin=true'): Promise<Page> {
  const page = await (await browser.newContext({ baseURL: url })).newPage();
  // what the script below was translated with expects it
  await page.addInitScript('window.__name = (value) => value');
  // as a button of ours does: nobody's link leads straight in
  await page.addInitScript(`sessionStorage.setItem('SESSION_KEY_LED_TO', '${ROOM}')`);
  await page.addInitScript(keepPeers);
  await page.addInitScript(watch);
  await page.addInitScript(showSlides);
  await page.goto(`${ROOM}?${query}&name=${name}`);
  return page;
}
const seesVideo = (page: Page) => page.waitForFunction(() => window.stages.frame, null, { timeout: 60_000 });

async function join(_: Browser, url: string): Promise<Figures> {
  const browser = await launch();
  try {
    await comeIn(browser, url, 'Host');
    const runs: Stages[] = [];
    const bare: number[] = [];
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
      // in turn: a busy machine slows both
      bare.push(await measureBarePair(browser, url));
    }
    const after = (stage: keyof Stages) => median(runs.map((run) => run[stage] - run.click));
    return {
      joined: ms(after('joined')),
      'the other known': ms(after('known')),
      'first packet': ms(after('packet')),
      'first frame': ms(after('frame')),
      'first frame between two bare pages': ms(median(bare)),
      'times as long': (after('frame') / median(bare)).toFixed(1),
    };
  } finally {
    await browser.close();
  }
}

/** Frames that a page has received so far of each video, and how high it is. */
const framesOf = (page: Page) =>
  page.evaluate(async () => {
    const videos: Record<string, { frames: number; height: number }> = {};
    for (const peer of window.peers)
      if (peer.connectionState === 'connected')
        for (const report of (await peer.getStats()).values())
          if (report.type === 'inbound-rtp' && report.kind === 'video')
            videos[report.trackIdentifier] = {
              frames: report.framesDecoded ?? 0,
              height: report.frameHeight ?? 0,
            };
    return videos;
  });

/** Beside a shared screen the cameras are small. */
const isScreen = ({ height }: { height: number }) => height > 360;

/** How many people share one browser: it draws all its windows in one process, which would else be what is measured. */
const IN_ONE_BROWSER = 2;

/**
 * People with cameras, and one more who shares a screen. Above four they meet on the forwarding server, where there is
 * one.
 */
async function largeCall(url: string, count: number): Promise<Figures> {
  const browsers: Browser[] = [];
  const people: Page[] = [];
  const folder = mkdtempSync(joinPath(tmpdir(), 'velmora-quiet-'));
  const quiet = writeQuiet(joinPath(folder, 'quiet.wav'));
  const voice = writeVoice(joinPath(folder, 'voice.wav'));
  try {
    for (let number = 0; number < count; number += 1) {
      // the first two speak, and the others listen
      if (number % IN_ONE_BROWSER === 0) browsers.push(await launch(number > 0 ? quiet : voice));
      people.push(await comeIn(browsers.at(-1)!, url, `Person-${number + 1}`));
    }
    await Promise.all(people.map(seesVideo));
    browsers.push(await launch(quiet));
    await comeIn(browsers.at(-1)!, url, 'Presenter', 'joinScreenShare=true');
    const isThere = () => [...document.querySelectorAll('video')].some((video) => video.videoHeight > 720);
    // a machine that can't do it says so below
    await Promise.allSettled(people.map((page) => page.waitForFunction(isThere, null, { timeout: 60_000 })));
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
        server: workOfServer(),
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
        .filter(([, video]) => !isScreen(video))
        .map(([id, { frames }]) => (frames - (before.frames[person]![id]?.frames ?? 0)) / seconds)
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
    // each page then has a connection to everybody, in place of one to the server
    const connections = await people[0]!.evaluate(
      () => window.peers.filter(({ connectionState }) => connectionState === 'connected').length,
    );
    const megabytes = (value: number) => `${Math.round(value)} MB`;
    return {
      'the pictures went': connections < count ? 'over the forwarding server' : 'from page to page',
      'frames a second of each camera on a screen': Math.round(median(rates.flat())),
      'of the slowest': Math.round(Math.min(...rates.flat())),
      'cameras on a screen': median(rates.map(({ length }) => length)),
      'who see the shared screen': after.frames.filter((videos) => Object.values(videos).some(isScreen))
        .length,
      'processors of one page': median(pages.map(({ processors }) => processors)).toFixed(2),
      'of the busiest': pages[0]!.processors.toFixed(2),
      'of the forwarding server': ((after.server - before.server) / seconds).toFixed(2),
      'of the whole machine': ((after.work - before.work) / seconds).toFixed(1),
      'memory of one page': megabytes(median(pages.map(({ first }) => first))),
      [`after ${MINUTES} min`]: megabytes(median(pages.map(({ memory }) => memory))),
    };
  } finally {
    await Promise.all(browsers.map((browser) => browser.close()));
    rmSync(folder, { recursive: true });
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
      'four people with cameras and a shared screen': callOf(4),
      'six people with cameras and a shared screen': callOf(6),
      'twelve people with cameras and a shared screen': callOf(12),
    };
