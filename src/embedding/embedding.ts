/** Puts what is known into the examples, so that they work as they are. */
function fill(what: 'domain' | 'brand' | 'code' | 'host', text: unknown): void {
  if (text) for (const place of document.querySelectorAll(`[data-${what}]`)) place.textContent = String(text);
}
fill('domain', location.host);
if (location.protocol === 'http:')
  for (const code of document.querySelectorAll('code'))
    if (code.firstChild?.nodeValue?.includes('https://'))
      code.firstChild.nodeValue = code.firstChild.nodeValue.replace('https://', 'http://');
void fetch('/embedding/example').then(async (answer) => {
  if (!answer.ok) return;
  const known = await answer.json();
  for (const what of ['domain', 'brand', 'code', 'host'] as const) fill(what, known[what]);
  document.title = `Put ${known.brand} into your page`;
});

const SHOWN_MS = 2000;
for (const code of document.querySelectorAll('pre > code')) {
  // Long lines are scrolled with the keys too.
  code.parentElement!.tabIndex = 0;
  const button = document.querySelector('template')!.content.cloneNode(true) as DocumentFragment;
  const word = button.querySelector('span')!;
  button.querySelector('button')!.addEventListener('click', async () => {
    try {
      await navigator.clipboard.writeText(code.textContent ?? '');
      word.textContent = 'Copied';
    } catch {
      // Without the clipboard's permission the text is marked, ready for the keys.
      getSelection()?.selectAllChildren(code);
      word.textContent = 'Press Ctrl+C';
    }
    setTimeout(() => {
      word.textContent = 'Copy';
    }, SHOWN_MS);
  });
  code.closest('section')?.querySelector('h2')?.after(button);
}
