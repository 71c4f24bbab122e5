import '@/ui/base.css';
import { createRoot } from 'react-dom/client';
import { errorReporter } from '@/core/errors';
import { applyDefaultFeatureFlags } from '@/core/features';
import { TimezoneProvider } from '@/session/session';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { SafariStorageAccessGate } from '@/ui/storage-access';
import { TranslationGate } from '@/ui/translations';
import { Root } from '../root/Root';

/** From the start page to the first screen. `applyEdition` sets what this build of the client does otherwise. */
export async function startUp(applyEdition?: () => void): Promise<void> {
  errorReporter.install();
  errorReporter.set_new_in_call_page();
  const place = document.getElementById('app');
  if (!place) return;
  document.getElementById('preloader')?.remove();
  applyDefaultFeatureFlags();
  applyEdition?.();
  createRoot(place).render(
    <TimezoneProvider loading={<LoadingScreen />}>
      <TranslationGate>
        <SafariStorageAccessGate>
          <Root />
        </SafariStorageAccessGate>
      </TranslationGate>
    </TimezoneProvider>,
  );
}
