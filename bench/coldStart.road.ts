import type { Browser, Page } from 'playwright-core';
import { type Figures, ms } from './bench';

const TIMES = 5;
/** A phone on the road: 100 ms for each round trip, 1.6 Mbit/s down. */
const SLOW = {
  offline: false,
  latency: 100,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};

const median = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1]!;

/** Opens an address in a browser that has never been here, until `show` has something to see. */
async function open(browser: Browser, url: string, show: (page: Page) => Promise<unknown>) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  await network.send('Network.emulateNetworkConditions', SLOW);
  let bytes = 0;
  network.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  const start = performance.now();
  await page.goto(url, { waitUntil: 'commit' });
  await show(page);
  const time = performance.now() - start;
  const received = bytes;
  await context.close();
  return { time, received };
}

const measure =
  (path: string, show: (page: Page) => Promise<unknown>) =>
  async (browser: Browser, url: string): Promise<Figures> => {
    const runs = [];
    for (let time = 0; time < TIMES; time++) runs.push(await open(browser, url + path, show));
    return {
      'seen after': ms(median(runs.map(({ time }) => time))),
      received: `${(median(runs.map(({ received }) => received)) / 1000).toFixed(0)} kB`,
    };
  };

/**
 * How long people wait at their first visit. January 2027, on a machine that others kept busy: the form stood after
 * 1.4 s at best and 1.8 s in the middle; the client's code is there after 1.3 s, and nothing waits for anything else.
 */
export default {
  'to the sign-in page': measure('/', (page) => page.getByRole('link', { name: 'Help & support' }).waitFor()),
  'to the sign-in form': measure('/login/login', (page) => page.getByLabel('Password').first().waitFor()),
};
