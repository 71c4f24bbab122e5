import { type ComponentType, type ReactNode, Suspense, useEffect, useState } from 'react';
import { sendError } from '@/core/errors';
import { fetchLostStyles } from './fetchLostStyles';
import { whenServed } from './whenServed';

interface StandIns {
  /** What is there until the code has come. */
  readonly meanwhile?: ReactNode;
  /** What is there until another try brings it. Without it, the error boundary around gets the error in the end. */
  readonly failed?: ReactNode;
}

type Late<P> = ((props: P) => ReactNode) & {
  /** Gets the code before somebody needs it. */
  fetch(): Promise<unknown>;
  /** Whether it has come. */
  isHere(): boolean;
};

/** How long each new try for a lost part waits. A service that starts anew is back within half a minute. */
const AGAIN_MS = [1_000, 2_000, 4_000, 8_000, 15_000];

/**
 * A component whose code comes when it is first drawn, and is asked for again when it didn't come the last time:
 *
 *   const EmojiPicker = late(async () => (await import('./EmojiPicker')).EmojiPicker, { meanwhile: <Loading /> });
 *
 * Use it for everything that can show during a call. React's own `lazy` won't do there: what `Suspense` has held back
 * is drawn when nothing else is, and in a call something is drawn all the time. Beside 25 tiles that change a panel
 * appears after 0.3 s in this way, and with `lazy` not at all (`npm run bench -- stage`).
 */
export function late<P extends object>(
  load: () => Promise<ComponentType<P>>,
  { meanwhile = null, failed }: StandIns = {},
): Late<P> {
  let loaded: ComponentType<P> | undefined;
  let hasFailed = false;
  const fetch = async () => {
    if (hasFailed) fetchLostStyles();
    hasFailed = false;
    try {
      loaded ??= await whenServed(load);
      return loaded;
    } catch (problem) {
      hasFailed = true;
      throw problem;
    }
  };

  // biome-ignore lint/correctness/noComponentHookFactories: once for each module, as with `lazy`
  function Late(props: P): ReactNode {
    const [{ Content, error }, setOutcome] = useState<{ Content?: ComponentType<P>; error?: unknown }>({
      Content: loaded,
    });
    useEffect(() => {
      if (Content) return undefined;
      let isWanted = true;
      let timer: ReturnType<typeof setTimeout> | undefined;
      const ask = (times = 0): void => {
        fetch().then(
          (fetched) => isWanted && setOutcome({ Content: fetched }),
          (problem) => {
            if (failed !== undefined) sendError('late#fetch', problem);
            if (!isWanted) return;
            const pause = AGAIN_MS[times];
            if (pause) timer = setTimeout(ask, pause, times + 1);
            if (!pause || failed !== undefined) setOutcome({ error: problem });
          },
        );
      };
      ask();
      return () => {
        isWanted = false;
        clearTimeout(timer);
      };
    }, [Content]);
    // Whoever is quick may open it before its texts have come.
    if (Content)
      return (
        <Suspense fallback={meanwhile}>
          <Content {...props} />
        </Suspense>
      );
    if (!error) return meanwhile;
    if (failed === undefined) throw error;
    return failed;
  }
  return Object.assign(Late, { fetch, isHere: () => loaded !== undefined });
}
