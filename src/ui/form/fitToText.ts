/**
 * Makes a field as large as its words, after each change of them: what `field-sizing: content` does where browsers know
 * it. Only `wide` ones are as wide, too.
 */
export function fitToText(field: HTMLTextAreaElement | null, { wide = false } = {}): void {
  if (!field || 'fieldSizing' in (field.style as object)) return;
  const { style } = field;
  if (wide) {
    // as wide as the longest line, before any is broken
    Object.assign(style, { whiteSpace: 'pre', width: '0' });
    const width = `${field.scrollWidth + 1}px`;
    Object.assign(style, { whiteSpace: '', width });
  }
  style.height = '0';
  style.height = `${field.scrollHeight}px`;
}
