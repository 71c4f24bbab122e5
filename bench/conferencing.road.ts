import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { startRig } from '../e2e/startRig';
import { findChromium, findHeadlessShell, PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { median, pause } from './bench';
import { keepPeers } from './keepPeers';
import { memoryOf, workDone, workOfServer, writeQuiet } from './processes';

/*
 * The conferencing layer between several pages of this machine, with fake cameras of 720p at 20 frames a second. Above
 * four people it goes over the forwarding server, whose own work isn't counted here.
 * BENCH_MINUTES says how long the big calls last (1), BENCH_PEOPLE how many are in the largest (25).
 */

const MINUTES = Number(process.env.BENCH_MINUTES ?? 1);
const PEOPLE = Number(process.env.BENCH_PEOPLE ?? 25);
/** One browser draws all its windows in one process, and would be what is measured. */
const IN_ONE_BROWSER = 3;

export default {
  'two people, from the start of the connection to the first remote frame': () => call(2, 3),
  'six people, one of them sharing a screen': () => call(6, 60 * MINUTES),
  [`${PEOPLE} people, of whom 5 draw what they see`]: () => crowd(5, PEOPLE - 5, 60 * MINUTES),
};

declare global {
  interface Window {
    /** The people of this page. */
    calls: InstanceType<Window['Call']>[];
  }
}

/** Packets so far of each sound that comes in, for each of the page's people. */
const soundsOf = (page: Page) =>
  page.evaluate(async () => {
    const people: Record<string, number>[] = [];
    for (const peer of window.peers) {
      if (peer.connectionState !== 'connected') continue;
      const sounds: Record<string, number> = {};
      for (const report of (await peer.getStats()).values())
        if (report.type === 'inbound-rtp' && report.kind === 'audio')
          sounds[report.id] = report.packetsReceived;
      if (Object.keys(sounds).length > 0) people.push(sounds);
    }
    return people;
  });

/** How many people share one page. */
const IN_ONE_PAGE = 5;

/**
 * One machine can't draw the pictures of 25 people 25 times. So some show and play all others, as people do, and the
 * rest only take part: they send sound and a small picture, and receive everybody's sound. One of them speaks.
 */
async function crowd(watching: number, blind: number, seconds: number) {
  const rig = await startRig('conferencing');
  const folder = mkdtempSync(join(tmpdir(), 'velmora-quiet-'));
  const quiet = writeQuiet(join(folder, 'quiet.wav'));
  const browsers: Browser[] = [];
  const open = async () => {
    const args = [...PRETENDED_DEVICES, ...(browsers.length > 0 ? [quiet] : [])];
    browsers.push(await chromium.launch({ executablePath: findHeadlessShell(), args }));
    const page = await browsers.at(-1)!.newPage();
    // what the scripts below were translated with expects it
    await page.addInitScript('window.__name = (value) => value');
    await page.addInitScript(keepPeers);
    await page.goto(rig.url);
    return page;
  };
  const enter = async (page: Page, ids: number[], isBlind: boolean) => {
    const wishes = [];
    for (const id of ids)
      wishes.push({
        room: 'crowd',
        name: String(id),
        video: await rig.configuration('crowd', id),
        devices: ['audio', 'video'] as ('audio' | 'video')[],
        ...(isBlind && { isBlind, channelLastN: 0 }),
      });
    // together: all others hear of them in one change
    await page.evaluate(async (all) => {
      const join = async (wish: (typeof all)[number], tries = 5): Promise<typeof window.call> => {
        const call = new window.Call();
        try {
          await call.join(wish);
          return call;
        } catch (error) {
          // a machine with its hands full may need another try, as people would
          if (tries === 1) throw error;
          return join(wish, tries - 1);
        }
      };
      window.calls = await Promise.all(all.map((wish) => join(wish)));
    }, wishes);
  };
  try {
    const people = watching + blind;
    const pages: Page[] = [];
    for (let first = 1; first <= people; ) {
      const isBlind = first > watching;
      const count = isBlind ? Math.min(IN_ONE_PAGE, people - first + 1) : 1;
      pages.push(await open());
      await enter(
        pages.at(-1)!,
        Array.from({ length: count }, (_, index) => first + index),
        isBlind,
      );
      first += count;
    }
    await pause(15_000);
    const measure = async () => ({
      time: performance.now(),
      work: workDone(),
      server: workOfServer(),
      sounds: (await Promise.all(pages.map(soundsOf))).flat(),
      frames: await Promise.all(
        pages.slice(0, watching).map((page) => page.evaluate(() => window.calls[0]!.pictures())),
      ),
    });
    const before = await measure();
    await pause(seconds * 1000);
    const after = await measure();
    const passed = (after.time - before.time) / 1000;
    // Pictures that came from page to page, before there were many, stand still on this page.
    const rates = after.frames
      .flatMap((pictures, page) =>
        pictures.map(({ frames }, place) => (frames - (before.frames[page]![place]?.frames ?? 0)) / passed),
      )
      .filter((rate) => rate > 0.5);
    const joined = await Promise.all(
      pages.map((page) =>
        page.evaluate(() => window.calls.map(({ conference }) => conference.getParticipants().length + 1)),
      ),
    );
    // silence comes in two packets a second
    const heard = after.sounds.map(
      (sounds, person) =>
        Object.entries(sounds).filter(([id, packets]) => packets > (before.sounds[person]?.[id] ?? 0)).length,
    );
    return {
      joined: joined.flat().filter((count) => count >= people).length,
      'others that each hears': Math.min(...heard),
      'pictures that each of the five sees': Math.round(rates.length / watching),
      'frames a second of each': Math.round(median(rates)),
      'of the slowest': Math.round(Math.min(...rates)),
      'processors of the whole machine': ((after.work - before.work) / passed).toFixed(1),
      'of the forwarding server': ((after.server - before.server) / passed).toFixed(2),
    };
  } finally {
    await Promise.all(browsers.map((browser) => browser.close()));
    await rig.stop();
    rmSync(folder, { recursive: true });
  }
}

async function call(people: number, seconds: number) {
  const rig = await startRig('conferencing');
  const browsers: Browser[] = [];
  try {
    const pages: Page[] = [];
    for (let id = 1; id <= people; id += 1) {
      if ((id - 1) % IN_ONE_BROWSER === 0)
        browsers.push(
          await chromium.launch({ executablePath: findChromium(), args: [...PRETENDED_DEVICES] }),
        );
      const page = await (await browsers.at(-1)!.newContext()).newPage();
      pages.push(page);
      await page.goto(rig.url);
      const video = await rig.configuration('bench', id);
      const devices: ('audio' | 'video')[] = ['audio', 'video'];
      await page.evaluate((options) => window.call.join(options), {
        room: 'bench',
        name: String(id),
        video,
        devices,
      });
    }
    const last = pages.at(-1)!;
    await last.waitForFunction(
      (others) => window.call.events.filter(({ name }) => name === 'firstFrame').length >= others,
      people - 1,
      { polling: 100, timeout: 120_000 },
    );
    const at = async (name: string) =>
      Math.round(
        median(
          await last.evaluate(
            (wanted) => window.call.events.filter((event) => event.name === wanted).map((event) => event.at),
            name,
          ),
        ),
      );
    const start = {
      'connected ms': await at('connected'),
      'camera open ms': await at('tracks'),
      'joined ms': await at('joined'),
      'first frame ms': await at('firstFrame'),
    };
    if (people === 2) return start;

    await pages[0]!.evaluate((options) => new window.Call().join(options), {
      room: 'bench',
      name: 'c1',
      video: await rig.configuration('bench', 1),
      devices: ['desktop' as const],
      channelLastN: 0,
      startSilent: true,
    });
    // everybody looks at the screen, and at the others in small
    for (const page of pages) await page.evaluate(watchScreen);
    await pause(5_000);
    const usage = async () => {
      // what the browser would throw away later is no use of memory
      for (const page of pages)
        await (await page.context().newCDPSession(page)).send('HeapProfiler.collectGarbage');
      const processes = await Promise.all(
        browsers.map(async (browser) => {
          const session = await browser.newBrowserCDPSession();
          return (await session.send('SystemInfo.getProcessInfo')).processInfo;
        }),
      );
      const processInfo = processes.flat();
      return {
        cpu: processInfo.reduce((sum, { cpuTime }) => sum + cpuTime, 0),
        memory: processInfo.reduce((sum, { id }) => sum + memoryOf(id), 0),
        frames: await last.evaluate(() => window.call.pictures().map(({ frames }) => frames)),
        time: performance.now(),
      };
    };
    const before = await usage();
    await pause(seconds * 1000);
    const after = await usage();
    const passed = (after.time - before.time) / 1000;
    const rates = after.frames.map((frames, index) => Math.round((frames - before.frames[index]!) / passed));
    return {
      ...start,
      'frames/s of each video': rates.join(' '),
      'processor cores': ((after.cpu - before.cpu) / passed).toFixed(1),
      'MB before': Math.round(before.memory),
      'MB after': Math.round(after.memory),
    };
  } finally {
    await Promise.all(browsers.map((browser) => browser.close()));
    await rig.stop();
  }
}

function watchScreen() {
  const { conference } = window.call;
  const constraints: Record<string, { maxHeight: number; maxFrameRate?: number }> = {};
  for (const { endpointId, displayName } of conference.getParticipants())
    constraints[`${endpointId}-v0`] = displayName.startsWith('c')
      ? { maxHeight: 2160 }
      : { maxHeight: 180, maxFrameRate: 15 };
  conference.setReceiverConstraints({ defaultConstraints: { maxHeight: 0 }, constraints });
}
