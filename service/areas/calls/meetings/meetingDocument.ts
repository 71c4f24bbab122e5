import { AdditionalSecurityType } from '../../../../src/core/constants/meetings';
import type { ReceivedConferenceCall } from '../../../../src/meeting/state/conference/ConferenceCallRecord';
import type { Service } from '../../../ground/service';
import { briefNumber, countriesOf } from '../../people/accounts/DialInNumber';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount } from '../../people/accounts/rights';
import { findCompany, publicDocument } from '../../people/organizations/Company';
import { hasPassed, isActiveFor, passesLock } from './admission';
import { isOver, type Meeting } from './Meeting';
import { isModerator } from './Participant';
import { wasThere } from './PastMeeting';
import { type Visit, visitToken } from './visits';

/** Other areas add here what they know of a meeting: its recordings, its streams, its rooms. */
export const moreMeetingFields = new Set<
  (service: Service, meeting: Meeting) => Partial<ReceivedConferenceCall>
>();

/** What everybody who may know of the meeting is told. */
export function meetingDocument(service: Service, meeting: Meeting): ReceivedConferenceCall {
  const { data } = service;
  const organizer = findAccount(data, meeting.organizer_id);
  const settings = organizer?.conference_call_settings;
  return {
    id: meeting.id,
    subject: meeting.subject,
    agenda: meeting.agenda,
    start_time: meeting.start_time,
    end_time: meeting.end_time,
    access_code: meeting.access_code,
    organizer: organizer?.person.name ?? '',
    organizer_id: meeting.organizer_id,
    organizer_picture_url: pictureAddress(service, organizer?.picture),
    is_webinar: meeting.is_webinar,
    is_past: isOver(meeting),
    ...(isOver(meeting) && { is_active: false }),
    is_breakout: false,
    conference_mode: meeting.conference_mode,
    chat: meeting.chat,
    muted: meeting.muted,
    soft_muted: meeting.soft_muted,
    locked: meeting.locked,
    secured: meeting.additional_security_type !== AdditionalSecurityType.NONE,
    additional_security_type: meeting.additional_security_type,
    participant_limit: meeting.participant_limit,
    spotlighted_participant_id: meeting.spotlighted_participant_id,
    request_reference_number: meeting.request_reference_number,
    reference_number: meeting.reference_number,
    entry_exit_chimes: meeting.entry_chime,
    entry_prompt_url: '/sounds/entry_chime.mp3',
    exit_prompt_url: '/sounds/exit_chime.mp3',
    hidden_elements: settings?.hidden_elements ?? [],
    non_moderator_hidden_elements: settings?.non_moderator_hidden_elements ?? [],
    auto_record: meeting.plan?.auto_record ?? settings?.auto_record ?? false,
    auto_record_type: meeting.plan?.auto_record_type ?? settings?.auto_record_type ?? null,
    auto_stream: meeting.plan?.auto_stream ?? settings?.auto_stream ?? false,
    record_gallery_mode_enabled: settings?.record_gallery_mode_enabled ?? false,
    record_speaker_mode_tiles: settings?.record_speaker_mode_tiles ?? false,
    record_stage_view: settings?.record_stage_view ?? false,
    primary_dialin_numbers: meeting.dial_in_ids.flatMap((id) => {
      const number = data.dialInNumbers.find(({ feature_id }) => feature_id === id);
      return number ? briefNumber(number) : [];
    }),
    dialout_country_codes: countriesOf(data),
    ...Object.assign({}, ...[...moreMeetingFields].map((more) => more(service, meeting))),
  };
}

/** What only the organizer is told: who comes in with which passcode, where it is broadcast. */
const organizersFields = ({ participants, plan }: Meeting) => ({
  organized_in_timezone: plan?.time_zone,
  broadcast_stream_url: plan?.broadcast_stream_url,
  unique_passcodes: Object.fromEntries(
    participants.flatMap(({ person_id, passcode }) => (passcode ? [[person_id, passcode]] : [])),
  ),
});

/** Under whose sign and colours people meet. The address at which a visitor's page was opened stays theirs. */
function companyOf(service: Service, meeting: Meeting) {
  const company = findCompany(service, meeting.organization_id);
  const { subdomain, domain, openid_provider, ...look } = publicDocument(service, company, '');
  return look;
}

/** The same for one visitor, with who they are in it. The keys to the rest are only for those who passed. */
export function visitDocument(service: Service, visit: Visit, origin: string): ReceivedConferenceCall {
  const { meeting, participant } = visit;
  const organizer = findAccount(service.data, meeting.organizer_id);
  const isOrganizer = participant.role === 'organizer';
  const has_passed = hasPassed(meeting, participant);
  const identity = {
    id: participant.id,
    participant_id: participant.id,
    // by this people say how it was
    ...((!isOver(meeting) || wasThere(meeting, participant)) && { guid: participant.guid }),
    person_id: participant.person_id,
    name: participant.name,
    moderator: isModerator(participant),
    passes_lock: passesLock(meeting, participant),
    conference_code: meeting.access_code,
  };
  const sip_uri = `${meeting.access_code}@sip.${service.data.site.domain}`;
  return {
    ...meetingDocument(service, meeting),
    company: companyOf(service, meeting),
    short_url: `${origin}/conf/call/${meeting.access_code}`,
    ...(isOrganizer && organizersFields(meeting)),
    is_organizer: isOrganizer,
    is_active: isActiveFor(meeting, participant),
    ...(has_passed ? { sip_uri } : { agenda: null }),
    participant: {
      ...identity,
      ...(has_passed && { token: visitToken(service, visit), sip_uri }),
      // to be handed on; one that isn't asked for now may be again
      ...(has_passed &&
        meeting.additional_security_type === AdditionalSecurityType.SHARED_PASSCODE &&
        meeting.security_code && { security_code: meeting.security_code }),
      // Their own PIN: it opens all their meetings, and is no business of others whom they made moderators.
      ...(isOrganizer && organizer && { pin: organizer.person.pin }),
    },
  };
}
