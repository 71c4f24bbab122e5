/*
 * Lists the places of the settings, group by group, each with its address segment, its texts, its
 * conditions and its panel. Conditions and changing texts are functions, so they are worked out
 * when asked and follow features, account and session. `isListed` and `isThere` are separate
 * questions: `transactions` is listed for admins with billing, yet its address depends on billing
 * alone. Panels are imported inside functions, so loading this list doesn't load their code.
 */
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { Account } from '@/session/account';
import { Session } from '@/session/session';
import { latePanel, type PlaceGroups } from '@/ui/frames/places';

/**
 * An account that doesn't carry `no_login` counts as having a login of its own.
 */
const hasOwnLogin = () => !Account.get('no_login');
/**
 * Both must hold: the account offers the setting, and there is an own login for a second step to
 * belong to.
 */
const choosesTwoFactors = () => Account.otpSettingAvailable() && hasOwnLogin();
/**
 * Either one is enough to rule it out: with the flag on, or inside the phone shell, the audio and
 * video place isn't there.
 */
const hasOneCamera = () => !Features.enabled('FEATURE_FLAG_MULTI_CAMERA') && !Platform.isPhoneShell();
/**
 * The flag forbids, so leaving is possible unless it is on. `leave_beta` and `delete_account` both
 * depend on this.
 */
const mayLeave = () => !Features.enabled('FEATURE_FLAG_NO_ACCOUNT_DELETION');
/**
 * Changes two places at once: `moderator_code` takes its texts for a PIN, and `access_code` drops
 * out of the list.
 */
const hasAccountPin = () => Features.enabled('FEATURE_FLAG_ACCOUNT_PIN');
/**
 * Picks the wording of the recording place only; whether that place is listed hangs on
 * `FEATURE_FLAG_RECORDING`.
 */
const canStream = () => Features.enabled('FEATURE_FLAG_STREAMING');
/** The shops of phone apps allow no other ways to pay. */
const hasBilling = () => Features.enabled('FEATURE_FLAG_BILLING_UI') && !Platform.isPhoneShell();
/** Hosts pay nothing by themselves. */
const paysForCompany = () => hasBilling() && Account.isAdmin();
/**
 * Picks between two wordings of `phone_number`, which is there either way.
 */
const sendsSms = () => Features.enabled('FEATURE_FLAG_SEND_SMS');

/**
 * To add one: write its component in a folder of its family, beside this file (copy `room/WaitingRoomSettings`: a
 * form, saved by a button), and put an entry into its group below. The page around it draws the heading, names the
 * window, says when the code doesn't come, and reads the conditions again when features or the account change.
 *
 * A new field of the account also needs a line in the service's `AccountChanges` (`accountChanges.ts`). `PUT /accounts/`
 * leaves aside what isn't named there and still answers 200, so the form would say "saved" and nothing would be.
 */
export const SETTINGS_PLACES: PlaceGroups = [
  [
    {
      segment: 'contact_details',
      label: 'settings.sidebar.contact_details',
      title: 'settings.contact_details.title',
      Panel: latePanel(async () => (await import('./profile/ContactDetailsSettings')).ContactDetailsSettings),
    },
    {
      segment: 'picture',
      label: 'settings.sidebar.picture',
      title: 'settings.avatar.title',
      Panel: latePanel(async () => (await import('./profile/PictureSettings')).PictureSettings),
    },
    {
      segment: 'password',
      label: 'settings.sidebar.password',
      title: 'settings.your_password.title',
      // Two different questions: the list goes by how this session was signed in, the address by
      // whether the account has its own login. An account with a login that came in by SSO doesn't
      // see the entry, but the address still answers.
      isListed: () => !Session.getSSO(),
      isThere: hasOwnLogin,
      Panel: latePanel(async () => (await import('./security/PasswordSettings')).PasswordSettings),
    },
    {
      segment: 'two_factor_authentication',
      label: 'settings.sidebar.two_factor_authentication',
      title: 'settings.two_factor_authentication.title',
      isThere: choosesTwoFactors,
      Panel: latePanel(async () => (await import('./security/TwoFactorSettings')).TwoFactorSettings),
    },
    {
      segment: 'time_zone',
      label: 'settings.sidebar.time_zone',
      title: 'settings.time_zone.title',
      Panel: latePanel(async () => (await import('./profile/TimeZoneSettings')).TimeZoneSettings),
    },
    {
      segment: 'notifications',
      label: 'settings.sidebar.notifications',
      title: 'settings.notifications.title',
      // Hides the entry on phones and tablets; no condition is set on the address itself.
      isListed: () => !Platform.isMobileOrTablet(),
      Panel: latePanel(async () => (await import('@/notifications')).NotificationSettingsPanel),
    },
    {
      segment: 'account_settings',
      label: 'settings.sidebar.account_settings',
      title: 'settings.account_settings.title',
      Panel: latePanel(async () => (await import('./account/AccountSettings')).AccountSettings),
    },
    {
      segment: 'call_me_number',
      label: 'settings.call_me.title',
      title: 'settings.call_me.title',
      // The flag governs the list alone, as there is no `isThere` beside it.
      isListed: () => Features.enabled('FEATURE_FLAG_CALL_ME'),
      Panel: latePanel(async () => (await import('./account/CallMeNumberSettings')).CallMeNumberSettings),
    },
    {
      segment: 'audio_video_settings',
      label: 'settings.sidebar.audio_video_settings',
      title: 'settings.sidebar.audio_video_settings',
      isThere: hasOneCamera,
      Panel: latePanel(async () => (await import('./account/AudioVideoSettings')).AudioVideoSettings),
    },
    {
      segment: 'virtual_backgrounds',
      label: 'settings.sidebar.virtual_backgrounds',
      title: 'virtual_backgrounds.title',
      // One flag names the place in the list, another takes it away.
      isListed: () => Features.enabled('FEATURE_FLAG_CUSTOM_VIRTUAL_BACKGROUNDS'),
      // Same flag as in `hasOneCamera`, but without its test for the phone shell, so this place
      // can be there where `audio_video_settings` isn't.
      isThere: () => !Features.enabled('FEATURE_FLAG_MULTI_CAMERA'),
      Panel: latePanel(
        async () => (await import('./account/BackgroundImagesSettings')).BackgroundImagesSettings,
      ),
    },
  ],
  [
    {
      segment: 'moderator_controls',
      label: 'settings.sidebar.moderator_controls',
      title: 'settings.moderator_controls.conference_mode.title',
      Panel: latePanel(async () => (await import('./room/MeetingModeSettings')).MeetingModeSettings),
    },
    {
      segment: 'waiting_room',
      label: 'settings.sidebar.waiting_room',
      title: 'settings.waiting_room.title',
      Panel: latePanel(async () => (await import('./room/WaitingRoomSettings')).WaitingRoomSettings),
    },
    {
      segment: 'hold_music',
      // Just the name in the list follows the flag; the title above the panel is the same in both
      // cases.
      label: () =>
        Features.enabled('FEATURE_FLAG_NEW_HOLD_MUSIC')
          ? 'settings.sidebar.hold_music_playlist'
          : 'settings.sidebar.hold_music',
      title: 'settings.hold_music.title',
      Panel: latePanel(async () => (await import('./hold-music/HoldMusicSettings')).HoldMusicSettings),
    },
    {
      segment: 'add_music',
      label: 'settings.add_music.title',
      title: 'settings.add_music.title',
      // Never named in the list, so it is reached by its address, for example from a link
      // elsewhere.
      isListed: () => false,
      // Here the flag guards the address itself, since the list has nothing to hide.
      isThere: () => Features.enabled('FEATURE_FLAG_UPLOAD_HOLD_MUSIC'),
      Panel: latePanel(async () => (await import('./hold-music/AddMusicSettings')).AddMusicSettings),
    },
    {
      segment: 'chimes',
      label: 'settings.sidebar.chimes',
      title: 'settings.chimes.title',
      Panel: latePanel(async () => (await import('./phone/ChimesSettings')).ChimesSettings),
    },
    {
      segment: 'dial_in_number',
      label: 'settings.sidebar.dial_in_number',
      title: 'settings.primary_dialins.title',
      Panel: latePanel(
        async () => (await import('./phone/PrimaryDialInNumbersSettings')).PrimaryDialInNumbersSettings,
      ),
    },
    {
      segment: 'moderator_code',
      // Name and title ask the same condition, so both speak of a PIN or both of a moderator code.
      // Change them together.
      label: () => (hasAccountPin() ? 'settings.sidebar.pin' : 'settings.sidebar.moderator_code'),
      title: () =>
        hasAccountPin() ? 'settings.moderator_pin.pormiel.title' : 'settings.moderator_pin.title',
      Panel: latePanel(async () => (await import('./codes/ModeratorPinSettings')).ModeratorPinSettings),
    },
    {
      segment: 'access_code',
      label: 'settings.sidebar.access_code',
      title: 'settings.access_code.title',
      // The opposite of the condition that gives the place `moderator_code` its PIN wording: with
      // an account PIN, this entry isn't listed.
      isListed: () => !hasAccountPin(),
      Panel: latePanel(async () => (await import('./codes/AccessCodeSettings')).AccessCodeSettings),
    },
    {
      segment: 'security_code',
      label: 'settings.sidebar.security_code',
      title: 'settings.security_code.title',
      // Listed while the flag for one-time codes is on. It doesn't depend on `hasAccountPin`, so
      // it can stand in the list with or without `access_code`.
      isListed: () => Features.enabled('FEATURE_FLAG_ONE_TIME_ACCESS_CODE'),
      Panel: latePanel(async () => (await import('./codes/SecuritySettings')).SecuritySettings),
    },
    {
      segment: 'conference_on_demand',
      label: 'settings.sidebar.conference_on_demand',
      title: 'settings.conference_on_demand.title',
      // Set on the place and not just on its entry in the list, so with the flag off the address
      // doesn't show the panel either.
      isThere: () => Features.enabled('FEATURE_FLAG_CONFERENCE_ON_DEMAND'),
      Panel: latePanel(
        async () => (await import('./phone/ConferenceOnDemandSettings')).ConferenceOnDemandSettings,
      ),
    },
    {
      segment: 'recording',
      // With streaming on, both texts name recording and streaming. `RecordingSettings` asks the
      // same flag for its description, so heading and text agree.
      label: () => (canStream() ? 'settings.sidebar.recording_and_streaming' : 'settings.sidebar.recording'),
      title: () =>
        canStream()
          ? 'settings.recording.title.recording_and_streaming'
          : 'settings.recording.title.recording',
      // Recording decides about the entry even where streaming is on: with
      // `FEATURE_FLAG_STREAMING` alone, the place isn't listed.
      isListed: () => Features.enabled('FEATURE_FLAG_RECORDING'),
      Panel: latePanel(async () => (await import('./recording/RecordingSettings')).RecordingSettings),
    },
  ],
  [
    {
      segment: 'phone_number',
      // Both texts go through `sendsSms`, so the list and the heading mention SMS together or not
      // at all.
      label: () => (sendsSms() ? 'settings.sidebar.phone_number_and_sms' : 'settings.sidebar.phone_number'),
      title: () => (sendsSms() ? 'settings.phone_number.sms_title' : 'settings.phone_number.title'),
      Panel: latePanel(async () => (await import('./phone/PhoneNumberSettings')).PhoneNumberSettings),
    },
    {
      segment: 'invitations',
      label: 'settings.sidebar.invitations',
      title: 'settings.invitations.title',
      // Without an `isThere`, the flag takes the entry out of the list and puts no condition on
      // the address.
      isListed: () => Features.enabled('FEATURE_FLAG_INVITATION_SETTINGS'),
      Panel: latePanel(async () => (await import('./notices/InvitationSettings')).InvitationSettings),
    },
    {
      segment: 'emails',
      label: 'settings.sidebar.emails',
      title: 'settings.email.title',
      Panel: latePanel(
        async () => (await import('./notices/EmailNotificationSettings')).EmailNotificationSettings,
      ),
    },
  ],
  [
    {
      segment: 'transactions',
      label: 'settings.sidebar.transactions',
      title: 'settings.transactions.title',
      isListed: paysForCompany,
      isThere: hasBilling,
      isWide: true,
      Panel: latePanel(async () => (await import('./billing/TransactionsSettings')).TransactionsSettings),
    },
    {
      segment: 'update_card',
      label: 'settings.sidebar.credit_card',
      title: 'settings.credit_card.title',
      isListed: paysForCompany,
      isThere: hasBilling,
      Panel: latePanel(async () => (await import('./billing/CreditCardSettings')).CreditCardSettings),
    },
    {
      segment: 'usage_report',
      label: 'settings.sidebar.usage_report',
      title: 'settings.usage_summary.title',
      isListed: hasBilling,
      isWide: true,
      Panel: latePanel(async () => (await import('./billing/UsageReportSettings')).UsageReportSettings),
    },
  ],
  [
    {
      segment: 'leave_beta',
      label: 'settings.sidebar.leave_beta',
      title: 'settings.leave_beta.title',
      // Listed for imported accounts outside the iOS app. Its panel comes from the same module as
      // that of `delete_account`, so a change to that module's exports touches both places.
      isListed: () => Account.isImportedAccount() && !Platform.isIOSApp(),
      isThere: mayLeave,
      Panel: latePanel(async () => (await import('./account/DeleteAccountSettings')).LeaveBetaSettings),
    },
  ],
  [
    {
      segment: 'delete_account',
      label: 'settings.sidebar.delete_account',
      title: 'settings.delete_account.title',
      isListed: Account.isRegisteredAccount,
      isThere: mayLeave,
      Panel: latePanel(async () => (await import('./account/DeleteAccountSettings')).DeleteAccountSettings),
    },
  ],
];
