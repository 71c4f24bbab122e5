const NAME = 'chat-found';

/** Underlines words in what is drawn already, and leaves the page's own elements as they are. */
export function markWords(element: HTMLElement, text: string): () => void {
  const words = text.toLowerCase().split(/\s+/).filter(Boolean);
  if (words.length === 0 || !('highlights' in CSS)) return () => undefined;
  const ranges: Range[] = [];
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    const held = (node.nodeValue ?? '').toLowerCase();
    for (const word of words)
      for (let at = held.indexOf(word); at >= 0; at = held.indexOf(word, at + word.length)) {
        // Some letters become two when they are made small: then the places aren't those of the text.
        if (at + word.length > (node.nodeValue?.length ?? 0)) break;
        const range = new Range();
        range.setStart(node, at);
        range.setEnd(node, at + word.length);
        ranges.push(range);
      }
  }
  CSS.highlights.set(NAME, new Highlight(...ranges));
  return () => void CSS.highlights.delete(NAME);
}
