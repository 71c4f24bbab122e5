/*
 * Holds a call in which each person has a browser of their own, records it, and reads the
 * processor counters at both ends of a 30-second stretch. Only then does it end the recording,
 * wait until the film is published and play it in the host's page to count its pictures. The order
 * matters: neither the start of the recorder nor the publishing and playing of the film may fall
 * between the two readings.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import { comeIn, HANNA, ROOM, use } from '../e2e/room';
import { leadIn, signIn } from '../e2e/test';
import { findHeadlessShell, PRETENDED_DEVICES } from '../scripts/chromium.mjs';
import { type Figures, ms, pause } from './bench';
import { workDone, workOfRecorder, writeQuiet } from './processes';

/*
 * What it costs the service's machine to film a meeting. The people are on the same machine: where it is busy the film
 * gets few pictures, and looks cheap. So their cameras and windows are small, and the film's pictures are counted.
 */
const PEOPLE = 4;
const SECONDS = 30;

/**
 * This runs inside the page, so it can use nothing from this module. The original method is bound
 * because it fails without its own object. A wish without video goes through unchanged; one with
 * video keeps its sound but loses its own camera settings.
 */
function openSmallCamera(): void {
  const { mediaDevices } = navigator;
  const open = mediaDevices.getUserMedia.bind(mediaDevices);
  mediaDevices.getUserMedia = (wish) =>
    open(wish?.video ? { ...wish, video: { width: 640, height: 360, frameRate: 25 } } : wish);
}

/** Begins to record, as a host does. Gives how long that took. */
async function record(host: Page): Promise<number> {
  await use(host, 'Record');
  const card = host.getByRole('dialog', { name: 'Recording settings' });
  await card.getByText('Audio & video').click();
  // The clock starts after the choices in the dialog, so that only the wait from the last click
  // counts.
  const asked = performance.now();
  await card.getByRole('button', { name: 'Start recording' }).click();
  await host.getByText('Recording audio & video').waitFor({ state: 'attached', timeout: 120_000 });
  return performance.now() - asked;
}

/** Ends the recording, and gives the address of the film. */
async function end(host: Page): Promise<string> {
  await use(host, 'Record');
  await host.getByRole('button', { name: "Yes, I'm sure" }).click();
  // Asks once a second from within the page, with the host's session. An empty list or an
  // unpublished recording gives a falsy answer, which keeps the polling going; the link ends it.
  const link = await host.waitForFunction(
    async () => {
      const answer = await fetch('/recordings/', { headers: { accept: 'application/json' } });
      const [recording] = await answer.json();
      return recording?.publishing_state === 'published' && (recording.download_link as string);
    },
    null,
    { polling: 1000 },
  );
  return String(await link.jsonValue());
}

/** How many pictures a second a film has. */
const rateOf = (page: Page, film: string) =>
  page.evaluate(async (src) => {
    const video = Object.assign(document.createElement('video'), { src, muted: true });
    document.body.append(video);
    await video.play();
    await new Promise((resolve) => setTimeout(resolve, 20_000));
    // Divides by the time really played, not by the 20 seconds waited, as playing may start late
    // or stall: 475 pictures in 19 seconds are 25 a second.
    return video.getVideoPlaybackQuality().totalVideoFrames / video.currentTime;
  }, film);

async function recordCall(_: Browser, url: string): Promise<Figures> {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-quiet-'));
  const quiet = writeQuiet(join(folder, 'quiet.wav'));
  const browsers: Browser[] = [];
  // The fake microphone is set by a launch argument, so people with different sounds need
  // different browsers. Calls must follow one another: the length of the list tells who is the
  // host, and the last entry is taken as the browser just launched.
  const open = async (width: number, height: number) => {
    // the host speaks, and the others listen
    const args = [...PRETENDED_DEVICES, ...(browsers.length > 0 ? [quiet] : [])];
    browsers.push(await chromium.launch({ executablePath: findHeadlessShell(), args }));
    const context = await browsers.at(-1)!.newContext({ baseURL: url, viewport: { width, height } });
    await context.addInitScript(openSmallCamera);
    await leadIn(context);
    return context.newPage();
  };
  try {
    const host = await open(800, 600);
    await signIn(host, HANNA);
    await comeIn(host, ROOM, { withCamera: true });
    for (let number = 2; number <= PEOPLE; number += 1)
      await comeIn(await open(360, 480), ROOM, { name: `Person-${number}`, withCamera: true });
    const start = await record(host);
    await pause(10_000);
    // The counters only grow, so the difference of two readings over the real seconds gives
    // processors in use: 45 seconds of work within 30 are 1.50.
    const measure = () => ({ time: performance.now(), film: workOfRecorder(), all: workDone() });
    const before = measure();
    await pause(SECONDS * 1000);
    const after = measure();
    const seconds = (after.time - before.time) / 1000;
    const film = await end(host);
    // The others leave so that their load doesn't disturb the playing. The host's browser, the
    // first in the list, stays to show the film.
    await Promise.all(browsers.slice(1).map((browser) => browser.close()));
    await host.goto('/');
    return {
      'from the click to the film': ms(start),
      'processors of the recorder': ((after.film - before.film) / seconds).toFixed(2),
      'of the whole machine': ((after.all - before.all) / seconds).toFixed(1),
      'pictures a second of the film': (await rateOf(host, film)).toFixed(1),
    };
  } finally {
    await Promise.all(browsers.map((browser) => browser.close()));
    // Removed after the browsers are closed, as they play their sound from it.
    rmSync(folder, { recursive: true });
  }
}

export default { [`a call of ${PEOPLE} with cameras`]: recordCall };
