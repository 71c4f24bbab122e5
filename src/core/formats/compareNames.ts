import { dateLanguage } from './dateLanguage';

/** Making a collator is slow, and lists ask for thousands of comparisons. */
let held: { readonly language: string; readonly collator: Intl.Collator } | undefined;

/** The order of names in the language on screen: "Ärzte" stands before "Bau", and "Raum 9" before "Raum 10". */
export function compareNames(a: string, b: string): number {
  const language = dateLanguage();
  if (held?.language !== language)
    held = { language, collator: new Intl.Collator(language, { numeric: true }) };
  return held.collator.compare(a, b);
}
