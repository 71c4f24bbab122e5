import type { ListedPerson } from '@/addressbook';
import { AdditionalSecurityType, type ChatMode, type ConferenceMode, RecordType } from '@/core/constants';
import type { PollQuestion } from '@/meeting/polls';
import { DEFAULT_RECURRING_SETTINGS, type RecurringSettings } from '../recurrence';
import type { ScheduledConference, WebinarOptions } from './ScheduledConference';

/** Everything that people fill in to plan a meeting. */
export interface SchedulingForm {
  /** What is being edited or copied; null for a new meeting. */
  readonly originalConferenceCall: ScheduledConference | null;
  /** The loaded meeting is only a pattern: what comes of it is a new one. */
  readonly isCopy: boolean;
  readonly isWebinar: boolean;
  readonly subject: string;
  /** What a new meeting is called until somebody says otherwise. */
  readonly usualSubject: string;
  readonly agenda: string;
  /** An instant in milliseconds. What people choose lies on a quarter hour; a loaded one stays as it is. */
  readonly startDateTime: number;
  /** Where the organizer reads the clock. */
  readonly timeZone: string;
  /** Minutes. */
  readonly duration: number;
  readonly recurringSettings: RecurringSettings;

  readonly autoRecord: boolean;
  readonly autoStream: boolean;
  readonly autoTranscribe: boolean;
  readonly autoRecordType: RecordType;
  readonly publishAsPodcast: boolean;
  readonly broadcastStreamUrl: string;

  readonly conference_mode: ConferenceMode | undefined;
  /** Unset, the meeting keeps what it has. */
  readonly chat: ChatMode | undefined;

  /** The meeting gets a code of its own instead of its host's. */
  readonly oneTimeAccessCodeChecked: boolean;
  readonly additionalSecurityType: AdditionalSecurityType;
  readonly sharedPasscode: string | null;

  /** Toll-free and other paid numbers are offered. */
  readonly tollFree: boolean;
  readonly polls: readonly PollQuestion[];
  /** Visitors of a webinar register before they can watch. */
  readonly requireRegistration: boolean;
  readonly registrationQuestions: readonly number[];
  readonly webinarOptions: WebinarOptions;
  /** A webinar's invitations name no telephone numbers. */
  readonly skipDialInNumber: boolean;

  readonly showId: number | undefined;
  /** Names the show in the address of its listeners' page. */
  readonly showSlug: string | undefined;
  readonly showName: string | undefined;
  readonly isPormielStudio: boolean;
  readonly onlineMeeting: unknown;
  /** An edit is mailed to everybody, not only to those who were added or removed. */
  readonly emailUpdatesToAll: boolean;

  /** What the request sends; saved when people press "Schedule". */
  readonly translatedSubject: string;
  readonly translatedInvitesSent: string;
  /** The service's answer. */
  readonly scheduledConference: ScheduledConference | null;
}

export const EMPTY_FORM: SchedulingForm = {
  originalConferenceCall: null,
  isCopy: false,
  isWebinar: false,
  subject: '',
  usualSubject: '',
  agenda: '',
  startDateTime: 0,
  timeZone: 'UTC',
  duration: 60,
  recurringSettings: DEFAULT_RECURRING_SETTINGS,
  autoRecord: false,
  autoStream: false,
  autoTranscribe: false,
  autoRecordType: RecordType.AUDIO,
  publishAsPodcast: false,
  broadcastStreamUrl: '',
  conference_mode: undefined,
  chat: undefined,
  oneTimeAccessCodeChecked: false,
  additionalSecurityType: AdditionalSecurityType.NONE,
  sharedPasscode: null,
  tollFree: false,
  polls: [],
  requireRegistration: false,
  registrationQuestions: [],
  webinarOptions: {},
  skipDialInNumber: false,
  showId: undefined,
  showSlug: undefined,
  showName: undefined,
  isPormielStudio: false,
  onlineMeeting: undefined,
  emailUpdatesToAll: false,
  translatedSubject: '',
  translatedInvitesSent: '',
  scheduledConference: null,
};

/** The form, and the lists beside it. Ids of contacts are texts of digits. */
export interface SchedulingState {
  /** False until the form was filled for the first time. */
  readonly isReady: boolean;
  readonly form: SchedulingForm;
  readonly participants: readonly string[];
  /** The people whom the meeting had when it was loaded. */
  readonly loadedParticipants: readonly string[];
  /** People among them who have left the address book since they were invited. They come all the same. */
  readonly formerContacts: readonly ListedPerson[];
  readonly participantsToBeModerator: readonly string[];
  /** Ids of the list of dial-in numbers, in the order in which they were chosen. */
  readonly dialInNumbers: readonly number[];
}

export const EMPTY_STATE: SchedulingState = {
  isReady: false,
  form: EMPTY_FORM,
  participants: [],
  loadedParticipants: [],
  formerContacts: [],
  participantsToBeModerator: [],
  dialInNumbers: [],
};
