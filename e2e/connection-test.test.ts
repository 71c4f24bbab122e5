/*
 * Leads a visitor through the checks of microphone, speakers, connection and camera, answering No
 * once for microphone and camera to reach the help and the retry. A wrapper around `getUserMedia`
 * remembers the tracks it hands out, so the test can ask at chosen moments whether the devices
 * have been let go.
 */
import { axe, expect, test } from './test';

test('somebody without an account tries microphone, speakers, connection and camera', async ({ page }) => {
  // Installed before the page's scripts run, so that the first request for a device already goes
  // through the wrapper.
  await page.addInitScript(() => {
    const tracks: MediaStreamTrack[] = [];
    Object.assign(window, { tracks });
    // Bound to its owner, because the browser refuses `getUserMedia` when it is called without
    // `navigator.mediaDevices`.
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    navigator.mediaDevices.getUserMedia = async (constraints) => {
      const stream = await open(constraints);
      tracks.push(...stream.getTracks());
      return stream;
    };
  });
  const openTracks = () =>
    page.evaluate(() =>
      (window as unknown as { tracks: MediaStreamTrack[] }).tracks
        .filter(({ readyState }) => readyState === 'live')
        .map(({ kind }) => kind),
    );
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const heading = (name: string) => page.getByRole('heading', { name, exact: true });

  await page.goto('/system/test');
  await expect(heading('Connection test')).toBeVisible();
  await axe(page);
  await press('Start test');

  await expect(page.getByText('is the meter below moving?')).toBeVisible();
  const meter = page.getByRole('img', { name: 'What your microphone hears' });
  // An untouched canvas consists of zeros alone, so one value above 0 proves that something was
  // drawn.
  const showsSound = () =>
    meter.evaluate((canvas: HTMLCanvasElement) =>
      canvas
        .getContext('2d')!
        .getImageData(0, 0, canvas.width, canvas.height)
        .data.some((value) => value > 0),
    );
  // Looks every 70 ms instead of at the longer default intervals, so a brief drawing is less
  // easily missed.
  await expect.poll(showsSound, { intervals: [70] }).toBe(true);
  await press('No');
  await expect(heading('Microphone not working?')).toBeVisible();
  // Asked once and without polling: the microphone has to be released by the time the help is
  // visible.
  expect(await openTracks()).toEqual([]);
  await axe(page);
  await press('Retry test');
  await expect.poll(showsSound, { intervals: [70] }).toBe(true);
  await press('Yes');

  await expect(page.getByText('Can you hear audio')).toBeVisible();
  expect(await openTracks()).toEqual([]);
  // Whoever uses the keyboard goes on at the new question.
  await expect(heading('Audio playback')).toBeFocused();
  // On a quick machine this phase is over before anybody looks: the page itself notes that it was there.
  const showedDownload = page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        // Resolving again has no effect, so the observer needn't be stopped after the first match.
        const look = () => document.body.textContent.includes('Testing download') && resolve();
        new MutationObserver(look).observe(document.body, {
          subtree: true,
          childList: true,
          characterData: true,
        });
      }),
  );
  // The observer was set up before this press and is awaited only after it; awaiting it earlier
  // would block, as the phase begins with the press.
  await press('Yes');
  await showedDownload;
  await expect(page.getByText('You have enough connection speed')).toBeVisible();
  // The speed differs between runs, so only its form is checked: digits, a point and two more
  // digits, as in 12.34.
  await expect(page.getByRole('listitem').filter({ hasText: 'Mbps upload' })).toHaveText(/^\d+\.\d\d/);
  await axe(page);
  await press('Continue');

  await expect(page.getByText('Can you see your video feed?')).toBeVisible();
  // `videoWidth` is 0 until the video knows its dimensions, so this waits for a stream that has
  // really arrived.
  const comesBack = () =>
    expect
      .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth))
      .toBeGreaterThan(2);
  await comesBack();
  await press('No');
  await expect(heading("Can't see your video?")).toBeVisible();
  expect(await openTracks()).toEqual([]);
  await press('Retry test');
  await comesBack();
  await press('Yes');

  await expect(heading('Testing successful')).toBeVisible();
  // One for each check: microphone, speakers, connection and camera. The two that were first
  // answered with No count as passed after their retry.
  await expect(page.getByText('Passed', { exact: true })).toHaveCount(4);
  await expect(page.getByText('Your camera was tested on this computer only')).toBeVisible();
  await expect.poll(openTracks).toEqual([]);
  await axe(page);
  await press('Done');
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
});
