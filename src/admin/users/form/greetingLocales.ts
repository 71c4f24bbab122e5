import { DIAL_IN_NUMBER_LOCALES } from '@/dial-in-numbers';

const options = DIAL_IN_NUMBER_LOCALES.map((locale) => ({ value: locale, label: locale }));

/** The languages in which callers of the company can be greeted. */
export const useGreetingLocales = (_organizationId: number) => options;
