/*
 * Keeps the state of the meeting being planned and applies each dispatched payload to it, while
 * the questions about that state are answered by the inherited reader. Handlers change an immer
 * draft in place; some also emit an event for listeners, and the error handlers emit without
 * touching the form. Payloads come from the wizard's actions and the schedule request, but also
 * from the address book and from signing out, so that the selection follows contacts as they get
 * their ids and is emptied with the account.
 */
import { castDraft } from 'immer';
import { getInitialChatMode } from '@/core/features';
import { DEFAULT_RECURRING_SETTINGS } from '../recurrence';
import { hasSameMinutes, toQuarterHour } from './quarterHour';
import { SchedulingDetailsReader } from './SchedulingDetailsReader';
import { EMPTY_STATE } from './SchedulingForm';
import './schedulingPayloads';

/** The one form by which a meeting is planned. It is filled anew each time the wizard opens. */
class SchedulingDetails extends SchedulingDetailsReader {
  /**
   * The `void` in many handlers drops what Object.assign, push or splice return, because immer
   * takes a value returned from a recipe for a new state.
   */
  protected override handlers = this.handle({
    INIT_SCHEDULING_DETAILS: (state, { details }, emit) => {
      // Merges one level deep: a form in the details replaces the former form as a whole, and keys
      // that the details lack stay as they were.
      Object.assign(state, details);
      emit('INIT_SCHEDULING_DETAILS');
    },
    INIT_SCHEDULING_DETAILS_ERROR: (_, __, emit) => emit('INIT_SCHEDULING_DETAILS_ERROR'),

    CHANGE_SUBJECT: ({ form }, { subject }) => void Object.assign(form, { subject }),
    CHANGE_AGENDA: ({ form }, { agenda }) => void Object.assign(form, { agenda }),
    CHANGE_START_DATE_TIME: ({ form }, { startDateTime }) => {
      // Keeps an odd loaded time when only the day or hour changes: from 10:05, the next day's
      // 10:05 stays, whereas 11:01 has other minutes and becomes 11:15.
      form.startDateTime = hasSameMinutes(startDateTime, form.startDateTime)
        ? startDateTime
        : toQuarterHour(startDateTime);
    },
    // The instant in startDateTime doesn't move, but the day on which it falls can, and with it
    // whether the start fits a weekly series.
    CHANGE_TIME_ZONE: ({ form }, { timeZone }) => void Object.assign(form, { timeZone }),
    CHANGE_DURATION: ({ form }, { duration }) => void Object.assign(form, { duration }),

    CHANGE_RECURRING_SETTINGS: ({ form }, { recurringSettings }, emit) => {
      // castDraft changes the type only, so the form holds the very object that was dispatched.
      form.recurringSettings = castDraft(recurringSettings);
      emit('CHANGE_RECURRING_SETTINGS');
    },
    REMOVE_RECURRING_SETTINGS: ({ form }) => {
      // The defaults go in rather than null, since the reader asks for recurringSettings.type
      // without a check.
      form.recurringSettings = castDraft(DEFAULT_RECURRING_SETTINGS);
    },
    CHANGE_RECURRING_SETTINGS_ERROR: (_, { error }, emit) => emit('CHANGE_RECURRING_SETTINGS_ERROR', error),

    CHANGE_AUTO_RECORD: ({ form }, { autoRecord }) => void Object.assign(form, { autoRecord }),
    CHANGE_AUTO_STREAM: ({ form }, { autoStream }) => void Object.assign(form, { autoStream }),
    CHANGE_AUTO_TRANSCRIBE: ({ form }, { autoTranscribe }) => void Object.assign(form, { autoTranscribe }),
    CHANGE_AUTO_RECORD_TYPE: ({ form }, { autoRecordType }) => void Object.assign(form, { autoRecordType }),
    CHANGE_PUBLISH_PODCAST: ({ form }, { publishAsPodcast }) =>
      void Object.assign(form, { publishAsPodcast }),
    CHANGE_BROADCAST_STREAM_URL: ({ form }, { broadcastStreamUrl }) =>
      void Object.assign(form, { broadcastStreamUrl }),
    SET_PODCAST_STUDIO: ({ form }, { isPormielStudio }) => void Object.assign(form, { isPormielStudio }),
    CHANGE_ONLINE_MEETING: ({ form }, { onlineMeeting }) => void Object.assign(form, { onlineMeeting }),

    CHANGE_CONFERENCE_MODE: ({ form }, { conferenceMode }) => {
      form.conference_mode = conferenceMode;
      form.chat = getInitialChatMode(conferenceMode);
    },
    CHANGE_CHAT_MODE: ({ form }, { chatMode }) => void Object.assign(form, { chat: chatMode }),
    CHANGE_SECURITY_SETTINGS: ({ form }, settings, emit) => {
      // Payload and form name this field differently, so it can't be copied by Object.assign. The
      // three values change together because they were validated together.
      form.oneTimeAccessCodeChecked = settings.oneTimeAccessCodeEnabled;
      form.additionalSecurityType = settings.additionalSecurityType;
      form.sharedPasscode = settings.sharedPasscode;
      emit('CHANGE_SECURITY_SETTINGS');
    },
    CHANGE_SECURITY_SETTINGS_ERROR: (_, { error }, emit) => {
      // ERROR is also what a failed schedule request emits; the second event lets a listener tell
      // faults of the security settings apart.
      emit('ERROR', error);
      emit('CHANGE_SECURITY_SETTINGS_ERROR', error);
    },

    NEW_POLL: ({ form }, { newPoll }) => {
      // A single poll goes to the end, which leaves the places of the others valid.
      form.polls = castDraft(Array.isArray(newPoll) ? [...newPoll] : [...form.polls, newPoll]);
    },
    UPDATE_POLL: ({ form }, { poll, id }) => {
      form.polls[id] = castDraft(poll);
    },
    // Later polls move up by one, so a place remembered from before is out of date. The index has
    // to be a real one: splice would take -1 for the last poll.
    DELETE_POLL: ({ form }, { id }) => void form.polls.splice(id, 1),
    CHANGE_REGISTRATION_QUESTION: ({ form }, { registrationQuestionIDs }) => {
      form.registrationQuestions = [...registrationQuestionIDs];
    },
    CHANGE_WEBINAR_OPTIONS: ({ form }, { option, value }) => {
      form.webinarOptions[option] = value;
    },
    CHANGE_REQUIRE_REGISTRATION: ({ form }, { requireRegistration }) =>
      void Object.assign(form, { requireRegistration }),
    CHANGE_SKIP_DIALIN_NUMBER: ({ form }, { skipDialInNumber }) =>
      void Object.assign(form, { skipDialInNumber }),

    CHANGE_PARTICIPANTS: (state, { participants }, emit) => {
      // The loaded list and the lookups use texts, and includes compares strictly, so [2, 4]
      // becomes ['2', '4'].
      state.participants = participants.map(String);
      emit('CHANGE_PARTICIPANTS');
    },
    SET_PARTICIPANTS_MODERATOR: (state, { participantsToBeModerator }, emit) => {
      state.participantsToBeModerator = participantsToBeModerator.map(String);
      emit('SET_PARTICIPANTS_MODERATOR');
    },
    // Guests invited while their contact was still being created are known by its number from now on.
    CREATE_CONTACT: (state, { contact: { id, _uuid } }) => {
      const known = (one: string) => (one === _uuid ? String(id) : one);
      state.participants = state.participants.map(known);
      // Moderators are a separate list and need the same exchange; under the old id they would be
      // filtered out of the request.
      state.participantsToBeModerator = state.participantsToBeModerator.map(known);
    },
    CREATE_CONTACT_ERROR: (state, { contact }) => {
      // Without a contact in the payload there is nobody to take off.
      if (contact) state.participants = state.participants.filter((id) => id !== contact._uuid);
    },
    CHANGE_TOLL_FREE: ({ form }, { tollFree }) => void Object.assign(form, { tollFree }),
    // Doesn't look for duplicates: an id added twice is listed twice, and removing it takes out
    // both.
    ADD_DIAL_IN_NUMBER: (state, { dialInNumberId }) => void state.dialInNumbers.push(Number(dialInNumberId)),
    REMOVE_DIAL_IN_NUMBER: (state, { dialInNumberId }) => {
      state.dialInNumbers = state.dialInNumbers.filter((id) => id !== Number(dialInNumberId));
    },

    CHANGE_EMAIL_UPDATES_TO_ALL: ({ form }, { emailUpdatesToAll }) =>
      void Object.assign(form, { emailUpdatesToAll }),
    CHANGE_TRANSLATED_SUBJECT_AND_INVITES: ({ form }, { translatedSubject, translatedInvitesSent }) =>
      void Object.assign(form, { translatedSubject, translatedInvitesSent }),
    CONFERENCE_CALL_SCHEDULED: ({ form }, { conferenceCall }, emit) => {
      // The loaded guests and the original meeting stay untouched, because the message about sent
      // invitations still compares with them after the answer.
      form.scheduledConference = castDraft(conferenceCall);
      emit('CONFERENCE_CALL_SCHEDULED');
    },
    CONFERENCE_CALL_SCHEDULE_ERROR: (_, { error }, emit) => emit('ERROR', error),
    // Listeners subscribe to the names with SCHEDULE in them, which differ from those of the
    // payloads.
    SCHEDULING_API_REQUEST_STARTING: (_, __, emit) => emit('SCHEDULING_API_SCHEDULE_STARTING'),
    SCHEDULING_API_REQUEST_DONE: (_, __, emit) => emit('SCHEDULING_API_SCHEDULE_DONE'),

    // EMPTY_STATE has every key of the state, so the form, the lists and isReady all go back to
    // their beginnings.
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, EMPTY_STATE),
  });
}

export const SchedulingDetailsStore = new SchedulingDetails(EMPTY_STATE);
