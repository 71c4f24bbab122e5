/**
 * Style sheets that didn't come stay in the page as they are: nobody asks for them again. One that is still on its way
 * looks the same: whoever waits for it hears of the one that takes its place.
 */
export function fetchLostStyles(): void {
  for (const link of document.querySelectorAll<HTMLLinkElement>('link[rel="stylesheet"]')) {
    if (link.sheet) continue;
    const again = link.cloneNode() as HTMLLinkElement;
    for (const outcome of ['load', 'error'])
      again.addEventListener(outcome, () => link.dispatchEvent(new Event(outcome)));
    link.replaceWith(again);
  }
}
