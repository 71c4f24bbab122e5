import type { Browser, Page } from '@playwright/test';
import { type Rig, startRig } from './startRig';
import { test as base, expect } from './test';

const IDS = [1, 2, 3];

/** People who can join one meeting, each in a browser of their own. */
const test = base.extend<object, { rig: Rig }>({
  rig: [
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names out of the braces
    async ({}, use) => {
      const rig = await startRig('media');
      await use(rig);
      await rig.stop();
    },
    { scope: 'worker' },
  ],
});
test.describe.configure({ mode: 'serial' });
test.use({
  launchOptions: async ({ launchOptions }, use) => {
    const args = launchOptions.args?.filter((arg) => !arg.includes('fake-device')) ?? [];
    await use({
      ...launchOptions,
      // the first and the last of three deliver pictures that can be sent
      args: [
        ...args,
        '--use-fake-device-for-media-stream=device-count=3',
        '--auto-select-desktop-capture-source=Entire screen',
      ],
    });
  },
});

const people: Page[] = [];
test.afterEach(async () => {
  for (const page of people.splice(0)) await page.context().close();
});

async function join(browser: Browser, rig: Rig, id: number, options = {}) {
  const page = await (await browser.newContext({ baseURL: rig.url })).newPage();
  people.push(page);
  page.on('pageerror', (error) => expect(error).toBeUndefined());
  await page.goto('/');
  const video = await rig.configuration('room', id);
  await page.evaluate(
    ([own, ids, way, more]) =>
      window.person.join(own, ids, way, {
        connectAudio: true,
        autoStartMic: true,
        autoStartCamera: true,
        ...more,
      }),
    [id, IDS, video, options] as const,
  );
  return page;
}

const heard = (page: Page) => page.evaluate(() => [...window.person.heard]);
/** Expects that exactly these videos are there and move. */
const sees = (page: Page, ...videos: string[]) =>
  expect.poll(() => page.evaluate(() => window.person.videos())).toEqual(videos);

test('two people see and hear each other, and change their devices while they talk', async ({
  browser,
  rig,
}) => {
  const [one, two] = [await join(browser, rig, 1), await join(browser, rig, 2)];
  await Promise.all([sees(one, 'camera 2'), sees(two, 'camera 1')]);
  await expect.poll(() => heard(one)).toEqual([2]);
  await expect.poll(() => heard(two)).toEqual([1]);

  const inUse = () => two.evaluate(() => window.person.running().devices.sort());
  expect(await inUse()).toEqual([expect.any(String), expect.any(String), 'fake_device_0']);
  const chosen = await two.evaluate(() => {
    const { AudioInputStore, MediaDeviceActions, VideoInputStore, VideoActions } = window.person.media;
    const microphone = AudioInputStore.getAll().at(-1)!;
    MediaDeviceActions.setVideoInputDevice(VideoInputStore.getAll().at(-1)!.deviceId);
    MediaDeviceActions.setAudioInputDevice(microphone.deviceId);
    MediaDeviceActions.saveDevices();
    VideoActions.updateDevice();
    return microphone.label;
  });
  await expect.poll(inUse).toEqual([chosen, chosen, 'fake_device_2'].sort());
  await one.evaluate(() => window.person.heard.clear());
  await sees(one, 'camera 2');
  await expect.poll(() => heard(one)).toEqual([2]);
});

test('a camera that is off is off, also when it was still opening', async ({ browser, rig }) => {
  const [one, two] = [await join(browser, rig, 1), await join(browser, rig, 2, { autoStartCamera: false })];
  await sees(two, 'camera 1');
  const cameras = () =>
    two.evaluate(() => window.person.running().devices.filter((label) => label.startsWith('fake_device')));
  await two.evaluate(async () => {
    const { startCamera, stopCamera } = window.person.media.VideoActions;
    const started = startCamera();
    await stopCamera();
    await started;
  });
  expect(await cameras()).toEqual([]);
  await two.evaluate(() => window.person.media.VideoActions.startCamera());
  await sees(one, 'camera 2');
  await two.evaluate(() => window.person.media.VideoActions.stopCamera());
  expect(await cameras()).toEqual([]);
  await sees(one);
});

test('of two who share a screen the later one does; a restart brings it back; nothing runs on afterwards', async ({
  browser,
  rig,
}) => {
  const [one, two, three] = [
    await join(browser, rig, 1),
    await join(browser, rig, 2, { autoStartCamera: false }),
    await join(browser, rig, 3, { autoStartCamera: false }),
  ];
  const share = (page: Page) => page.evaluate(() => window.person.media.VideoActions.startScreenSharing());
  const isSharing = (page: Page) =>
    page.evaluate(() => window.person.media.MediaStreamStore.isScreenSharing());
  await share(two);
  await Promise.all([sees(one, 'desktop 2'), sees(three, 'camera 1', 'desktop 2')]);
  await share(three);
  await Promise.all([sees(one, 'desktop 3'), sees(two, 'camera 1', 'desktop 3')]);
  expect([await isSharing(two), await isSharing(three)]).toEqual([false, true]);

  await three.evaluate(() => window.person.media.VideoActions.restart());
  await sees(one, 'desktop 3');
  await three.evaluate(() => window.person.media.VideoActions.stop());
  expect(await three.evaluate(() => window.person.running())).toEqual({ devices: [], peers: 0, sound: 0 });
  await sees(one);
});
