import type { Browser } from 'playwright-core';
import { type Figures, median, ms } from './bench';

const TIMES = 5;
/** A phone on the road: 100 ms for each round trip, 1.6 Mbit/s down. */
const SLOW = {
  offline: false,
  latency: 100,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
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

/** Opens an address in a browser that has never been here, until it shows what `selector` finds. */
async function open(browser: Browser, url: string, selector: string) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  await network.send('Network.emulateNetworkConditions', SLOW);
  let bytes = 0;
  network.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  await page.addInitScript(watch, selector);
  await page.goto(url, { waitUntil: 'commit' });
  const time = Number(await (await page.waitForFunction(() => window.seen)).jsonValue());
  const received = bytes;
  await context.close();
  return { time, received };
}

const measure =
  (path: string, selector: string) =>
  async (browser: Browser, url: string): Promise<Figures> => {
    const runs = [];
    for (let time = 0; time < TIMES; time++) runs.push(await open(browser, url + path, selector));
    return {
      'seen after': ms(median(runs.map(({ time }) => time))),
      received: `${(median(runs.map(({ received }) => received)) / 1000).toFixed(0)} kB`,
    };
  };

/** How long people wait at their first visit. */
export default {
  'to the sign-in page': measure('/', 'footer a'),
  'to the sign-in form': measure('/login/login', 'input[type=password]'),
};
