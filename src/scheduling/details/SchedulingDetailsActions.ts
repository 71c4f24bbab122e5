/*
 * Turns what the scheduling wizard does into payloads for the dispatcher, and the handlers of
 * SchedulingDetailsStore write them into the form. Most methods only wrap their argument; the
 * start date, the recurrence and the security settings are checked first. When one of the latter
 * two fails its check, an error payload goes out instead of the change, and the error is returned
 * as well, so that a caller can react without listening to the store. Loading comes first, then
 * the setters, then scheduleConference, which sends what the form holds by then.
 */
import type { AdditionalSecurityType, ChatMode, ConferenceMode, RecordType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { validateSecurity } from '@/core/validation';
import type { PollQuestion } from '@/meeting/polls';
import { type RecurringSettings, validateRecurrence } from '../recurrence';
import { fetchConferenceData, type Opening } from './fetchConferenceData';
import type { WebinarOptions } from './ScheduledConference';
import { scheduleConference } from './scheduleConference';
import './schedulingPayloads';

/**
 * Callers may pass numbers or texts. The store makes texts of contact ids and numbers of dial-in
 * ids, because it compares both strictly later on.
 */
type Id = string | number;

/** Everything that the steps of the wizard do to the form. */
export const SchedulingDetailsActions = {
  // Wait for it before calling setters: what they wrote earlier is replaced wherever the loaded
  // details carry the same key.
  initSchedulingDetails: (opening: Opening) => fetchConferenceData(opening),
  scheduleConference: () => scheduleConference(),

  setSubject: (subject: string) => dispatch({ type: 'CHANGE_SUBJECT', subject }),
  setAgenda: (agenda: string) => dispatch({ type: 'CHANGE_AGENDA', agenda }),
  /** An instant in milliseconds; the form rounds it up to a quarter hour. */
  setStartDateTime(startDateTime: number | null | undefined) {
    // Zero is falsy too, so the epoch counts as no date, just as it does in isStartDateTimeValid.
    // The form then keeps its start, and the attempt is only reported.
    if (startDateTime) return dispatch({ type: 'CHANGE_START_DATE_TIME', startDateTime });
    sendError(
      'actions/SchedulingDetails#setStartDateTime',
      new Error('Something is trying to clear the schedule modal start date!'),
    );
  },
  setTimeZone: (timeZone: string) => dispatch({ type: 'CHANGE_TIME_ZONE', timeZone }),
  setDuration: (duration: number) => dispatch({ type: 'CHANGE_DURATION', duration }),

  /** Answers what is wrong with it; only a record without faults reaches the form. */
  setRecurringSettings(recurringSettings: RecurringSettings) {
    // A weekly series for every '53' weeks, for example, gives
    // 'schedule.recurring.errors.weekly_weeks_invalid', and the form stays with the '1' it had.
    const error = validateRecurrence(recurringSettings);
    if (error) dispatch({ type: 'CHANGE_RECURRING_SETTINGS_ERROR', error });
    else dispatch({ type: 'CHANGE_RECURRING_SETTINGS', recurringSettings });
    return error;
  },
  removeRecurringSettings: () => dispatch({ type: 'REMOVE_RECURRING_SETTINGS' }),

  setAutoRecord: (autoRecord: boolean) => dispatch({ type: 'CHANGE_AUTO_RECORD', autoRecord }),
  setAutoStream: (autoStream: boolean) => dispatch({ type: 'CHANGE_AUTO_STREAM', autoStream }),
  setAutoTranscribe: (autoTranscribe: boolean) =>
    dispatch({ type: 'CHANGE_AUTO_TRANSCRIBE', autoTranscribe }),
  setAutoRecordType: (autoRecordType: RecordType) =>
    dispatch({ type: 'CHANGE_AUTO_RECORD_TYPE', autoRecordType }),
  setPublishAsPoscast: (publishAsPodcast: boolean) =>
    dispatch({ type: 'CHANGE_PUBLISH_PODCAST', publishAsPodcast }),
  setIsPormielStudio: (isPormielStudio: boolean) => dispatch({ type: 'SET_PODCAST_STUDIO', isPormielStudio }),
  setBroadcastStreamUrl: (broadcastStreamUrl: string) =>
    dispatch({ type: 'CHANGE_BROADCAST_STREAM_URL', broadcastStreamUrl }),
  setOnlineMeeting: (onlineMeeting: unknown) => dispatch({ type: 'CHANGE_ONLINE_MEETING', onlineMeeting }),

  /** Who may write changes with who may speak. */
  setConferenceMode: (conferenceMode: ConferenceMode) =>
    dispatch({ type: 'CHANGE_CONFERENCE_MODE', conferenceMode }),
  // Call it after setConferenceMode when both change, since a new conference mode puts its own
  // initial chat mode in place of the chosen one.
  setChatMode: (chatMode: ChatMode) => dispatch({ type: 'CHANGE_CHAT_MODE', chatMode }),
  /** Answers what is wrong with them; the form keeps its own until all is well. */
  changeSecuritySettings(isOneTime: boolean, type: AdditionalSecurityType, passcode: string | null) {
    const settings = validateSecurity(isOneTime, type, passcode);
    if (settings.error) dispatch({ type: 'CHANGE_SECURITY_SETTINGS_ERROR', error: settings.error });
    else if ('additionalSecurityType' in settings) {
      // Reads the values from the result, not from the arguments, so the form gets them as
      // validateSecurity answered them.
      const { oneTimeAccessCodeEnabled, additionalSecurityType, sharedPasscode } = settings;
      dispatch({
        type: 'CHANGE_SECURITY_SETTINGS',
        oneTimeAccessCodeEnabled,
        additionalSecurityType,
        sharedPasscode,
      });
    }
    return settings.error;
  },

  /** A list takes the place of all polls. */
  createNewPoll: (newPoll: PollQuestion | readonly PollQuestion[]) => dispatch({ type: 'NEW_POLL', newPoll }),
  // The place is an index in the form's list, although the payload calls it id; the poll's own id
  // plays no part in finding it.
  changeNewPoll: (poll: PollQuestion, place: number) => dispatch({ type: 'UPDATE_POLL', poll, id: place }),
  deletePoll: (poll: PollQuestion, place: number) => dispatch({ type: 'DELETE_POLL', poll, id: place }),

  setRequireRegistration: (requireRegistration: boolean) =>
    dispatch({ type: 'CHANGE_REQUIRE_REGISTRATION', requireRegistration }),
  // Replaces the whole list with the questions that were picked. The request can carry more: [10]
  // is sent as [1, 2, 3, 10], and as an empty list when registration isn't required.
  setRegistrationQuestions: (registrationQuestionIDs: readonly number[]) =>
    dispatch({ type: 'CHANGE_REGISTRATION_QUESTION', registrationQuestionIDs }),
  setWebinarOptions: (option: keyof WebinarOptions, value: boolean) =>
    dispatch({ type: 'CHANGE_WEBINAR_OPTIONS', option, value }),
  setSkipDialInNumber: (skipDialInNumber: boolean) =>
    dispatch({ type: 'CHANGE_SKIP_DIALIN_NUMBER', skipDialInNumber }),

  // Takes the complete selection, including guests who stay. Who was added or removed is worked
  // out later against the loaded list: with 2 and 3 loaded, [2, 4] means that 4 is new and 3 is
  // gone.
  setParticipants: (participants: readonly Id[]) => dispatch({ type: 'CHANGE_PARTICIPANTS', participants }),
  setParticipantsModerator: (participantsToBeModerator: readonly Id[]) =>
    dispatch({ type: 'SET_PARTICIPANTS_MODERATOR', participantsToBeModerator }),
  addDialInNumber: (dialInNumberId: Id) => dispatch({ type: 'ADD_DIAL_IN_NUMBER', dialInNumberId }),
  removeDialInNumber: (dialInNumberId: Id) => dispatch({ type: 'REMOVE_DIAL_IN_NUMBER', dialInNumberId }),
  setTollFree: (tollFree: boolean) => dispatch({ type: 'CHANGE_TOLL_FREE', tollFree }),

  setEmailUpdatesToAll: (emailUpdatesToAll: boolean) =>
    dispatch({ type: 'CHANGE_EMAIL_UPDATES_TO_ALL', emailUpdatesToAll }),
  /** Before every schedule request: it sends this subject. */
  setTranslatedSubjectAndInvitesSent: (translatedSubject: string, translatedInvitesSent: string) =>
    dispatch({ type: 'CHANGE_TRANSLATED_SUBJECT_AND_INVITES', translatedSubject, translatedInvitesSent }),
};
