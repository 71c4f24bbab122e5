/** Style sheets by their address, or by what they say. */
const SHEETS = 'link[rel="stylesheet"], style';

function copySheet(sheet: Element, target: Document): Element {
  const copy = target.importNode(sheet, true) as HTMLLinkElement | HTMLStyleElement;
  // a window without an address of its own knows no relative ones, and a copied nonce is empty
  if (sheet instanceof HTMLLinkElement) (copy as HTMLLinkElement).href = sheet.href;
  if (sheet instanceof HTMLElement && sheet.nonce) copy.setAttribute('nonce', sheet.nonce);
  return copy;
}

const loaded = (sheet: Element) =>
  sheet.tagName === 'LINK' && !(sheet as HTMLLinkElement).sheet
    ? new Promise<unknown>((resolve) => {
        sheet.addEventListener('load', resolve);
        sheet.addEventListener('error', resolve);
      })
    : undefined;

function copyAttributes(from: Element, to: Element): void {
  for (const { name } of [...to.attributes]) if (!from.hasAttribute(name)) to.removeAttribute(name);
  for (const { name, value } of from.attributes) {
    // written as text, the page's security policy refuses styles
    if (name === 'style') (to as HTMLElement).style.cssText = value;
    else if (to.getAttribute(name) !== value) to.setAttribute(name, value);
  }
}

/**
 * Gives another document of this page the same style sheets, theme and language, and keeps them the same: parts of
 * the page that load late bring sheets of their own.
 */
export function mirrorLook(target: Document, source = document): { ready: Promise<unknown>; end(): void } {
  const copies = new Map<Element, Element>();
  const copySheets = () => {
    const sheets = [...source.querySelectorAll(SHEETS)];
    for (const [sheet, copy] of copies)
      if (!sheets.includes(sheet)) {
        copy.remove();
        copies.delete(sheet);
      }
    for (const sheet of sheets) {
      if (copies.has(sheet)) continue;
      const copy = copySheet(sheet, target);
      copies.set(sheet, copy);
      target.head.append(copy);
    }
  };
  const copyRoots = () => {
    copyAttributes(source.documentElement, target.documentElement);
    copyAttributes(source.body, target.body);
    // a dialog over the page isn't over this window
    target.body.removeAttribute('aria-hidden');
    target.documentElement.style.removeProperty('overflow');
  };
  copySheets();
  copyRoots();
  const sheets = new MutationObserver(copySheets);
  sheets.observe(source.head, { childList: true });
  const roots = new MutationObserver(copyRoots);
  for (const root of [source.documentElement, source.body]) roots.observe(root, { attributes: true });
  return {
    ready: Promise.all([...copies.values()].map(loaded)),
    end: () => {
      sheets.disconnect();
      roots.disconnect();
    },
  };
}
