/*
 * Lists the facts of one meeting as terms and values: link, codes, mode, and what is recorded or
 * streamed. Each entry appears when its value is there and the kind of meeting calls for it, with
 * webinars and the episode flag changing the choice. Above the list stands the time in the
 * organizer's zone if it reads differently, and below it how to hear the recording by phone.
 */
import type { ReactNode } from 'react';
import { AdditionalSecurityType, DATE_TIME_ZONE_ABBREVIATED } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { getTimesInZones } from '@/core/formats';
import type { MessageId } from '@/locales';
import { MeetingLinkBox, PasscodeValue } from '@/meeting/access';
import { useAccount } from '@/ui/contexts';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';
import { InfoTip } from '@/ui/tooltip/InfoTip';
import { AirFacts } from '../options/AirFacts';
import type { PreviewedConference } from './PreviewedConference';

function Fact({ name, children }: { name: MessageId; children: ReactNode }) {
  const say = useMessage();
  // The messages may end in a colon, which a term in this list does without: "Code:" becomes
  // "Code". A colon elsewhere in the text stays.
  return (
    <>
      <dt>{say(name).replace(/:$/, '')}</dt>
      <dd>{children}</dd>
    </>
  );
}

/** The time where the meeting was planned, when the reader's clock is another. */
function OtherZone({ conference }: { conference: PreviewedConference }) {
  const { time_format_settings: settings } = useAccount();
  const { start_time, organized_in_timezone: zone } = conference;
  const { localTime, zoneTime } = getTimesInZones(start_time, DATE_TIME_ZONE_ABBREVIATED, zone, settings);
  // The two formatted texts are compared, not the names of the zones, so two zones whose times
  // read the same show no second line.
  return localTime === zoneTime ? null : (
    <p className="small quiet other-zone">
      <Text id="call_preview.in_its_zone" values={{ time: zoneTime }} />
    </p>
  );
}

/** How a meeting runs, and how people get in. */
export function ConferenceFacts({ conference }: { conference: PreviewedConference }) {
  const {
    conference_mode: mode = 'CONVERSATION_MODE',
    access_code,
    additional_security_type: security,
    participant,
    is_webinar,
    auto_record,
    auto_record_type,
    auto_stream,
    becomes_episode,
    chat,
    broadcast_stream_url: stream,
    primary_dialin_numbers: numbers,
    recording_playback_access_code: playback,
    short_url,
    show_id,
  } = conference;
  // Where episodes are planned, people come by the show's page and need neither link nor code.
  const hasEpisodes = useStore(Features, () => Features.enabled('FEATURE_FLAG_EPISODE_SCHEDULER'));
  // The passcode comes with the participant, not with the meeting itself. It is shown when the
  // meeting's security type is the shared passcode as well; a code under another type stays
  // hidden.
  const passcode = participant?.security_code;
  // With the episode flag on, the link is dropped for every meeting, but the access code gives way
  // only to a show_id on a meeting that is no webinar. Lacking a show_id, the code is still
  // listed. The playback line at the end needs both its own code and a first dial-in number,
  // because its sentence names the two together.
  return (
    <>
      <OtherZone conference={conference} />
      <dl className="facts small">
        {!is_webinar && short_url && !hasEpisodes && (
          <Fact name="dashboard.meeting_details.copy_url">
            <MeetingLinkBox url={short_url} />
          </Fact>
        )}
        {hasEpisodes && show_id && !is_webinar ? (
          <Fact name="call_preview.show_id">{show_id}</Fact>
        ) : (
          access_code && (
            <Fact name="call_preview.access_code">
              <span className="fs-exclude">{access_code}</span>
            </Fact>
          )
        )}
        {security === AdditionalSecurityType.SHARED_PASSCODE && passcode && (
          <Fact name="call_preview.security_code">
            <PasscodeValue value={passcode} />
          </Fact>
        )}
        {!is_webinar && (
          <Fact name="settings.moderator_controls.conference_mode.title">
            <Text id={`settings.moderator_controls.${mode.toLowerCase() as Lowercase<typeof mode>}`} />
          </Fact>
        )}
        <AirFacts
          isWebinar={is_webinar ?? false}
          autoRecord={auto_record ?? false}
          autoRecordType={auto_record_type ?? 'audio'}
          autoStream={auto_stream ?? false}
          becomesEpisode={becomes_episode ?? false}
          chat={chat}
        />
        {is_webinar && stream && (
          <Fact name="call_preview.broadcast_stream">
            <ExternalLink href={stream} target="_blank" title={stream}>
              <Text id="broadcast_stream.test" />
            </ExternalLink>
          </Fact>
        )}
      </dl>
      {playback && numbers?.[0] && (
        <p className="small">
          <Text
            id="call_preview.playback"
            values={{ phone_number: numbers[0].international_format, access_code: playback }}
          />
          <InfoTip text={`call_preview.playback.auto_record.${auto_record ? 'true' : 'false'}`} />
        </p>
      )}
    </>
  );
}
