import { CableChannel } from '@/core/channels';
import { MEETING_PATHS, RELEASE_TAG } from '@/core/constants';
import { Logger } from '@/core/errors';
import { type Page, Platform, page as thisPage } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** The service tells here which release is out. */
export const ReloadChannel = new CableChannel('ReloadChannel');

const RELOADED_FOR = 'RELOADED_FOR_RELEASE';

/** "v2.6.330-rc1" becomes "v0002.0006.0330": as texts these stand in the order of the releases. */
const normal = (tag: string) => tag.replace(/-.*/s, '').replace(/\d+/g, (digits) => digits.padStart(4, '0'));
export const isNewerRelease = (tag: string, than = RELEASE_TAG): boolean => normal(tag) > normal(than);

/**
 * Loads the page anew when a newer release is out: once for each, since old files may still be served, and never on a
 * meeting's page. After the meeting it would lead whoever has left back to its door.
 */
export class ReleaseWatch {
  readonly #page: Page;
  readonly #platform: typeof Platform;
  readonly #requests: Pick<typeof RequestHelper, 'history'>;
  #stopWaiting: (() => void) | undefined;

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
    channel.on('CHANNEL_DATA_RECEIVED', (message) => {
      Logger.debug('ReloadChannel:', message);
      if (typeof message.git_tag === 'string') this.receive(message.git_tag);
    });
    channel.subscribe();
  }

  receive(tag: string): void {
    if (!isNewerRelease(tag) || this.#platform.getSessionValue(RELOADED_FOR) === tag) return;
    this.#stopWaiting?.();
    const { history } = this.#requests;
    const reload = () => {
      if (MEETING_PATHS.some((path) => history.location.pathname.startsWith(`${path}/`))) return;
      this.#stopWaiting?.();
      this.#platform.setSessionValue(RELOADED_FOR, tag);
      this.#page.location.reload();
    };
    this.#stopWaiting = history.listen(reload);
    reload();
  }
}

let isWatching = false;

/** Once for the page's life. The phone app gets its releases from a store. */
export function watchReleases(): void {
  if (isWatching || Platform.isPhoneShell()) return;
  isWatching = true;
  new ReleaseWatch().start();
}
