import { useEffect, useMemo } from 'react';
import { useStore } from '@/core/dispatcher';
import { PromptLocaleActions, PromptLocaleStore } from '../../greetings/PromptLocaleStore';

/** The languages in which callers of the company can be greeted. */
export function useGreetingLocales(organizationId: number) {
  useEffect(() => {
    if (!PromptLocaleStore.isLoaded(organizationId)) void PromptLocaleActions.getAll(organizationId);
  }, [organizationId]);
  const locales = useStore(PromptLocaleStore, () => PromptLocaleStore.allForOrganization(organizationId));
  return useMemo(() => locales.map((locale) => ({ value: locale, label: locale })), [locales]);
}
