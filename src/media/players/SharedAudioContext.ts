import { page } from '@/core/platform';
import { keepSounding } from './keepSounding';

let context: AudioContext | undefined;
let isUsed = false;

/** One audio context for all players of the page, made when the first one needs it. */
export const SharedAudioContext = {
  get(): AudioContext {
    isUsed = true;
    if (!context) {
      context = new page.AudioContext();
      keepSounding(context, () => isUsed);
    }
    // the system suspends it, and a page that nobody has touched yet begins that way
    if (context.state !== 'running') void context.resume().catch(() => undefined);
    return context;
  },
  /** Suspends the device's sound when nothing plays any more. */
  rest(): void {
    isUsed = false;
    void context?.suspend().catch(() => undefined);
  },
};
