import type { Browser, BrowserContext } from 'playwright-core';
import { HANNA, ROOM } from '../e2e/room';
import { signIn } from '../e2e/test';
import { type Figures, median, ms, pause } from './bench';

const TIMES = 3;
/** By round trip, and Mbit/s down and up. */
const line = (latency: number, down: number, up: number) => ({
  offline: false,
  latency,
  downloadThroughput: (down * 1_000_000) / 8,
  uploadThroughput: (up * 1_000_000) / 8,
});
const LINES = {
  /** A phone on the road. */
  slow: line(100, 1.6, 0.75),
  usual: line(40, 10, 5),
};

declare global {
  interface Window {
    seen?: number;
  }
}

/** Notes inside the page when it first shows this: who asks from outside asks twice a second. */
function watch(selector: string): void {
  const watcher = new MutationObserver(() => {
    if (!document.querySelector(selector)) return;
    watcher.disconnect();
    requestAnimationFrame((time) => {
      window.seen = time;
    });
  });
  watcher.observe(document, { childList: true, subtree: true });
}

interface Visit {
  time: number;
  bytes: number;
  files: number;
}

/** Opens an address until it shows what `selector` finds, and stays until nothing more comes. */
async function open(
  context: BrowserContext,
  line: keyof typeof LINES,
  path: string,
  selector: string,
): Promise<Visit> {
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  await network.send('Network.emulateNetworkConditions', LINES[line]);
  let bytes = 0;
  let files = 0;
  network.on('Network.requestWillBeSent', () => {
    files += 1;
  });
  network.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  await page.addInitScript(watch, selector);
  await page.goto(path, { waitUntil: 'commit' });
  const time = Number(await (await page.waitForFunction(() => window.seen)).jsonValue());
  const seen = { time, bytes, files };
  for (let before = -1; before !== bytes; ) {
    before = bytes;
    await pause(1_000);
  }
  await page.close();
  return seen;
}

/** First in a browser that has never been here, then in the same one again. */
const measure =
  (path: string, selector: string, email?: string) =>
  async (browser: Browser, baseURL: string): Promise<Figures> => {
    const figures: Record<string, string | number> = {};
    for (const name of ['slow', 'usual'] as const) {
      const first: Visit[] = [];
      const again: Visit[] = [];
      for (let time = 0; time < TIMES; time += 1) {
        const context = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 } });
        if (email) {
          const page = await context.newPage();
          await signIn(page, email);
          await page.close();
        }
        first.push(await open(context, name, path, selector));
        again.push(await open(context, name, path, selector));
        await context.close();
      }
      const half = (runs: Visit[], figure: keyof Visit) => median(runs.map((run) => run[figure]));
      figures[`${name} line`] = `${ms(half(first, 'time'))}, then ${ms(half(again, 'time'))}`;
      if (name === 'slow') {
        figures.files = half(first, 'files');
        figures.received = `${(half(first, 'bytes') / 1000).toFixed(0)} kB`;
      }
    }
    return figures;
  };

/** How long people wait on each road until they see what they came for, or can type. */
export default {
  'to the sign-in page': measure('/', 'footer a'),
  'to the sign-in form': measure('/login/login', 'input[type=password]'),
  'a guest’s link, to the field for their name': measure(ROOM, '#guest-name'),
  'a host’s own room, to their own picture': measure(ROOM, 'video', HANNA),
  home: measure('/conf', 'h2.poster, .programme__name, .empty', HANNA),
  'team chat, to the field for a message': measure('/conf/chat/room/general', '#input', HANNA),
  'the console’s first page': measure('/admin/company/general', '#subdomain', 'marta@northlight.example'),
  'a podcast’s public page': measure('/show/small-hours', 'h1.poster'),
};
