const PAGE_LOADING = '.loading__body--page';

/** The start page's own sign of loading stays until there is anything else to see: one sign, which never jumps. */
export function endPreloader(place: HTMLElement): void {
  const preloader = document.getElementById('preloader');
  if (!preloader) return;
  const look = () => {
    if (place.childElementCount === 0 || place.querySelector(PAGE_LOADING)) return;
    observer.disconnect();
    preloader.remove();
  };
  const observer = new MutationObserver(look);
  observer.observe(place, { childList: true, subtree: true });
}
