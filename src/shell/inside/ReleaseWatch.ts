import { CableChannel } from '@/core/channels';
import { MEETING_PATHS, RELEASE_TAG } from '@/core/constants';
import { Logger } from '@/core/errors';
import { type Page, Platform, page as thisPage } from '@/core/platform';
import { isPageKept, RequestHelper } from '@/core/requests';

/** The service tells here which release is out. */
export const ReloadChannel = new CableChannel('ReloadChannel');

const RELOADED_FOR = 'RELOADED_FOR_RELEASE';

/** "v2.6.330-rc1" becomes "v0002.0006.0330": as texts these stand in the order of the releases. */
const normal = (tag: string) => tag.replace(/-.*/s, '').replace(/\d+/g, (digits) => digits.padStart(4, '0'));
export const isNewerRelease = (tag: string, than = RELEASE_TAG): boolean => normal(tag) > normal(than);

/** Whoever has done one of these on a page may have begun something there. */
const TOUCHES = ['pointerdown', 'keydown', 'input', 'drop'] as const;

/**
 * Loads the page anew when a newer release is out: once for each, since old files may still be served. It takes nothing
 * that people have begun: a page that somebody has touched stays until they go to another one, and a meeting's page in
 * any case. After the meeting it would lead whoever has left back to its door.
 */
export class ReleaseWatch {
  readonly #page: Page;
  readonly #platform: typeof Platform;
  readonly #requests: Pick<typeof RequestHelper, 'history'>;
  #release: string | undefined;
  #isTouched = false;

  constructor(
    page = thisPage,
    platform = Platform,
    requests: Pick<typeof RequestHelper, 'history'> = RequestHelper,
  ) {
    this.#page = page;
    this.#platform = platform;
    this.#requests = requests;
  }

  start(channel: Pick<typeof ReloadChannel, 'on' | 'subscribe'> = ReloadChannel): void {
    const touch = () => {
      this.#isTouched = true;
    };
    for (const name of TOUCHES) this.#page.addEventListener(name, touch, { capture: true, passive: true });
    const { history } = this.#requests;
    let { pathname } = history.location;
    history.listen(({ location }) => {
      // a step within a form, or a filter
      if (location.pathname === pathname) return;
      pathname = location.pathname;
      this.#isTouched = false;
      this.#reload();
    });
    channel.on('CHANNEL_DATA_RECEIVED', (message) => {
      Logger.debug('ReloadChannel:', message);
      if (typeof message.git_tag === 'string') this.#receive(message.git_tag);
    });
    channel.subscribe();
  }

  #receive(tag: string): void {
    if (!isNewerRelease(tag) || this.#platform.getSessionValue(RELOADED_FOR) === tag) return;
    this.#release = tag;
    this.#reload();
  }

  #reload(): void {
    const { pathname } = this.#requests.history.location;
    if (!this.#release || this.#isTouched || isPageKept()) return;
    if (MEETING_PATHS.some((path) => pathname.startsWith(`${path}/`))) return;
    this.#platform.setSessionValue(RELOADED_FOR, this.#release);
    this.#release = undefined;
    this.#page.location.reload();
  }
}

let isWatching = false;

/** Once for the page's life. The phone app gets its releases from a store. */
export function watchReleases(): void {
  if (isWatching || Platform.isPhoneShell()) return;
  isWatching = true;
  new ReleaseWatch().start();
}
