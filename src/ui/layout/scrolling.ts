import { PageSelector } from '@/core/constants';
import { Platform } from '@/core/platform';
import { maxWidth } from './breakpoints';

/** On narrow screens the page itself scrolls, else the panes in it. */
const isUsingWindowScrolling = (): boolean => maxWidth('sm');

export function scrollToTop(selector: string = PageSelector.CONTENT): void {
  if (isUsingWindowScrolling()) window.scrollTo(0, 0);
  else for (const pane of document.querySelectorAll(selector)) pane.scrollTop = 0;
}

/** Brings an element into view, and moves nothing when it is there already. */
export function scrollIfNeeded(element: Element | null | undefined, centre = false): void {
  if (!element) return;
  // Not every browser has it: it alone centres only what is out of view.
  const { scrollIntoViewIfNeeded } = element as { scrollIntoViewIfNeeded?: (centre: boolean) => void };
  if (Platform.isOnIos()) element.scrollIntoView();
  else if (scrollIntoViewIfNeeded) scrollIntoViewIfNeeded.call(element, centre);
  else element.scrollIntoView({ block: centre ? 'center' : 'nearest' });
}
