import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { QueryString, RequestHelper } from '@/core/requests';
import { ThemeActions } from '@/session/theme';

/** What an embedding page may ask for in the address. */
const WISHES = {
  events: (value: string) => Platform.setSdkEnabled(value),
  layout: (value: string) => Platform.setLayout(value),
  meetingAction: (value: string) => Platform.setMeetingAction(value),
  scheduleAction: (value: string) => Platform.setScheduleAction(value),
  hiddenElements: (value: string) => {
    Platform.setSessionValue(SessionKeys.SDK_HIDDEN_ELEMENTS, value);
    ThemeActions.setHiddenElements(value);
  },
  returnUrl: (value: string) => Platform.setExternalReturnUrl(value),
  /** From our own page at another host; who isn't allowed to embed the client isn't talked to either. */
  embeddedBy: (value: string) => Platform.setSessionValue(SessionKeys.SDK_HOST, value),
};
const KEYS = Object.keys(WISHES) as (keyof typeof WISHES)[];

function follow(): void {
  const { history } = RequestHelper;
  // The strip is a form of the meeting's page, which has to be one again when it is loaded anew.
  const isStrip = RequestHelper.getQueryStringValue('layout') === 'strip';
  const keys = isStrip ? KEYS.filter((key) => key !== 'layout') : KEYS;
  // Where nothing can be stored, the address has to say it again after a reload.
  const isKept = !Platform.session.isBlocked();
  const wishes = QueryString.parseAndRemove(history.location, keys, isKept ? history : null);
  // The apps are never embedded.
  if (Platform.isNativeApp()) return;
  // Nor does anybody's link hide the menu, or wait for orders that never come.
  if (!Platform.isSdkEnabled() && !wishes.embeddedBy && Platform.host.isStranger()) return;
  for (const key of KEYS) if (wishes[key]) WISHES[key](wishes[key]);
}

/** What goes along to the company's own host, which doesn't know that it is in another site's page. */
export function embeddingQuery(): string {
  if (!Platform.isSdkEnabled()) return '';
  return `/?${new URLSearchParams({ events: 'true', embeddedBy: Platform.host.origin ?? 'unknown' })}`;
}

/** Takes the embedding page's wishes out of each address and follows them, before any screen is drawn. */
export function followEmbedding(): () => void {
  const hidden = Platform.getSessionValue(SessionKeys.SDK_HIDDEN_ELEMENTS);
  if (hidden) ThemeActions.setHiddenElements(hidden);
  // This address alone: what people press later isn't that site's wish.
  if (Platform.host.hasOpenedPage()) RequestHelper.leadTo(RequestHelper.history.location.pathname);
  follow();
  return RequestHelper.listen(follow);
}
