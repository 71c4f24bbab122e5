/** The examples name the address under which this page was opened, so that they work as they are. */
for (const place of document.querySelectorAll('[data-domain]')) place.textContent = location.host;
if (location.protocol === 'http:')
  for (const code of document.querySelectorAll('code'))
    if (code.firstChild?.nodeValue?.includes('https://'))
      code.firstChild.nodeValue = code.firstChild.nodeValue.replace('https://', 'http://');

const SHOWN_MS = 2000;
for (const code of document.querySelectorAll('pre > code')) {
  // Long lines are scrolled with the keys too.
  code.parentElement!.tabIndex = 0;
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = 'Copy';
  button.addEventListener('click', async () => {
    try {
      await navigator.clipboard.writeText(code.textContent ?? '');
      button.textContent = 'Copied';
    } catch {
      // Without the clipboard's permission the text is marked, ready for the keys.
      getSelection()?.selectAllChildren(code);
      button.textContent = 'Press Ctrl+C';
    }
    setTimeout(() => {
      button.textContent = 'Copy';
    }, SHOWN_MS);
  });
  code.closest('section')?.querySelector('h2')?.after(button);
}
