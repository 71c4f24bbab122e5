import type { Service } from '../../ground/service';
import { findAccount } from '../accounts/rights';
import { streamingTargets } from '../accounts/streamingTargets';
import type { Meeting } from '../meetings/Meeting';
import { linkTo } from '../site/addresses';

/** Where people watch it on our own pages. The audience of a webinar has an address of its own. */
export const viewerUrl = (service: Service, { is_webinar, access_code }: Meeting) =>
  linkTo(service, `/${is_webinar ? 'webinar' : 'livestream'}/${access_code}`);

/** Where the meeting can be streamed to: our own pages. A webinar has no other way to its audience. */
export function sharedStreams(service: Service, meeting: Meeting) {
  const settings = findAccount(service.data, meeting.organizer_id)?.conference_call_settings ?? {};
  const isOn = streamingTargets(settings).some(({ target, enabled }) => target === 'ORVIK' && enabled);
  return isOn || meeting.is_webinar
    ? [{ target: 'ORVIK' as const, share_url: viewerUrl(service, meeting) }]
    : [];
}
