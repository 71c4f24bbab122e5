import { Platform } from '@/core/platform';
import { QueryString, RequestHelper } from '@/core/requests';
import { ThemeActions } from '@/session/theme';

/** What an embedding page may ask for in the address. */
const WISHES = {
  events: (value: string) => Platform.setSdkEnabled(value),
  layout: (value: string) => Platform.setLayout(value),
  meetingAction: (value: string) => Platform.setMeetingAction(value),
  scheduleAction: (value: string) => Platform.setScheduleAction(value),
  hiddenElements: (value: string) => ThemeActions.setHiddenElements(value),
  returnUrl: (value: string) => Platform.setExternalReturnUrl(value),
};
const KEYS = Object.keys(WISHES) as (keyof typeof WISHES)[];

function follow(): void {
  const { history } = RequestHelper;
  const wishes = QueryString.parseAndRemove(history.location, KEYS, history);
  // The apps are never embedded.
  if (Platform.isNativeApp()) return;
  for (const key of KEYS) if (wishes[key]) WISHES[key](wishes[key]);
}

/** Takes the embedding page's wishes out of each address and follows them, before any screen is drawn. */
export function followEmbedding(): () => void {
  follow();
  return RequestHelper.listen(follow);
}
