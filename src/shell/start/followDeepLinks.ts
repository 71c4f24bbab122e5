import { MEETING_ENDED, Paths } from '@/core/constants';
import { Logger } from '@/core/errors';
import { NativeShellHelpers, type Page, PhoneShellEvents, page as thisPage } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** The shell knows the link only a moment after it has woken up. */
const AFTER_RESUME_MS = 1000;

const isInMeeting = (pathname: string) => pathname.startsWith(Paths.CALL);

/** Goes where the link leads that brought the app back. */
export async function followDeepLink(
  requests: Pick<
    typeof RequestHelper,
    'history' | 'getHost' | 'setApiUrlWithUrl' | 'goToUrl' | 'navigate'
  > = RequestHelper,
  shell: Pick<typeof NativeShellHelpers, 'onDeepLink'> = NativeShellHelpers,
): Promise<void> {
  const link = await shell.onDeepLink();
  if (!link) return;
  const { pathname, hash } = requests.history.location;
  const host = requests.getHost();
  await requests.setApiUrlWithUrl(link);
  const target = link.pathname + link.search;
  // A meeting is left by a new page, and opened by one when it has ended; the open one simply stays. Elsewhere the page
  // begins anew at another company's service, which doesn't know whom it shows.
  const needsNewPage = isInMeeting(pathname)
    ? pathname !== link.pathname || hash === MEETING_ENDED
    : host !== link.host;
  if (needsNewPage) requests.goToUrl(target);
  else requests.navigate(target);
}

/** Follows the links that wake the phone app up, for the page's life. */
export function followDeepLinks(page: Page = thisPage): void {
  const follow = () =>
    followDeepLink().catch((error) => Logger.warn('The link could not be followed.', error));
  page.document.addEventListener(PhoneShellEvents.RESUME, () => setTimeout(follow, AFTER_RESUME_MS));
}
