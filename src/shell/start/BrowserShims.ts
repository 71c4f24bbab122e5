import { Logger } from '@/core/errors';
import { type Page, Platform, page as thisPage } from '@/core/platform';
import { allowLaterSounds } from './allowLaterSounds';

/** Elements for which the browser itself knows what Enter means. */
const NATIVE = 'a[href], button, input, select, textarea, summary, option, audio, video, iframe';

/** Enter does what a click does, also on elements that only know clicks. */
function activateByEnter(event: KeyboardEvent): void {
  const { target } = event;
  if (event.key !== 'Enter' || event.repeat || event.defaultPrevented || event.isComposing) return;
  if (!(target instanceof HTMLElement) || target === document.body || target.isContentEditable) return;
  if (!target.matches(NATIVE)) target.click();
}

/**
 * Evens out the few things in which supported browsers still differ. Everything else that the client uses, its
 * languages among them, they all have.
 */
export const BrowserShims = {
  apply(page: Page = thisPage, platform = Platform): void {
    // @ts-expect-error this package comes without types
    if (!('onscrollend' in page)) void import('scrollyfills');

    const audio = page.AudioContext?.prototype as Partial<AudioContext> | undefined;
    if (audio && !audio.suspend) audio.suspend = async () => undefined;

    if (platform.isSafari() || platform.isOnIos()) allowLaterSounds(page);

    if (platform.isFirefox() && page.HTMLMediaElement) {
      let isTold = false;
      page.HTMLMediaElement.prototype.setSinkId = async () => {
        if (!isTold) Logger.info('bugzilla/1849108');
        isTold = true;
      };
    }
    page.addEventListener('keydown', activateByEnter);
  },
};
