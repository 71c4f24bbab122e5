/*
 * Assembles the picture of an account that its owner's client works with, from the account itself
 * and from the site, its company, the dial-in numbers and the playlists. `pushAccount` sends the
 * same document over the channel, so an answer and a push look alike. It is built anew on each
 * call and leaves the account untouched. Other areas contribute through `moreAccountFields`, whose
 * results are spread last and so win over fields of the same name.
 */
import { AccountType, TimeDisplay, UserRole } from '../../../../src/core/constants';
import type { AccountRecord } from '../../../../src/session/account/AccountRecord';
import { Extensions } from '../../../ground/Extensions';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { languageOf } from '../../../mails';
import { findCompany } from '../organizations/Company';
import type { Account } from './Account';
import { accountToken } from './accountToken';
import { countriesOf, placeOf } from './DialInNumber';
import { pictureAddress } from './pictures';
import { playlistOf } from './playlists';
import { streamingTargets } from './streamingTargets';

/** Other areas add here what else the client has to know of an account. */
export const moreAccountFields = new Extensions<(account: Account) => Partial<AccountRecord>>();

/** The account as its owner's client gets it: everything but the secrets. */
export function accountDocument(service: Service, account: Account): AccountRecord {
  const { data } = service;
  // The clock is stored apart from `time_format`, as `time_display`; the client gets it both ways,
  // `TWENTY_FOUR_HOURS` also as `time_24hr: true`.
  const { id, person, conference_call_settings, time_format, time_display } = account;
  // Fields are picked by name, so a new one on `Account` stays on the server until it is listed
  // here. `person` and `conference_call_settings` are spread whole: what is added to those goes
  // out at once.
  return {
    id,
    token: accountToken(service, id),
    organization_id: account.organization_id,
    person: { ...person, picture_url: pictureAddress(service, account.picture) },
    language: account.language,
    public_username: account.public_username,
    admin_role: account.role === UserRole.ORGANIZER ? null : account.role,
    ...(account.parent_account_id !== undefined && { child_domain_admin: true }),
    account_type: AccountType.REGISTERED,
    gdpr_consent_date: account.gdpr_consent_date,
    logout_on_inactive: account.logout_on_inactive ?? false,
    conference_code: account.conference_code,
    conference_security_code: account.conference_security_code,
    additional_security_type: account.additional_security_type,
    conference_mode: conference_call_settings.conference_mode ?? 'CONVERSATION_MODE',
    conference_call_settings: {
      ...conference_call_settings,
      recorder_settings: { streaming: streamingTargets(conference_call_settings) },
    },
    primary_dialin_numbers: account.dial_in_ids.flatMap((feature) => {
      // `dial_in_ids` holds values of `feature_id`, and the client gets that one as `id`; the
      // number's own `id` goes out as `phone_number_info_id`. `call_me_number`, in contrast,
      // refers to the number's own `id`.
      const number = data.dialInNumbers.find(({ feature_id }) => feature_id === feature);
      // `flatMap` drops the empty array: an id whose number no longer exists disappears from the
      // list instead of leaving a hole, and the others keep their order.
      if (!number) return [];
      const { international_format, third_party_rate } = number;
      return {
        id: feature,
        phone_number_info_id: number.id,
        international_format,
        formatted_location_and_country: placeOf(number, languageOf(service, account.language)),
        third_party_rate,
      };
    }),
    call_me_number: account.call_me_number,
    dialout_country_codes: countriesOf(data),
    geoip_country_code: account.country,
    sip_uri: `${account.conference_code}@sip.${data.site.domain}`,
    waiting_room_allowed: account.waiting_room_allowed,
    otp_enabled: account.otp_enabled,
    organization_otp_setting: findCompany(service, account.organization_id).otp_setting,
    site_otp_setting: data.site.otp_setting,
    subscription_change_allowed: account.role !== UserRole.ORGANIZER,
    time_format_settings: { ...time_format, time_24hr: time_display === TimeDisplay.TWENTY_FOUR_HOURS },
    time_display,
    calendar_invites: account.calendar_invites,
    sms_invites: account.sms_invites,
    notification_paused_until: account.notification_paused_until,
    conference_on_demand: account.conference_on_demand,
    no_login: false,
    selected_hold_music_playlist_id: playlistOf(data, account)?.id ?? null,
    ...Object.assign({}, ...[...moreAccountFields.of(service)].map((more) => more(account))),
  };
}

/** Whether an administrator or a program uses the account in its owner's place. */
export const guestOf = ({ administrator, token }: Session) =>
  (administrator || token) && { admin_login: true };
