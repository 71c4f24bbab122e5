import { type Page, PhoneShellEvents, page as thisPage } from '@/core/platform';

const LONGEST_WAIT_MS = 5000;

/** Calls once when the phone shell is ready, which it may have been for long. Gives the function that stops waiting. */
export function onShellReady(ready: () => void, page: Page = thisPage): () => void {
  if (page.phoneShell?.isReady) {
    ready();
    return () => undefined;
  }
  page.document.addEventListener(PhoneShellEvents.READY, ready, { once: true });
  return () => page.document.removeEventListener(PhoneShellEvents.READY, ready);
}

/** Waits for the shell, but not for ever. */
export function shellReadyOrLate(page: Page = thisPage): Promise<void> {
  return new Promise((resolve) => {
    const stop = onShellReady(resolve, page);
    setTimeout(() => {
      stop();
      resolve();
    }, LONGEST_WAIT_MS);
  });
}
