/*
 * Types the actions that change the scheduling form and the events its store emits. The payloads
 * are merged into the dispatcher's own interface, so a dispatch anywhere is checked against them
 * by the name of its action. All of this is gone at run time: a new action needs its entry here
 * and, separately, code that handles it.
 */
import type { AdditionalSecurityType, ChatMode, ConferenceMode, RecordType } from '@/core/constants';
import type { Nothing, StoreEvents } from '@/core/dispatcher';
import type { Failure } from '@/core/requests';
import type { MessageId } from '@/locales';
import type { PollQuestion } from '@/meeting/polls';
import type { RecurringSettings } from '../recurrence';
import type { ScheduledConference, WebinarOptions } from './ScheduledConference';
import type { SchedulingState } from './SchedulingForm';

/**
 * Guests loaded from a meeting have string ids, dial-in numbers numeric ones; convert before
 * comparing strictly.
 */
type Id = string | number;

/**
 * The imports make this file a module, so the block adds to the dispatcher's declarations instead
 * of replacing them.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    INIT_SCHEDULING_DETAILS: { details: SchedulingState };
    /**
     * Like the action above, sent only for the latest opening; a failure that arrives late leaves
     * the newer form alone.
     */
    INIT_SCHEDULING_DETAILS_ERROR: Nothing;
    CHANGE_SUBJECT: { subject: string };
    CHANGE_AGENDA: { agenda: string };
    /** A list takes the place of all polls. */
    NEW_POLL: { newPoll: PollQuestion | readonly PollQuestion[] };
    /** `id` is the place in the list. */
    UPDATE_POLL: { poll: PollQuestion; id: number };
    DELETE_POLL: { poll: PollQuestion; id: number };
    CHANGE_REQUIRE_REGISTRATION: { requireRegistration: boolean };
    CHANGE_REGISTRATION_QUESTION: { registrationQuestionIDs: readonly number[] };
    CHANGE_WEBINAR_OPTIONS: { option: keyof WebinarOptions; value: boolean };
    /**
     * Milliseconds since the epoch, an instant that doesn't depend on the chosen zone.
     */
    CHANGE_START_DATE_TIME: { startDateTime: number };
    CHANGE_TIME_ZONE: { timeZone: string };
    /**
     * Whole minutes: 90 is an hour and a half.
     */
    CHANGE_DURATION: { duration: number };
    CHANGE_RECURRING_SETTINGS: { recurringSettings: RecurringSettings };
    REMOVE_RECURRING_SETTINGS: Nothing;
    CHANGE_RECURRING_SETTINGS_ERROR: { error: MessageId };
    CHANGE_TOLL_FREE: { tollFree: boolean };
    CHANGE_PUBLISH_PODCAST: { publishAsPodcast: boolean };
    SET_PODCAST_STUDIO: { isPormielStudio: boolean };
    CHANGE_AUTO_RECORD: { autoRecord: boolean };
    CHANGE_AUTO_STREAM: { autoStream: boolean };
    CHANGE_AUTO_TRANSCRIBE: { autoTranscribe: boolean };
    CHANGE_AUTO_RECORD_TYPE: { autoRecordType: RecordType };
    CHANGE_SKIP_DIALIN_NUMBER: { skipDialInNumber: boolean };
    CHANGE_BROADCAST_STREAM_URL: { broadcastStreamUrl: string };
    CHANGE_CONFERENCE_MODE: { conferenceMode: ConferenceMode };
    CHANGE_CHAT_MODE: { chatMode: ChatMode };
    /**
     * The three settings travel together, so a sender has to supply the unchanged ones too. The
     * first is called `oneTimeAccessCodeChecked` in the form.
     */
    CHANGE_SECURITY_SETTINGS: {
      oneTimeAccessCodeEnabled: boolean;
      additionalSecurityType: AdditionalSecurityType;
      sharedPasscode: string | null;
    };
    CHANGE_SECURITY_SETTINGS_ERROR: { error: MessageId };
    CHANGE_ONLINE_MEETING: { onlineMeeting: unknown };
    CHANGE_PARTICIPANTS: { participants: readonly Id[] };
    SET_PARTICIPANTS_MODERATOR: { participantsToBeModerator: readonly Id[] };
    ADD_DIAL_IN_NUMBER: { dialInNumberId: Id };
    REMOVE_DIAL_IN_NUMBER: { dialInNumberId: Id };
    CHANGE_EMAIL_UPDATES_TO_ALL: { emailUpdatesToAll: boolean };
    CHANGE_TRANSLATED_SUBJECT_AND_INVITES: { translatedSubject: string; translatedInvitesSent: string };
    /**
     * Not sent if another form was opened while the request was running.
     */
    CONFERENCE_CALL_SCHEDULED: { conferenceCall: ScheduledConference };
    /**
     * Carries the service's own refusal if there is one, otherwise a general message.
     */
    CONFERENCE_CALL_SCHEDULE_ERROR: { error: Failure };
    /**
     * Unlike the success above, this and its counterpart are sent whichever form is open by then.
     */
    SCHEDULING_API_REQUEST_STARTING: { requestType: 'CONFERENCE_CALL_SCHEDULED' };
    SCHEDULING_API_REQUEST_DONE: { requestType: 'CONFERENCE_CALL_SCHEDULED' };
  }
}

/**
 * The tuples are the arguments of the listeners: an empty one means that a listener reads the news
 * from the store.
 */
export interface SchedulingEvents extends StoreEvents {
  INIT_SCHEDULING_DETAILS: [];
  INIT_SCHEDULING_DETAILS_ERROR: [];
  CHANGE_RECURRING_SETTINGS: [];
  CHANGE_RECURRING_SETTINGS_ERROR: [error: MessageId];
  CHANGE_SECURITY_SETTINGS: [];
  CHANGE_SECURITY_SETTINGS_ERROR: [error: MessageId];
  CHANGE_PARTICIPANTS: [];
  SET_PARTICIPANTS_MODERATOR: [];
  CONFERENCE_CALL_SCHEDULED: [];
  /**
   * These two names differ from those of the actions, which say REQUEST where the events say
   * SCHEDULE.
   */
  SCHEDULING_API_SCHEDULE_STARTING: [];
  SCHEDULING_API_SCHEDULE_DONE: [];
}
