/** A value that is there, 0 included; else nothing. */
export const truthyOrZero = <T>(value: T): T | undefined => (value || value === 0 ? value : undefined);

/** The plain words of a text that holds markup: entities decoded, tags dropped. */
export const unescapeHTML = <T>(text: T): T | string =>
  typeof text === 'string' && text
    ? (new DOMParser().parseFromString(text, 'text/html').documentElement.textContent ?? '')
    : text;

/** The word that prices use for a plan's billing period. */
export const billingPeriods: Readonly<Record<string, string | undefined>> = {
  Monthly: 'month',
  monthly: 'month',
  Yearly: 'year',
  yearly: 'year',
};
