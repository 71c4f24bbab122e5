import { comeIn, HANNA, ROOM, use } from './room';
import { expect, signIn, test } from './test';

test('a host records a meeting, everybody is told, and the recording plays with picture and sound', async ({
  page,
  newPerson,
}) => {
  await signIn(page, HANNA);
  await comeIn(page, ROOM, { withCamera: true });
  await use(page, 'Record');
  const card = page.getByRole('dialog', { name: 'Recording settings' });
  await card.getByText('Audio & video').click();
  await card.getByRole('button', { name: 'Start recording' }).click();

  const late = await newPerson();
  // the film shows whoever speaks: that may be either of them
  await comeIn(late, ROOM, { name: 'Anna', withCamera: true });
  for (const one of [page, late])
    await expect(one.getByText('Recording audio & video')).toBeAttached({ timeout: 120_000 });
  // The film has to become long enough to jump in it, and on a busy machine the first picture takes seconds.
  await page.waitForTimeout(8_000);
  await use(page, 'Record');
  await page.getByRole('button', { name: "Yes, I'm sure" }).click();
  await expect(late.getByText('Recording audio & video')).not.toBeAttached();

  const film = () =>
    page.evaluate(async () => {
      const [recording] = await (
        await fetch('/recordings/', { headers: { accept: 'application/json' } })
      ).json();
      return recording?.publishing_state === 'published' ? (recording.download_link as string) : '';
    });
  // a busy machine still has some of it to write
  await expect.poll(film, { timeout: 90_000 }).not.toBe('');
  const found = await page.evaluate(
    async (link) => {
      const video = Object.assign(document.createElement('video'), { src: link, muted: true });
      await new Promise((resolve) => video.addEventListener('loadeddata', resolve));
      // a film may begin before the first picture has reached the recorder
      video.currentTime = video.duration * 0.9;
      await new Promise((resolve) => video.addEventListener('seeked', resolve));
      const [width, height] = [32, 18];
      const pen = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
      pen.drawImage(video, 0, 0, width, height);
      const { data } = pen.getImageData(0, 0, width, height);
      const isGreen = data.some((red, at) => at % 4 === 0 && (data[at + 1] ?? 0) > red + 50);
      const bytes = await (await fetch(link)).arrayBuffer();
      const sound = await new OfflineAudioContext(1, 1, 48_000).decodeAudioData(bytes);
      const loudest = sound.getChannelData(0).reduce((most, value) => Math.max(most, Math.abs(value)), 0);
      return { seconds: video.duration, isGreen, isHeard: loudest > 0.01 };
    },
    await film(),
  );
  // the host's pretended camera shows green somewhere in the film, and the microphones beep
  expect(found).toEqual({ seconds: expect.any(Number), isGreen: true, isHeard: true });
  expect(found.seconds).toBeGreaterThan(3);
  expect(found.seconds).toBeLessThan(120);
});
