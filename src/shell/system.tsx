/*
 * Starts the system pages by themselves: it readies the browser, asks for the request token, waits
 * for a phone shell where there may be one, and then draws `SystemApp`.
 */
import '@/ui/base.css';
import { createRoot } from 'react-dom/client';
import { errorReporter, Logger } from '@/core/errors';
import { applyDefaultFeatureFlags } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { TranslationGate } from '@/ui/translations';
import { BrowserShims } from './start/BrowserShims';
import { applyPlatformClasses } from './start/platformClasses';
import { endPreloader } from './start/preloader';
import { shellReadyOrLate } from './start/shellReady';
import { SystemApp } from './system/SystemApp';

/** The start of the system pages. */
async function start(): Promise<void> {
  BrowserShims.apply();
  applyPlatformClasses();
  errorReporter.install();
  // Without a token these pages can still be read; what they can't load, they say.
  await RequestHelper.loadCsrfToken().catch((error) => Logger.error('system', error));
  // Goes on after five seconds at the latest, even if the shell never reports.
  if (Platform.isPhoneShell() || Platform.isWebView()) await shellReadyOrLate();
  const place = document.getElementById('app');
  if (!place) return;
  applyDefaultFeatureFlags();
  // Has to come before the drawing: the observer hears only of changes made after it began to
  // watch.
  endPreloader(place);
  createRoot(place).render(
    <TranslationGate>
      <SystemApp />
    </TranslationGate>,
  );
}

void start();
