import { Platform } from '@/core/platform';
import { BrowserShims } from './start/BrowserShims';
import { applyPlatformClasses } from './start/platformClasses';

/** For pages that the service writes itself: what the client's style sheets expect, and the field to begin with. */
BrowserShims.apply();
applyPlatformClasses();
// On a phone the keyboard would cover half of the page before anything was read.
if (Platform.isAutoFocusAllowed()) document.querySelector<HTMLElement>('input.autofocus')?.focus();
