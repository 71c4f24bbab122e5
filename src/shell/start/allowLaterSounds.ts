import type { Page } from '@/core/platform';

/** How many sounds may begin by themselves between two presses. */
const SPARE = 3;

/**
 * Safari lets an element sound only where a press has begun it, and from then on always. So each press begins some that
 * have nothing to play yet: a call that rings later, or a chime, takes one of them.
 */
export function allowLaterSounds(page: Page): void {
  const { Audio } = page;
  if (!Audio) return;
  const begun: HTMLAudioElement[] = [];
  const begin = ({ isTrusted }: Event) => {
    while (isTrusted && begun.length < SPARE) {
      const audio = new Audio();
      audio.play().catch(() => undefined);
      audio.pause();
      begun.push(audio);
    }
  };
  page.addEventListener('click', begin, { capture: true });
  page.Audio = function create(address?: string) {
    const audio = begun.shift() ?? new Audio();
    if (address !== undefined) audio.src = address;
    return audio;
  } as unknown as typeof Audio;
}
