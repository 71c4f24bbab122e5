import { page } from '@/core/platform';

let context: AudioContext | undefined;

/** One audio context for all players of the page, made when the first one needs it. */
export const SharedAudioContext = {
  get(): AudioContext {
    context ??= new page.AudioContext();
    // the system suspends it, and a page that nobody has touched yet begins that way
    if (context.state !== 'running') void context.resume().catch(() => undefined);
    return context;
  },
  /** Nobody plays any more: the device's sound needn't run on. */
  rest: () => void context?.suspend().catch(() => undefined),
};
