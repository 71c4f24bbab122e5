import { Platform, page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** Plays one of the service's own sounds. Ends at once, or with the sound. */
export async function playSound(address: string | null | undefined, waitForEnd = false): Promise<void> {
  if (!address || Platform.isIOSApp()) return;
  const { pathname } = new URL(address, page.document.baseURI);
  const audio = new page.Audio(RequestHelper.prefixApiUrl(pathname));
  await new Promise<void>((resolve) => {
    if (waitForEnd) {
      audio.onended = () => resolve();
      audio.onerror = () => resolve();
    }
    setTimeout(() => {
      audio.play().catch(() => resolve());
      if (!waitForEnd) resolve();
    });
  });
}
