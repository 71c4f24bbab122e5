import { ConferenceMode } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { isRefusal, isRequestError, type Outcome, RequestHelper, settle } from '@/core/requests';
import { DialInNumbersStore } from '@/dial-in-numbers';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { currentOpening } from './fetchConferenceData';
import { OneTimeAccessCode, OneTimeAccessCodeStore } from './OneTimeAccessCode';
import type { ScheduledConference } from './ScheduledConference';
import { SchedulingDetailsStore as Form } from './SchedulingDetailsStore';

const isoTime = (instant: number) => new Date(instant).toISOString();

/** A new meeting needs a code of its own, a changed one keeps what it has. */
export const needsAccessCode = () =>
  !Form.isEditing() && (Form.get('oneTimeAccessCodeChecked') || Form.get('isWebinar'));

function dialInFeatures() {
  return Form.getSelectedDialInIDs().flatMap((id) => {
    const feature = DialInNumbersStore.find(id)?.feature_id;
    if (feature) return feature;
    sendError(
      'SchedulingDetails#scheduleConference',
      new Error(`Unable to map dialin to feature ID for phone number info ID:${id}`),
    );
    return [];
  });
}

function callSettings() {
  const mode = Form.get('conference_mode');
  // what nobody has changed here isn't sent: moderators may have changed it in the meeting since
  const isKept = Form.isEditing() && mode === Form.get('originalConferenceCall')?.conference_mode;
  const auto_mute = mode === ConferenceMode.PRESENTATION_MODE || mode === ConferenceMode.FOCUS_MODE;
  return {
    reservationless: 'false',
    auto_record: Form.get('autoRecord'),
    auto_stream: Form.get('autoStream'),
    auto_transcribe: Form.get('autoTranscribe'),
    auto_record_type: Form.get('autoRecordType'),
    conference_mode: isKept ? undefined : mode,
    chat: Form.get('chat'),
    recorder_settings: Account.getRecorderSettings(),
    online_meeting: Form.get('onlineMeeting'),
    pin_level: 'shared_pin',
    auto_mute,
    soft_auto_mute: mode === ConferenceMode.Q_AND_A_MODE,
    entry_chime: !auto_mute && Account.hasEntryChimes(),
    name_announce: !auto_mute && Account.hasNameAnnounce(),
    name_announce_on_exit: !auto_mute && Account.hasNameAnnounceOnExit(),
    unified_media: true,
    hidden_elements: Account.getHiddenElements(),
    non_moderator_hidden_elements: Account.getNonModeratorHiddenElements(),
    left_sidebar_enabled: Account.hasLeftSidebar(),
    record_stage_view: Account.isRecordingStageViewEnabled(),
    record_gallery_mode_enabled: Account.isRecordGalleryModeEnabled(),
    record_speaker_mode_tiles: Account.isRecordingTilesEnabled(),
    host_initiated_recording: Account.isHostInitiatedRecordingEnabled(),
  };
}

/** First name, last name and address: the way to their seat is mailed there. */
const ALWAYS_ASKED = [1, 2, 3];

/** The revision that this page last saw: when it was loaded, or saved from here. */
function knownRevision(): number | undefined {
  const loaded = Form.get('originalConferenceCall');
  const saved = Form.get('scheduledConference');
  const isSame = loaded && (saved?.id === loaded.id || saved?.master_id === loaded.id);
  return isSame ? Math.max(loaded.revision ?? 0, saved?.revision ?? 0) : loaded?.revision;
}

/** What the service is told. Fields without a value are left out by the way they are written. */
function scheduleRequest() {
  const { type, period, daily, weekly, monthly, ending } = Form.get('recurringSettings');
  return {
    one_time_access_code: needsAccessCode() ? OneTimeAccessCodeStore.getId() : null,
    conference: {
      subject: Form.get('translatedSubject'),
      agenda: Form.get('agenda'),
      show_id: Form.get('showId'),
      start_time: isoTime(Form.get('startDateTime')),
      end_time: isoTime(Form.getEndDateTime()),
      organized_in_timezone: Form.get('timeZone'),
      participants: Form.getParticipants(),
      participantsToBeModerator: Form.getParticipantsToBeModerator(),
      primary_dialin_number_features: dialInFeatures(),
      additional_security_type: Form.get('additionalSecurityType'),
      security_code: Form.get('sharedPasscode'),
      conference_call_settings: callSettings(),
      broadcast_stream_url: Form.get('broadcastStreamUrl'),
      polls: Form.get('polls'),
      registration_questions: Form.get('requireRegistration')
        ? [...new Set([...ALWAYS_ASKED, ...Form.get('registrationQuestions')])]
        : [],
      webinar: Form.get('isWebinar'),
      webinarOptions: Form.get('webinarOptions'),
      skipDialInNumber: Form.get('skipDialInNumber'),
    },
    schedule: { edited: 'true', type, period, daily, weekly, monthly, ending },
    ...(Form.isEditing() && {
      update_notify: '1',
      revision: knownRevision(),
      email_updates_to_all: String(Form.get('emailUpdatesToAll')),
      details_changed: String(Form.detailsChanged()),
      remove_people: Form.getRemovedParticipants(),
    }),
    ...(Form.get('showId') !== undefined && { publish_as_podcast: Form.get('publishAsPodcast') }),
    ...(Site.isPormiel() && {
      publish_as_podcast: Form.get('publishAsPodcast'),
      pormiel_studio: Form.get('isPormielStudio'),
    }),
  };
}

const requestType = 'CONFERENCE_CALL_SCHEDULED';

/** Plans the meeting, or changes the one that was loaded. */
export const scheduleConference = (): Promise<Outcome<ScheduledConference>> => {
  const id = Form.isEditing() ? Form.get('originalConferenceCall')?.id : '';
  const opening = currentOpening();
  return settle(
    () => RequestHelper.postJSON<ScheduledConference>(`/conf/conference_info/${id}`, scheduleRequest()),
    {
      starting: () => dispatch({ type: 'SCHEDULING_API_REQUEST_STARTING', requestType }),
      // Whoever plans the next one already isn't told that this is done.
      succeed: (conferenceCall) =>
        opening === currentOpening() && dispatch({ type: requestType, conferenceCall }),
      // The service says what it doesn't accept.
      reason: (error) => (isRefusal(error) ? error : 'errors.schedule'),
      fail(error, cause) {
        // Codes aren't kept for ever: the next try comes with another one.
        if (needsAccessCode() && isRequestError(cause, 409)) void OneTimeAccessCode.renew();
        sendError('SchedulingDetails#scheduleConference', cause);
        dispatch({ type: 'CONFERENCE_CALL_SCHEDULE_ERROR', error });
      },
      done: () => dispatch({ type: 'SCHEDULING_API_REQUEST_DONE', requestType }),
    },
  );
};
