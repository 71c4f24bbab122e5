/** A value that is there, 0 included; else nothing. */
export const truthyOrZero = <T>(value: T): T | undefined => (value || value === 0 ? value : undefined);

/** The plain words of a text that holds markup: entities decoded, tags dropped. */
export const unescapeHTML = <T>(text: T): T | string =>
  typeof text === 'string' && text
    ? (new DOMParser().parseFromString(text, 'text/html').documentElement.textContent ?? '')
    : text;

/** The unit of a plan's billing period; `BillingPeriod` says it in the language on screen. */
export const billingPeriods: Readonly<Record<string, 'month' | 'year' | undefined>> = {
  Monthly: 'month',
  monthly: 'month',
  Yearly: 'year',
  yearly: 'year',
};
