import { findProgram } from '../../../../scripts/findProgram.mjs';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import type { StreamingTarget } from '../../../../src/core/constants/recordings';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import { findAccount } from '../../people/accounts/rights';
import { streamingTargets } from '../../people/accounts/streamingTargets';
import { meetingHas } from '../../people/features';
import { linkTo } from '../../people/site/addresses';

/**
 * The program that speaks to other networks. Without it nothing leaves this service: only its own pages show streams.
 */
export const program = findProgram(['ffmpeg'], process.env.FFMPEG);

/** Where people watch it on our own pages. The audience of a webinar has an address of its own. */
const viewerUrl = (service: Service, { is_webinar, access_code }: Meeting) =>
  linkTo(service, `/${is_webinar ? 'webinar' : 'livestream'}/${access_code}`);

export interface Target {
  readonly name: StreamingTarget;
  readonly share_url: string | null;
  /** Where another network takes it; our own pages need none. */
  readonly address?: string;
}

/** The program writes wherever its address says: into a file, too. */
const isNetwork = (address: string) => /^rtmps?:\/\/[^\s/]+\/\S*$/i.test(address);

/** Where this meeting can be streamed to. A webinar has no other way to its audience than our own pages. */
export function targetsOf(service: Service, meeting: Meeting): Target[] {
  const settings = findAccount(service.data, meeting.organizer_id)?.conference_call_settings ?? {};
  return streamingTargets(settings).flatMap(({ target, enabled, ...texts }): Target[] => {
    const { key = '', url = '', share_url = '' } = texts as Record<string, string>;
    if (target === 'ORVIK')
      return enabled || meeting.is_webinar ? [{ name: 'ORVIK', share_url: viewerUrl(service, meeting) }] : [];
    const server = target === 'YOUTUBE' ? 'rtmps://a.rtmps.youtube.com/live2' : url.replace(/\/$/, '');
    const address = `${server}/${key}`;
    if (!enabled || !program || !isNetwork(address)) return [];
    // what was set up once stays in the settings, whatever the plan is by now
    if (!meetingHas(service, meeting, FeatureType.YOUTUBE_STREAMING)) return [];
    return [{ name: target as StreamingTarget, share_url: share_url || null, address }];
  });
}
