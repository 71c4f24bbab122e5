import { type Browser, chromium, type Page } from 'playwright-core';
import { startRig } from '../e2e/startRig';
import { findChromium, PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { median, pause } from './bench';
import { memoryOf } from './memoryOf';

/*
 * The conferencing layer between several pages of this machine, with fake cameras of 720p at 20 frames a second. Above
 * four people it goes over the forwarding server, whose own work isn't counted here.
 * BENCH_MINUTES says how long the big call lasts (1).
 */

const MINUTES = Number(process.env.BENCH_MINUTES ?? 1);
/** One browser draws all its windows in one process, and would be what is measured. */
const IN_ONE_BROWSER = 3;

export default {
  'two people, from the start of the connection to the first remote frame': () => call(2, 3),
  'six people, one of them sharing a screen': () => call(6, 60 * MINUTES),
  '25 people, one of them sharing a screen': () => call(25, 60 * MINUTES),
};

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
