import type { MessageFormatElement } from '@formatjs/icu-messageformat-parser';

/** What is left to read of a text that could not be filled: its words, without what was missing. */
export function bareWords(parts: string | readonly MessageFormatElement[] | undefined): string {
  if (typeof parts === 'string') return '';
  return (parts ?? [])
    .map((part) => {
      if ('children' in part) return bareWords(part.children);
      if ('options' in part) return bareWords(part.options.other?.value);
      return 'value' in part && part.type === 0 ? part.value : '';
    })
    .join('');
}
