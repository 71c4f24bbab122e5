import { Features } from '@/core/features';
import { Platform, page } from '@/core/platform';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { appOffer } from '../app-offer/appOffer';
import type { ReceivedConferenceCall } from '../state/conference/ConferenceCallRecord';
import { showCompanyOf } from '../state/conference/showCompanyOf';
import { isDefaultName } from '../state/participants/isDefaultName';

/**
 * The meeting of the address, where the start page has asked for it already. The room reads the same answer later: this
 * one is a copy.
 */
const early = page.earlyAnswer?.response.then(
  async (response): Promise<ReceivedConferenceCall | undefined> =>
    response.ok ? response.clone().json() : undefined,
);
const answer = early?.catch(() => undefined);

/** Whether the first thing that the room would ask is the viewer's name. */
function asksForName({ participant, ...meeting }: ReceivedConferenceCall): boolean {
  return (
    Account.isGuest() &&
    Boolean(participant?.token && isDefaultName(participant.name ?? '')) &&
    Boolean(meeting.is_active && !meeting.is_past && !meeting.is_breakout) &&
    Platform.isSupportedBrowser() &&
    !Features.enabled('FEATURE_FLAG_RECORDER_MODE') &&
    !Organization.isWatchParty() &&
    !appOffer(Boolean(Features.enabled('FEATURE_FLAG_APP_INSTALL_MODAL_TESTER')))
  );
}

export async function meetingOfGuest(): Promise<ReceivedConferenceCall | undefined> {
  const meeting = await answer;
  if (!meeting || !asksForName(meeting)) return undefined;
  showCompanyOf(meeting);
  return meeting;
}
