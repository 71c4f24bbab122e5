// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { extraLocales } from '@/locales/extraLocales';
import { defaultLocale } from '@/locales/mainClient';
import { TranslationStore } from '@/session/translations';
import { IntlProvider } from '@/ui/translations/IntlProvider';
import { LanguageChoice } from './LanguageChoice';

it('speaks the language that somebody picks, and still does when they come back', async () => {
  render(
    <IntlProvider defaultLocale={defaultLocale} extraLocales={extraLocales}>
      <LanguageChoice />
    </IntlProvider>,
  );
  // The label is translated along with everything else, so the caller names the field in the
  // language that is showing at that moment.
  const pick = (from: string, value: string) =>
    fireEvent.change(screen.getByLabelText(from), { target: { value } });
  pick('Language', 'de');
  await screen.findByLabelText('Sprache');
  expect(document.documentElement.lang).toBe('de');
  // After the reset the store still has to answer "de", so the choice must have been kept
  // somewhere that the reset doesn't reach.
  TranslationStore.reset();
  expect(TranslationStore.getLocale()).toBe('de');

  pick('Sprache', 'fr');
  await screen.findByLabelText('Langue');
  // The German tables are there already.
  pick('Langue', 'de');
  // Looks without waiting, unlike the two picks before: with the tables at hand, the change has to
  // be drawn by the time the event returns.
  expect(screen.getByLabelText('Sprache')).toBeTruthy();
});
