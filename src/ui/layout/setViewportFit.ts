/** Lets the page reach under a phone's rounded corners ("cover") or keeps it out ("auto"). */
export function setViewportFit(value: 'cover' | 'auto'): void {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]');
  if (viewport)
    viewport.content = `${viewport.content.replace(/,?\s*viewport-fit=[^,]*/, '')},viewport-fit=${value}`;
}
