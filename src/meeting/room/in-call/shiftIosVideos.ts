import { Platform } from '@/core/platform';

/**
 * The iOS shell lays its own videos over the page, counted from the safe area's edge: for them each video stands as
 * far to the left. Gives the function that ends it.
 */
export function shiftIosVideos(): () => void {
  if (!Platform.isIOSApp()) return () => undefined;
  const prototype = HTMLVideoElement.prototype;
  prototype.getBoundingClientRect = function (this: HTMLVideoElement) {
    const { x, y, width, height } = Element.prototype.getBoundingClientRect.call(this);
    const inset = Number.parseFloat(getComputedStyle(document.body).getPropertyValue('--sai-left')) || 0;
    return new DOMRect(x - inset, y, width, height);
  };
  return () => void Reflect.deleteProperty(prototype, 'getBoundingClientRect');
}
