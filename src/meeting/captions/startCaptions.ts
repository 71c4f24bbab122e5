import { VideoActions } from '@/media';
import { TranscriptionStore } from './TranscriptionStore';

/** A transcriber opens a browser first. Whatever hasn't come by then won't. */
const START_MS = 30_000;

/** Asks for captions, and tells whether they came. If they don't, they aren't wanted any more. */
export function startCaptions(language: string): { started: Promise<boolean>; cancel(): void } {
  let end = (_hasStarted: boolean) => {};
  const started = new Promise<boolean>((resolve) => {
    const stop = TranscriptionStore.listen('CHANGE', () => TranscriptionStore.isTranscribing() && end(true));
    const timer = setTimeout(() => end(false), START_MS);
    end = (hasStarted) => {
      end = () => {};
      stop();
      clearTimeout(timer);
      if (!hasStarted) VideoActions.toggleTranscription(false);
      resolve(hasStarted);
    };
  });
  VideoActions.toggleTranscription(true, language);
  return { started, cancel: () => end(false) };
}
