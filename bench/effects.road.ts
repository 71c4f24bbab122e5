/*
 * Measures the page of one person in a call of eight, first without a background and then with a
 * blurred one. The seven others join from browsers of their own, and the measured page has a
 * browser to itself. `measure` reads the picture counts before and after a traced stretch and
 * turns the differences into rates, while the trace gives the main thread's tasks. The counts come
 * from `window.peers`, so `keepPeers` has to be installed before the page is first opened.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { personFilm } from '../e2e/personFilm';
import { comeIn, HANNA, ROOM } from '../e2e/room';
import { leadIn, signIn } from '../e2e/test';
import { findHeadlessShell, PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { type Figures, median, ms, pause } from './bench';
import { keepPeers } from './keepPeers';
import { writeQuiet } from './processes';

/* What a background costs its owner's page beside the pictures of all others. */

const PEOPLE = 8;
const SECONDS = 20;
/** One browser draws all its windows in one process. */
const IN_ONE_BROWSER = 2;

/** Pictures so far: those that the page sends, and those that it gets. */
const countPictures = (page: Page) =>
  page.evaluate(async () => {
    // Keys start with the report's type, as in `inbound-rtp` followed by the id, so that `measure`
    // can pick a direction by prefix.
    const pictures: Record<string, number> = {};
    for (const peer of window.peers)
      if (peer.connectionState === 'connected')
        for (const report of (await peer.getStats()).values()) {
          const { type, kind, id, framesDecoded, framesEncoded } = report;
          // of the sizes that are sent, the largest wanted has the most pictures
          if (kind === 'video' && type.endsWith('bound-rtp'))
            pictures[`${type}${id}`] = framesEncoded ?? framesDecoded ?? 0;
        }
    return pictures;
  });

/** The length of each task in processor time: by the clock, a task on a busy machine also waits. */
async function tasksOf(browser: Browser, page: Page, work: () => Promise<void>): Promise<number[]> {
  await browser.startTracing(page, { categories: ['toplevel'] });
  await work();
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as {
    traceEvents: { name: string; pid: number; tid: number; tdur?: number; args: { name?: string } }[];
  };
  // The trace covers several processes. Its `thread_name` entries tell which pairs of process and
  // thread are a page's main thread, and only tasks of such a pair are kept.
  const pages = traceEvents.filter(
    ({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain',
  );
  // `tdur` is in microseconds: 52,000 becomes 52 ms. A task without it counts as 0.
  return traceEvents
    .filter(
      ({ name, pid, tid }) =>
        name.endsWith('RunTask') && pages.some((one) => one.pid === pid && one.tid === tid),
    )
    .map(({ tdur = 0 }) => tdur / 1000);
}

async function measure(browser: Browser, page: Page): Promise<Figures> {
  // Joining and the first seconds of the call stay out of the figures.
  await pause(15_000);
  const before = await countPictures(page);
  const start = performance.now();
  const tasks = await tasksOf(browser, page, () => pause(SECONDS * 1000));
  // Starting and stopping the trace takes time as well, so the rates divide by what has really
  // passed and not by 20.
  const seconds = (performance.now() - start) / 1000;
  const after = await countPictures(page);
  // A count that goes from 600 to 1,200 in 20 s is a rate of 30. A stream that is new since the
  // first count starts from 0, and one that hardly moves is dropped, so it neither lowers the
  // median nor counts among the others.
  const ratesOf = (type: string) =>
    Object.entries(after)
      .filter(([id]) => id.startsWith(type))
      .map(([id, count]) => (count - (before[id] ?? 0)) / seconds)
      .filter((rate) => rate > 0.5);
  // Task times are in ms and the stretch in seconds, hence the division by 10 for a percentage:
  // 5,000 ms of tasks in 20 s are 25 %.
  return {
    'pictures a second sent': Math.max(...ratesOf('outbound')).toFixed(1),
    'got of each': median(ratesOf('inbound')).toFixed(1),
    others: ratesOf('inbound').length,
    'longest task': ms(Math.max(...tasks)),
    'tasks above 50 ms': tasks.filter((task) => task > 50).length,
    'main thread': `${Math.round(tasks.reduce((sum, task) => sum + task, 0) / seconds / 10)} %`,
  };
}

async function besideOthers(_: Browser, url: string): Promise<Figures> {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-quiet-'));
  const quiet = writeQuiet(join(folder, 'quiet.wav'));
  const browsers: Browser[] = [];
  // Each browser goes into `browsers` as soon as it has started, so the `finally` below closes it
  // even if a later step fails.
  const launch = async (...more: string[]) => {
    browsers.push(
      await chromium.launch({
        executablePath: findHeadlessShell(),
        args: [...PRETENDED_DEVICES, quiet, ...more],
      }),
    );
    return browsers.at(-1)!;
  };
  const openIn = async (browser: Browser, viewport = { width: 360, height: 480 }) => {
    const context = await browser.newContext({ baseURL: url, viewport });
    await leadIn(context);
    return context.newPage();
  };
  try {
    for (let number = 1; number < PEOPLE; number += 1) {
      // Odd numbers start a browser and even ones share it: 1 and 2, 3 and 4, 5 and 6, then 7
      // alone.
      const browser = number % IN_ONE_BROWSER === 1 ? await launch() : browsers.at(-1)!;
      await comeIn(await openIn(browser), ROOM, { name: `Person-${number}`, withCamera: true });
    }
    const browser = await launch(`--use-file-for-fake-video-capture=${await personFilm()}`);
    const page = await openIn(browser, { width: 1280, height: 720 });
    // what the script below was translated with expects it
    await page.addInitScript('window.__name = (value) => value');
    // An init script runs again on every navigation, ahead of the page's own code, so each `goto`
    // below starts with a fresh list of connections.
    await page.addInitScript(keepPeers);
    await signIn(page, HANNA);
    const figures: Record<string, string | number> = {};
    // Both rounds use the same page and browser, so the background is what differs. The prefix
    // keeps the second round's figures from overwriting the first's.
    for (const background of ['None', 'Blur Background']) {
      await page.goto('/conf/settings/general/virtual_backgrounds');
      await page.getByRole('radio', { name: background }).check({ force: true });
      await comeIn(page, ROOM, { withCamera: true });
      for (const [name, figure] of Object.entries(await measure(browser, page)))
        figures[`${background}: ${name}`] = figure;
    }
    return figures;
  } finally {
    // The browsers are given a sound file in the folder, so they close before it is removed.
    await Promise.all(browsers.map((one) => one.close()));
    rmSync(folder, { recursive: true });
  }
}

export default { [`a background in a call of ${PEOPLE}`]: besideOthers };
