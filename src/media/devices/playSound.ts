import { Platform, page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** A page that may not be heard leaves its sounds asleep. Later than this, a sound would say what is long over. */
const WAKE_MS = 1_000;

/**
 * Safari lets an element sound only where a press began it, but a page with an open microphone may always sound through
 * an audio context.
 */
async function playInContext(address: string): Promise<void> {
  const context = new page.AudioContext();
  try {
    const isAwake = await Promise.race([
      context.resume().then(() => true),
      new Promise<false>((resolve) => setTimeout(() => resolve(false), WAKE_MS)),
    ]);
    if (!isAwake) return;
    const answer = await page.fetch(address);
    const source = context.createBufferSource();
    source.buffer = await context.decodeAudioData(await answer.arrayBuffer());
    source.connect(context.destination);
    await new Promise((resolve) => {
      source.onended = resolve;
      source.start();
    });
  } finally {
    void context.close();
  }
}

/** Plays one of the service's own sounds. Ends at once, or with the sound. */
export async function playSound(address: string | null | undefined, waitForEnd = false): Promise<void> {
  if (!address || Platform.isIOSApp()) return;
  const { pathname } = new URL(address, page.document.baseURI);
  const sound = RequestHelper.prefixApiUrl(pathname);
  const audio = new page.Audio(sound);
  await new Promise<void>((resolve) => {
    if (waitForEnd) {
      audio.onended = () => resolve();
      audio.onerror = () => resolve();
    }
    setTimeout(() => {
      audio.play().catch(async ({ name }: Error) => {
        if (name === 'NotAllowedError') await playInContext(sound).catch(() => undefined);
        resolve();
      });
      if (!waitForEnd) resolve();
    });
  });
}
