import { useMemo } from 'react';
import { ISO_COUNTRIES } from '@/dial-in-numbers';
import { getCountries } from '@/ui/select/getCountries';
import { useIntl } from '@/ui/text';

/** Countries with the codes that the lists of numbers show, by their names in the language on screen. */
export function useCodedCountries() {
  const { locale } = useIntl();
  return useMemo(() => {
    const countries = locale.startsWith('en')
      ? ISO_COUNTRIES.map(({ name, 'alpha-2': value }) => ({ value, label: name }))
      : getCountries(locale);
    return countries.map(({ value, label }) => ({ value, label: `${label} - ${value}` }));
  }, [locale]);
}
