/** A page's number, or a break that stands for those left out. */
export type PageLink = number | 'break';

/** The pages to offer: some at either end, and `range` more around the current one. */
export function pageLinks(pages: number, page: number, range: number, margin: number): PageLink[] {
  const current = page - 1;
  let before = range / 2;
  let after = range - before;
  if (current > pages - range / 2) {
    after = pages - current;
    before = range - after;
  } else if (current < range / 2) {
    before = current;
    after = range - before;
  }
  const links: PageLink[] = [];
  for (let index = 0; index < pages; index++) {
    const isOffered =
      pages <= range ||
      index < margin ||
      index >= pages - margin ||
      (index >= current - before && index <= current + after);
    if (isOffered) links.push(index + 1);
    else if (links.at(-1) !== 'break') links.push('break');
  }
  return links;
}
