import '@/ui/base.css';
import { createRoot, type Root as ReactRoot } from 'react-dom/client';
import { errorReporter, Logger } from '@/core/errors';
import { applyDefaultFeatureFlags } from '@/core/features';
import { NativeShellHelpers, Platform, page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { TimezoneProvider } from '@/session/timezone';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { SafariStorageAccessGate } from '@/ui/storage-access';
import { TranslationGate } from '@/ui/translations';
import { Beginning } from '../root/Beginning';
import { Root } from '../root/Root';
import { fetchFirstScreen } from '../routes/fetchFirstScreen';
import { BrowserShims } from './BrowserShims';
import { followDeepLinks } from './followDeepLinks';
import { followEmbedding } from './followEmbedding';
import { applyPlatformClasses } from './platformClasses';
import { endPreloader } from './preloader';
import { preparePhone } from './preparePhone';
import { probePlugins } from './probePlugins';
import { registerServiceWorker } from './registerServiceWorker';
import { onShellReady } from './shellReady';

const SHELL_WAIT_MS = 5000;

/** From the start page to the first screen. `applyEdition` sets what this build of the client does otherwise. */
export async function startUp(applyEdition?: () => void): Promise<void> {
  BrowserShims.apply();
  applyPlatformClasses();
  errorReporter.install();
  errorReporter.set_new_in_call_page();
  await page.phoneShellLoading;
  const place = document.getElementById('app');
  if (!place) return;
  const root = createRoot(place);
  endPreloader(place);
  applyDefaultFeatureFlags();
  applyEdition?.();
  if (Platform.isPhoneShell() && page.apiUrl) startInPhoneShell(root);
  else start(root);
}

/** The shell's plugins can't be used before it is ready. When that takes too long, people are told. */
function startInPhoneShell(root: ReactRoot): void {
  followDeepLinks();
  const timer = setTimeout(() => draw(root, true), SHELL_WAIT_MS);
  onShellReady(async () => {
    clearTimeout(timer);
    probePlugins();
    // A stored service that is gone is no reason to show nothing.
    await RequestHelper.restoreApiUrl().catch((error) => Logger.error('startUp', error));
    start(root);
    NativeShellHelpers.allowNavigationGestures(true);
  });
}

function start(root: ReactRoot): void {
  if (Platform.isPhoneShell()) preparePhone();
  fetchFirstScreen();
  followEmbedding();
  // In a frame, Safari may still keep the cookies back: then the data is asked for behind the gate.
  if (!Platform.isIframe() || !Platform.isSafari()) Beginning.start();
  draw(root, false);
  if (!Platform.isPhoneShell()) registerServiceWorker();
}

function draw(root: ReactRoot, error: boolean): void {
  root.render(
    <TimezoneProvider loading={<LoadingScreen />}>
      <TranslationGate>
        <SafariStorageAccessGate>
          <Root error={error} />
        </SafariStorageAccessGate>
      </TranslationGate>
    </TimezoneProvider>,
  );
}
