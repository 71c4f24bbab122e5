/*
 * Answers questions about the signed-in account from one held state: the record, whether anything
 * has loaded yet, and the last redirect target. Nearly all answers go through `get`, which throws
 * until the first account, or a guest's empty record, has been received. `isLoaded`, `isGuest`,
 * `otpRequired` and `redirectTo` read the state directly and so work earlier. Nothing here changes
 * the state; the subclass does that in its handlers, and inherits these methods.
 */
import {
  AccountType,
  AdditionalSecurityType,
  ChatMode,
  type EmailKind,
  OtpSetting,
  RecordDefaultType,
  RecordPresentationType,
  RecordType,
  UserRole,
} from '@/core/constants';
import { Store } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { sanitizePin } from '@/core/validation';
import { Site } from '@/session/site';
import type { AccountEvents } from './AccountEvents';
import type { AccountPerson, AccountRecord, ConferenceCallSettings } from './AccountRecord';
import type { RedirectTarget } from './accountActionPayloads';

/**
 * `loaded` tells "nothing has arrived yet" from "a guest": both have an empty record, but only the
 * first makes `get` throw.
 */
export interface AccountState {
  readonly record: AccountRecord;
  readonly loaded: boolean;
  readonly redirectTo?: RedirectTarget | false;
}

const HOUR_MS = 3_600_000;
/**
 * One shared list, so an absent setting gives the same reference at each call and a comparison by
 * identity sees no change.
 */
const NONE: readonly never[] = [];
const withoutScheme = (url: string) => url.replace(/^https?:\/\//, '');

/** Every question that screens ask about the signed-in account. */
export abstract class AccountReader extends Store<AccountState, AccountEvents> {
  isLoaded = () => this.state.loaded;

  /** Whether no one is signed in. People who still owe the mailed code aren't either. */
  isGuest = () => this.otpRequired() || Object.keys(this.state.record).length === 0;

  /** The password was accepted, the mailed one-time code is still to come. */
  otpRequired = () => this.state.record.otp_required === true;

  /** Where the last sign-in wanted to go. */
  redirectTo = () => this.state.redirectTo;

  get(): AccountRecord;
  get<K extends keyof AccountRecord>(key: K): AccountRecord[K];
  get(key?: keyof AccountRecord): unknown {
    // An early read fails loudly here, because an undefined would look like a guest's missing
    // field.
    if (!this.state.loaded) throw new Error('Account#get called before the Store is bootstraped');
    return key ? this.state.record[key] : this.state.record;
  }

  /**
   * A record without a person gives undefined, as for a guest; before loading, this throws like
   * `get`.
   */
  #person = <K extends keyof AccountPerson>(key: K) => this.get('person')?.[key];
  #setting = <K extends keyof ConferenceCallSettings>(key: K) => this.get('conference_call_settings')?.[key];

  getPersonId = () => this.#person('id');
  getPersonName = () => this.#person('name');
  getPersonEmail = () => this.#person('email');
  getPersonModeratorPin = () => this.#person('pin');
  getModeratorPin = () => this.#person('pin');
  getPersonPublicEmail = () => this.#person('public_email_address');
  getPersonWebsite = () => this.#person('website');
  getPersonAbout = () => this.#person('about');
  getPersonTimeZone = () => this.#person('time_zone');
  getAvatar = () => this.#person('picture_url');
  /**
   * A day, "1990-01-31", the same wherever its owner is. It is kept as its noon in UTC; older ones as the moment at which the day
   * began where it was chosen, which is less than twelve hours from its beginning in UTC.
   */
  getPersonDateOfBirth(): string | undefined {
    // An absent or unreadable date parses to NaN, which becomes undefined below instead of making
    // `toISOString` throw.
    const time = Date.parse(this.#person('date_of_birth') ?? '');
    // Adding a millisecond less than twelve hours brings both kinds into the right UTC day. Noon
    // on the 31st becomes 23:59:59.999 on the 31st; with the full twelve hours it would slip to
    // the 1st. A day begun two hours east of UTC is stored as 22:00 on the 30th and becomes
    // 09:59:59.999 on the 31st.
    return Number.isNaN(time) ? undefined : new Date(time + 12 * HOUR_MS - 1).toISOString().slice(0, 10);
  }

  getPublicUsername = () => this.get('public_username');
  getCallMeNumber = () => this.get('call_me_number');
  getCountryCode = () => this.get('geoip_country_code');
  getSipURI = () => this.get('sip_uri');
  getDialoutCountryCodes = () => this.get('dialout_country_codes') ?? NONE;
  organizationID = () => this.get('organization_id');

  /**
   * The guest check comes first for two reasons: it keeps `get` from throwing before loading, and
   * it denies the role to someone who still owes the mailed code, even if the record already names
   * one.
   */
  isAdmin = () => !this.isGuest() && Boolean(this.get('admin_role'));
  isResellerAdmin = () => this.isAdmin() && this.get('admin_role') === UserRole.RESELLER_ADMIN;
  isOrganizationAdmin = () => this.isAdmin() && this.get('admin_role') === UserRole.ORGANIZATION_ADMIN;
  isAdminLogin = () => this.get('admin_login') ?? false;
  /**
   * Whoever is neither kind of administrator, a guest included, falls through to organizer.
   */
  getRoleName() {
    if (this.isResellerAdmin()) return 'account.role_name.reseller_admin';
    return this.isOrganizationAdmin()
      ? 'account.role_name.organization_admin'
      : 'account.role_name.organizer';
  }
  /**
   * The site setting matters to reseller administrators alone, and for them an absent setting
   * means no.
   */
  canUpdateCreditCard = () =>
    !this.isResellerAdmin() || Boolean(Site.get('allow_reseller_admin_credit_card_updates'));

  isImportedAccount = () => this.get('account_type') === AccountType.IMPORTED;
  isRegisteredAccount = () => this.get('account_type') === AccountType.REGISTERED;
  isConsented = () => Boolean(this.get('gdpr_consent_date'));
  logoutOnInactive = () => this.get('logout_on_inactive');
  subscriptionChangeAllowed = () => this.get('subscription_change_allowed');
  otpEnabled = () => this.get('otp_enabled');
  /** The account's owner may choose; 2, "enabled", leaves nothing to choose. */
  otpSettingAvailable = () =>
    this.get('organization_otp_setting') === OtpSetting.OPTIONAL &&
    this.get('site_otp_setting') === OtpSetting.OPTIONAL;

  getHiddenElements = () => this.#setting('hidden_elements') ?? NONE;
  getNonModeratorHiddenElements = () => this.#setting('non_moderator_hidden_elements') ?? NONE;
  /**
   * `Boolean` turns an absent switch into false here and in the switches below, so callers needn't
   * tell "off" from "never set".
   */
  hasLeftSidebar = () => Boolean(this.#setting('left_sidebar_enabled'));
  hasEntryChimes = () => Boolean(this.#setting('entry_chime'));
  hasNameAnnounce = () => Boolean(this.#setting('name_announce'));
  hasNameAnnounceOnExit = () => Boolean(this.#setting('name_announce_on_exit'));
  hasNameAnnounceToModsOnly = () => Boolean(this.#setting('name_announce_to_mods_only'));
  hasWaitingRoomMusic = () => Boolean(this.#setting('waiting_room_music'));
  isWaitingRoomEnabled = () => this.get('waiting_room_allowed');
  /**
   * Reads the record's own `conference_mode`, not the field of the same name inside the call
   * settings.
   */
  getMuteMode = () => this.get('conference_mode');
  getChatMode = () => this.#setting('chat') ?? ChatMode.CHAT_OPEN;
  /**
   * A kind that the settings don't mention counts as not disabled.
   */
  isEmailTypeDisabled = (kind: EmailKind) => this.#setting('disabled_email_types')?.[kind] ?? false;

  getOneTimeAccessCode = () => Boolean(this.#setting('one_time_access_code'));
  getAutoRecord = () => Boolean(this.#setting('auto_record'));
  getAutoStream = () => Boolean(this.#setting('auto_stream'));
  getAutoTranscribe = () => Boolean(this.#setting('auto_transcribe'));
  getAutoRecordType = () => this.#setting('auto_record_type') ?? RecordType.AUDIO;
  getRecorderSettings = () => this.#setting('recorder_settings');
  getStreamingSettings = () => this.getRecorderSettings()?.streaming;
  isRecordGalleryModeEnabled = () => Boolean(this.#setting('record_gallery_mode_enabled'));
  isRecordingTilesEnabled = () => Boolean(this.#setting('record_speaker_mode_tiles'));
  isRecordingStageViewEnabled = () => Boolean(this.#setting('record_stage_view'));
  isHostInitiatedRecordingEnabled = () => Boolean(this.#setting('host_initiated_recording'));
  /**
   * Gallery wins over tiles when both are on, and speaker is left when neither is.
   */
  getRecordDefaultType() {
    if (this.isRecordGalleryModeEnabled()) return RecordDefaultType.GALLERY;
    return this.isRecordingTilesEnabled() ? RecordDefaultType.TILES : RecordDefaultType.SPEAKER;
  }
  /**
   * Here the stage view wins over tiles, and the gallery switch has no say: with gallery and tiles
   * on, the default type is gallery but the presentation type is tiles.
   */
  getRecordPresentationType() {
    if (this.isRecordingStageViewEnabled()) return RecordPresentationType.STAGE;
    return this.isRecordingTilesEnabled() ? RecordPresentationType.TILES : RecordPresentationType.CONTENT;
  }

  isDashboardAudio = () => this.#setting('dashboard') === 'audio';
  /** A stored false stands for the video dashboard too. */
  isDashboardVideo = () => [false, 'video'].includes(this.#setting('dashboard') as string);
  /**
   * Only an absent setting becomes 'video'. A stored false passes through `??` and is returned as
   * false, so callers must expect three values.
   */
  getDashboardType = () => this.#setting('dashboard') ?? 'video';

  getPrimaryDialInNumbers = () => this.get('primary_dialin_numbers');
  /**
   * The first entry of the list counts; an absent or empty list gives undefined.
   */
  getPrimaryDialInNumberNumber = () => this.getPrimaryDialInNumbers()?.[0]?.international_format;
  getPrimaryDialInThirdPartyRate = () => this.getPrimaryDialInNumbers()?.[0]?.third_party_rate;
  /**
   * Both ids are compared as text, so 7 and '7' match. The entry's `phone_number_info_id` is
   * meant, not its `id`. The guest check lets this answer false before loading.
   */
  isPrimaryDialInNumber = (id: number | string) =>
    !this.isGuest() &&
    Boolean(this.getPrimaryDialInNumbers()?.some((entry) => String(entry.phone_number_info_id) === `${id}`));

  getAccessCode = () => this.get('conference_code');
  getSecurityCode = () => this.get('conference_security_code');
  getAdditionalSecurityType = () => this.get('additional_security_type') ?? AdditionalSecurityType.NONE;
  /**
   * The code may be written in groups, so it is reduced to its digits first: '0482 119 330' ends
   * the path as 0482119330.
   */
  getURL = () => RequestHelper.getFullUrl(`/conf/call/${sanitizePin(this.getAccessCode())}`);
  getShortURL = () => withoutScheme(this.getURL());
  getWebinarViewerURL = (accessCode = this.getAccessCode()) =>
    RequestHelper.getFullUrl(`/webinar/${sanitizePin(accessCode)}`);
  /**
   * An omitted code is passed on as undefined, which makes the default parameter above fill in the
   * account's own code.
   */
  getWebinarViewerShortURL = (accessCode?: string) => withoutScheme(this.getWebinarViewerURL(accessCode));
}
