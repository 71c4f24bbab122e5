import '@/ui/base.css';
import { lazy, Suspense } from 'react';
import { createRoot } from 'react-dom/client';
import { IntlProvider } from 'react-intl';
import { MemoryRouter } from 'react-router';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';

/** The start of the system pages. */

const StyleGuide = lazy(async () => {
  const tables = import.meta.glob<Record<string, string>>('../locales/en/**/*.json', { import: 'default' });
  const [{ StyleGuide: Guide }, ...words] = await Promise.all([
    import('@/ui/style-guide/StyleGuide'),
    ...Object.values(tables).map((load) => load()),
  ]);
  const messages = Object.assign({}, ...words);
  return {
    default: () => (
      <IntlProvider locale="en" messages={messages}>
        <MemoryRouter>
          <Guide />
        </MemoryRouter>
      </IntlProvider>
    ),
  };
});

document.getElementById('preloader')?.remove();
createRoot(document.getElementById('app') as HTMLElement).render(
  <Suspense fallback={<LoadingScreen />}>
    <StyleGuide />
  </Suspense>,
);
