import { HttpStatus, RELEASE_TAG } from '@/core/constants';
import { Platform, type PlatformFacts } from '@/core/platform/Platform';
import { type Page, page as thisPage } from '@/core/platform/page';
import { PhoneShellEvents } from '@/core/platform/phoneShell';
import { isDropped } from './dropRules';
import { messageOf } from './messageOf';
import { withoutSecrets } from './withoutSecrets';

/** What is posted about one failure. */
export interface ErrorReport {
  action: string;
  message: string;
  /** Reports of one name are sent once in a page's life. */
  name: string;
  backtrace?: string[];
  path: string;
  tags: Record<string, unknown>;
  environment: Record<string, unknown>;
}

/** Messages that differ each time but mean one thing. */
const GROUPS: readonly (readonly [string, RegExp])[] = [
  ['TPC error', /^TPC/],
  ['Focus error, retry', /^Focus error, retry after/],
  ['LocalTrack[audio] already in TPC', /^LocalTrack\[[^\]]*,audio\] is already in TPC/],
  ['LocalTrack[video] already in TPC', /^LocalTrack\[[^\]]*,video\] is already in TPC/],
  ['Invalid participant', /^Invalid participant/],
  ['Missing whiteboard dimensions', /^Missing whiteboard dimensions/],
];

const SENT_EVERY_TIME = /^!!/;
/** How long a page goes on at most that somebody leaves. After a download it stays. */
const LEAVING_MS = 5_000;

/** Tells the service about the client's failures, once each, and never throws. */
export class ErrorReporter {
  prefix = '';
  readonly tags: Record<string, unknown> = { revision: RELEASE_TAG, git_tag: RELEASE_TAG };
  readonly environment: Record<string, unknown>;
  readonly #sent = new Set<string>();
  #leftAt = Number.NEGATIVE_INFINITY;
  readonly #page: Page;
  readonly #platform: PlatformFacts;

  constructor(page: Page = thisPage, platform: PlatformFacts = Platform) {
    this.#page = page;
    this.#platform = platform;
    const { location, navigator, screen } = page;
    this.environment = {
      domain: location?.hostname,
      agent: navigator?.userAgent,
      platform: navigator?.platform,
      vendor: navigator?.vendor,
      screen_width: screen?.width,
      screen_height: screen?.height,
    };
  }

  /** `action` names where it happened ("api/Participant#index"). An original message with a leading "!!" is sent every time. */
  sendError(
    action: string,
    error: unknown,
    originalMessage?: unknown,
    scriptUrl?: string,
    line?: number,
    column?: number,
  ): void {
    try {
      if (scriptUrl === 'about:blank' || scriptUrl?.startsWith('chrome-extension://')) return;
      if (isDropped(error, this.#platform) || this.#isSignedOut(error)) return;
      // Firefox ends all that still loads, and calls each part of it an error
      if (Date.now() - this.#leftAt < LEAVING_MS) return;
      const original = typeof originalMessage === 'string' ? originalMessage : undefined;
      Object.assign(this.tags, {
        original_message: original && withoutSecrets(original.replace(SENT_EVERY_TIME, '')),
        script_url: scriptUrl && withoutSecrets(scriptUrl),
        line_number: line,
        column_number: column,
        fullstory_url: this.#page.visitRecorder?.getSessionUrl(),
      });
      const apiUrl = this.#page.apiUrl;
      if (this.#platform.isPhoneShell() && apiUrl)
        this.environment.domain = URL.canParse(apiUrl) ? new URL(apiUrl).hostname : apiUrl;
      const report = this.#describe(action, error);
      if (this.#sent.has(report.name)) return;
      if (!original || !SENT_EVERY_TIME.test(original)) this.#sent.add(report.name);
      this.#post(report);
    } catch {}
  }

  /** The account on this page was signed out, in another window perhaps, while the page asked for something. */
  #isSignedOut(error: unknown): boolean {
    const { name, status } = Object(error);
    return (
      this.environment.account_id !== undefined &&
      name === 'RequestError' &&
      status === HttpStatus.UNAUTHORIZED
    );
  }

  /** Hears what nobody else caught. */
  install(): void {
    this.#page.onerror = (message, source, line, column, error) => {
      if (error) this.sendError('window.onerror', error, message, source, line, column);
      else if (message !== 'Script error.')
        this.sendError('window.onerror', new Error(`Null error: ${message}`), '', source, line, column);
    };
    this.#page.addEventListener('unhandledrejection', ({ reason }: PromiseRejectionEvent) => {
      if (reason)
        this.sendError('unhandledrejection', typeof reason === 'string' ? new Error(reason) : reason);
    });
    this.#page.addEventListener('beforeunload', () => {
      this.#leftAt = Date.now();
    });
  }

  set_new_in_call_page(): void {
    this.prefix = 'V2: ';
    this.set_phone_shell();
  }
  set_admin(): void {
    this.prefix = 'ADMIN: ';
  }
  set_pormiel_admin(): void {
    this.prefix = 'PORMIEL ADMIN: ';
  }
  set_pormiel(): void {
    this.prefix = 'PORMIEL: ';
    this.set_phone_shell();
  }
  set_livestream(): void {
    this.prefix = 'LIVESTREAM: ';
  }
  /** Adds the phone's and the app's facts as soon as the shell is there. */
  set_phone_shell(): void {
    const { phoneShell, document } = this.#page;
    if (phoneShell?.isReady) void this.#readShell();
    else document?.addEventListener(PhoneShellEvents.READY, () => void this.#readShell(), { once: true });
  }

  set_account_id(id: number | string | undefined): void {
    this.environment.account_id = id;
  }
  set_conference_call_id(id: number | string | undefined): void {
    this.environment.conference_call_id = id;
  }
  set_participant_id(id: number | string | undefined): void {
    this.environment.participant_id = id;
  }
  /** Keeps the name alone: a push carries tokens, passcodes and phone numbers. */
  set_websocket_event(message: { readonly event?: string }): void {
    this.environment.last_websocket_event = message.event;
  }

  #describe(action: string, error: unknown): ErrorReport {
    const {
      name = 'Error',
      status,
      stack,
    } = (typeof error === 'object' && error ? error : {}) as {
      name?: string;
      status?: number;
      stack?: string;
    };
    const message = withoutSecrets(messageOf(error));
    const group = GROUPS.find(([, pattern]) => pattern.test(message))?.[0];
    const text = name === 'RequestError' ? `${action} ${status}` : (group ?? message);
    return {
      action,
      message,
      name: `${this.prefix}${name}: ${text}`,
      ...(stack && { backtrace: withoutSecrets(stack).split('\n') }),
      path: this.#path(),
      tags: this.tags,
      environment: this.environment,
    };
  }

  /** The route alone: its query may hold a sign-in or join token. */
  #path(): string {
    const { hash = '', pathname = '' } = this.#page.location ?? {};
    return this.#platform.isPhoneShell() ? (hash.slice(1).split(/[?#]/)[0] ?? '') : pathname;
  }

  #post(report: ErrorReport): void {
    this.#page
      .fetch(`${this.#page.apiUrl ?? ''}/frontend_error_catcher`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json; charset=UTF-8' },
        body: JSON.stringify(report),
      })
      .catch(() => undefined);
  }

  async #readShell(): Promise<void> {
    const { device, appVersion } = this.#page.phoneShell?.plugins ?? {};
    this.tags.platform = 'phone shell';
    if (device)
      Object.assign(this.environment, { platform: device.platform, platform_version: device.version });
    this.tags.app_version = await appVersion?.versionNumber().catch(() => undefined);
    this.tags.app_id = await appVersion?.packageName().catch(() => undefined);
  }
}

export const errorReporter = new ErrorReporter();
export const sendError: ErrorReporter['sendError'] = (...report) => errorReporter.sendError(...report);
