import { useEffect, useMemo } from 'react';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { useIntl } from '@/ui/text';
import { PromptLocaleActions, PromptLocaleStore } from '../../greetings/PromptLocaleStore';

/** The languages in which callers of the company can be greeted. */
export function useGreetingLocales(organizationId: number) {
  useEffect(() => {
    if (!PromptLocaleStore.isLoaded(organizationId)) void PromptLocaleActions.getAll(organizationId);
  }, [organizationId]);
  const locales = useStore(PromptLocaleStore, () => PromptLocaleStore.allForOrganization(organizationId));
  const { locale: reader } = useIntl();
  return useMemo(() => {
    const names = new Intl.DisplayNames(reader, { type: 'language' });
    return locales.map((locale) => ({ value: locale, label: names.of(locale) ?? locale }));
  }, [locales, reader]);
}

/** The one that new hosts get unless somebody chooses: that of whoever adds them, if the company has it. */
export const usualLocale = (locales: readonly { readonly value: string }[]) =>
  (locales.find(({ value }) => value.split('-')[0] === Account.get('language')) ?? locales[0])?.value ?? '';
