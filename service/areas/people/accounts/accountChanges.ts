/*
 * Decides which changes to an account its owner may make, and carries them out. `AccountChanges`
 * parses the request: unknown keys fall away and malformed values are refused. `changeAccount`
 * then tests what depends on other data, such as codes, addresses, playlists and the company's
 * policy, and throws before its first assignment. It writes into the held account itself; saving,
 * informing clients and comparing `current_password` are left to the caller, whom `namesThePerson`
 * tells when the password is needed.
 */
import { omit } from 'es-toolkit';
import { z } from 'zod';
import {
  AdditionalSecurityType,
  ChatMode,
  ConferenceMode,
  FeatureType,
  isOwnTimeFormat,
  OtpSetting,
  RecordType,
  TimeDisplay,
  usualTimeFormat,
} from '../../../../src/core/constants';
import { validateEmail, validatePasscode, validateWebsiteURL } from '../../../../src/core/validation';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { mayHave, notInPlan } from '../features';
import { findCompany } from '../organizations/Company';
import type { Account } from './Account';
import { hasLedElsewhere, isFreeAccessCode } from './accessCodes';
import { EmailAddress, Moment, PersonName } from './fields';
import { findByEmail } from './findByEmail';
import { playlistsFor } from './playlists';
import { checkStreamingTargets } from './streamingTargets';

/**
 * Trims before it measures: blanks at the ends don't count towards `most` and aren't kept.
 */
const text = (most: number) => z.string().trim().max(most);
/**
 * `check` returns something truthy when the value is wrong, hence the negation. The cap of 2000
 * holds whatever `check` thinks of long texts.
 */
const rule = (check: (value: string) => unknown, message: string) =>
  z
    .string()
    .trim()
    .max(2000)
    .refine((value) => !check(value), message);
/**
 * White space goes before the digits are counted, and the result stays a string so that leading
 * zeros survive: "0012 345" becomes "0012345".
 */
const code = (least: number, message: string) =>
  z.object({
    number: z
      .string()
      .transform((value) => value.replace(/\s/g, ''))
      .refine((value) => new RegExp(`^\\d{${least},19}$`).test(value), message),
  });

/** A place to which meetings are streamed, with the texts that it needs. */
const StreamingTarget = z
  .object({ target: text(30), enabled: z.boolean() })
  .catchall(text(500))
  .refine((target) => JSON.stringify(target).length <= 5000);

/**
 * `AccountChanges` makes these optional on the first level only. Whoever sends `time_format` has
 * to send its three parts, and `recorder_settings` needs its `streaming` list.
 */
const Settings = z.object({
  left_sidebar_enabled: z.boolean(),
  entry_chime: z.boolean(),
  name_announce: z.boolean(),
  name_announce_on_exit: z.boolean(),
  name_announce_to_mods_only: z.boolean(),
  waiting_room_music: z.boolean(),
  one_time_access_code: z.boolean(),
  auto_record: z.boolean(),
  auto_record_type: z.enum(RecordType),
  auto_stream: z.boolean(),
  auto_transcribe: z.boolean(),
  record_gallery_mode_enabled: z.boolean(),
  record_speaker_mode_tiles: z.boolean(),
  record_stage_view: z.boolean(),
  host_initiated_recording: z.boolean(),
  recorder_settings: z.object({
    streaming: z.array(StreamingTarget).max(10),
  }),
  chat: z.enum(ChatMode),
  dashboard: z.enum(['audio', 'video']),
  disabled_email_types: z.partialRecord(
    z.enum(['conference_reminders', 'conference_summaries', 'transcription_summaries']),
    z.boolean(),
  ),
  conference_mode: z.enum(ConferenceMode),
  auto_mute: z.boolean(),
  soft_auto_mute: z.boolean(),
  time_format: z.object({
    // Blanks around it are part of it: "7 h 30".
    hm_separator: z.string().max(10),
    md_format: z.enum(['M D', 'D M', 'D. M']),
    md_y_comma: z.boolean(),
  }),
});

/** What an account's owner may change. Whatever else a client sends is left aside. */
export const AccountChanges = z
  .object({
    current_password: z.string().nullable(),
    account_credentials: z.object({ username: z.string() }),
    person: z
      .object({
        name: PersonName,
        email: EmailAddress,
        public_email_address: rule(
          (value) => value && validateEmail(value),
          'The public email address is invalid.',
        ),
        website: rule(validateWebsiteURL, 'The address of the website is invalid.'),
        date_of_birth: Moment.nullable(),
        about: text(2500),
        pin: code(3, 'The PIN must have between 3 and 19 digits.'),
      })
      .partial(),
    pin: code(3, 'The access code must have between 3 and 19 digits.'),
    language: z.string().regex(/^[a-z]{2}(-[A-Za-z]{2,4})?$/),
    gdpr_consent_date: Moment,
    conference_on_demand: z.boolean(),
    selected_hold_music_playlist_id: z.number().nullable(),
    time_display: z.enum(TimeDisplay),
    waiting_room_allowed: z.boolean(),
    calendar_invites: z.boolean(),
    sms_invites: z.boolean(),
    otp_enabled: z.boolean(),
    additional_security_type: z.enum(AdditionalSecurityType),
    conference_security_code: rule(
      (value) => validatePasscode(value),
      'The passcode can have up to 32 digits.',
    ).nullable(),
    conference_call_settings: Settings.partial(),
  })
  .partial();
/**
 * The parsed form: codes have lost their blanks already, and a missing key means "leave as it is",
 * while null, where allowed, is a value to store.
 */
export type AccountChanges = z.infer<typeof AccountChanges>;

/** The fields that say who somebody is: changing them needs the current password. */
export const namesThePerson = ({ account_credentials, person = {} }: AccountChanges) =>
  account_credentials !== undefined || Object.keys(person).some((key) => key !== 'pin');

/** Changes all or, when one thing is refused, nothing. */
export function changeAccount(service: Service, account: Account, changes: AccountChanges): void {
  // What stays in `plain` is copied onto the account under the same name. A key added to the
  // schema that isn't a field of `Account` must be taken out here.
  const {
    current_password: _,
    account_credentials: __,
    person = {},
    pin,
    conference_call_settings,
    ...plain
  } = changes;
  // Two different codes are called `pin`: the one within `person` is the moderator's, the outer
  // one is the access code. Both arrive as `{ number }` and are stored as bare strings.
  const { pin: moderatorPin, ...details } = person;
  // Only accounts of the same company get in each other's way; the account's own address is no
  // conflict.
  const isTaken = ({ id, organization_id }: Account) =>
    id !== account.id && organization_id === account.organization_id;
  if (details.email && findByEmail(service.data, details.email).some(isTaken))
    throw new Refusal(422, { email: ['This email address is already in use.'] });
  // Sending the held codes back is no choice, so a form that repeats them passes without
  // `CUSTOM_PINS`.
  const choosesCode =
    (pin && pin.number !== account.conference_code) ||
    (moderatorPin && moderatorPin.number !== account.person.pin);
  if (choosesCode && !mayHave(service, account, FeatureType.CUSTOM_PINS)) throw notInPlan();
  // An unchanged code skips the tests below: its holder keeps it even if another company once met
  // under it.
  const isNewCode = pin !== undefined && pin.number !== account.conference_code;
  if (
    isNewCode &&
    (!isFreeAccessCode(service.data, pin.number, account.id) || hasLedElsewhere(service, pin.number, account))
  )
    throw new Refusal(422, { pin: ['This access code is already in use.'] });
  // Absent and null both skip the lookup, but a null that was sent is still in `plain` and clears
  // the choice.
  const { selected_hold_music_playlist_id: playlist = null } = plain;
  if (playlist !== null && !playlistsFor(service.data, account).some(({ id }) => id === playlist))
    throw new Refusal(422, { selected_hold_music_playlist_id: ['There is no such playlist.'] });
  // Sending the setting at all is refused here, even with the value that it has.
  if (plain.otp_enabled !== undefined && !ownerChoosesOtp(service, account))
    throw new Refusal(403, 'Your company decides whether security codes are used.');

  const { time_format, disabled_email_types, ...settings } = conference_call_settings ?? {};
  // The last check before the assignments. New ones belong above them too, or a refused request
  // would leave half of its changes behind.
  checkStreamingTargets(settings.recorder_settings?.streaming ?? []);
  const held = account.conference_call_settings;
  // Has to come before the assignments: it compares the held times with the old
  // `account.language`, and times sent in the same request then overwrite what it sets.
  if (plain.language) followLanguage(account, plain.language);
  Object.assign(account, plain);
  // `Object.assign` skips an undefined source, so without a moderator PIN the held one stays.
  Object.assign(account.person, details, moderatorPin && { pin: moderatorPin.number });
  if (pin) account.conference_code = pin.number;
  if (time_format) account.time_format = time_format;
  // A sent setting replaces the held one whole, `recorder_settings` with its list of targets
  // included. Only `disabled_email_types` is merged a level deeper: switching one kind off leaves
  // the others as they were.
  account.conference_call_settings = {
    ...held,
    ...settings,
    disabled_email_types: { ...held.disabled_email_types, ...disabled_email_types },
  };
}

/** Times that were never set are written as people of the new language write them. */
function followLanguage(account: Account, language: string): void {
  const time_24hr = account.time_display === TimeDisplay.TWENTY_FOUR_HOURS;
  // Compared with what is usual in the language held so far: an English account that was set to 24
  // hours keeps its "M D" when it turns to French.
  if (isOwnTimeFormat({ ...account.time_format, time_24hr }, account.language)) return;
  const usual = usualTimeFormat(language);
  account.time_display = usual.time_24hr ? TimeDisplay.TWENTY_FOUR_HOURS : TimeDisplay.TWELVE_HOURS;
  // The clock is held in `time_display` alone; a copy within `time_format` could come to
  // contradict it.
  account.time_format = omit(usual, ['time_24hr']);
}

/**
 * Site and company both have to leave the choice open; either can take it away.
 */
const ownerChoosesOtp = (service: Service, account: Account) =>
  service.data.site.otp_setting === OtpSetting.OPTIONAL &&
  findCompany(service, account.organization_id).otp_setting === OtpSetting.OPTIONAL;
