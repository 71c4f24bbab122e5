import { fromAbsolute, toCalendarDate } from '@internationalized/date';
import { ContactStore, type ListedPerson } from '@/addressbook';
import { Store } from '@/core/dispatcher';
import { validateWebsiteURL } from '@/core/validation';
import { DialInNumbersStore } from '@/dial-in-numbers';
import { Account } from '@/session/account';
import type { Say } from '@/ui/text';
import { describeRecurrence, fitsRecurrence, type RecurringSettings } from '../recurrence';
import type { SchedulingForm, SchedulingState } from './SchedulingForm';
import { asText, durationOf, minutesBetween, recurrenceOf, startOf } from './scheduledAs';
import type { SchedulingEvents } from './schedulingPayloads';

/** Contacts that the service doesn't know yet have a text of letters for an id. */
const isStored = (id: string) => /^\d+$/.test(id);

/** What screens and the request read from the form. */
export abstract class SchedulingDetailsReader extends Store<SchedulingState, SchedulingEvents> {
  get = <K extends keyof SchedulingForm>(key: K): SchedulingForm[K] => this.state.form[key];
  /** The same object until something is different. */
  getState = () => this.state;
  isReady = () => this.state.isReady;

  /** A copy is a new meeting. */
  isEditing = () => this.state.form.originalConferenceCall !== null && !this.state.form.isCopy;
  isRecurring = () => this.get('recurringSettings').type === 'recurring';
  /** One meeting of a series is edited, and the others stay as they are. */
  isOccurrence = () => {
    const { originalConferenceCall: original } = this.state.form;
    return this.isEditing() && original !== null && original.id !== original.master_id;
  };
  isMasterCall = () => !this.isOccurrence();
  /** What is planned here comes again: not just one meeting of a series. */
  isSeries = () => this.isRecurring() && this.isMasterCall();
  canEditRecurringSettings = () => this.isMasterCall();
  allowRemovingRecurringSettings = () => this.isRecurring() && !this.isEditing();
  getRecurringDescription = (say: Say) => describeRecurrence(say, this.get('recurringSettings'));

  isSubjectValid = () => this.get('subject') !== '';
  isAgendaBlank = () => this.get('agenda').trim() === '';
  isBroadcastStreamUrlValid = (url = this.get('broadcastStreamUrl')) =>
    !validateWebsiteURL(url, { optionalProtocol: false, optionalPath: false });
  getEndDateTime = () => this.get('startDateTime') + this.get('duration') * 60_000;

  /** Whether a meeting can begin then: it fits the series, and isn't over before it was planned. */
  isStartDateTimeValid = (start = this.get('startDateTime'), now = Date.now()): boolean => {
    if (!start) return false;
    const { timeZone, originalConferenceCall: original, recurringSettings } = this.state.form;
    const dayOf = (moment: number) => toCalendarDate(fromAbsolute(moment, timeZone));
    if (this.isOccurrence()) {
      // The day of a series' start counts, not its hour: the first meeting can be moved to an earlier one too.
      const seriesStart = Date.parse(original?.call_schedule?.start_date ?? '');
      if (seriesStart && dayOf(start).compare(dayOf(seriesStart)) < 0) return false;
    } else if (this.isRecurring()) {
      if (!fitsRecurrence(recurringSettings, dayOf(start))) return false;
      if (this.isEditing()) return true;
    }
    return start >= now;
  };

  /** A person who was chosen: a contact, or one who was that when they were invited. */
  findPerson = (id: string): ListedPerson | undefined =>
    ContactStore.find(id) ?? ContactStore.findCreated(id) ?? this.findFormerContact(id);
  findFormerContact = (id: unknown) => this.state.formerContacts.find((one) => one.id === String(id));
  /** Selected people who can be sent to the service. */
  getParticipants = () => this.state.participants.filter((id) => isStored(id) && ContactStore.find(id));
  /** Everybody who was chosen, also contacts that are still being created. */
  getSelectedParticipants = () => this.state.participants;
  hasPendingParticipants = () => this.state.participants.some((id) => !isStored(id));
  getRemovedParticipants = () =>
    this.state.loadedParticipants.filter((id) => !this.state.participants.includes(id));
  getNewlyAddedParticipants = () =>
    this.getParticipants().filter((id) => !this.state.loadedParticipants.includes(id));
  getParticipantsToBeModerator = () =>
    this.state.participantsToBeModerator.filter((id) => isStored(id) && ContactStore.find(id));
  getParticipantNamesAndRoles = () =>
    this.state.participants.flatMap((id) => {
      const participantNames = this.findPerson(id)?.name;
      const toBeModerator = this.state.participantsToBeModerator.includes(id);
      return participantNames ? { id, participantNames, toBeModerator } : [];
    });

  getSelectedDialInIDs = () => this.state.dialInNumbers;
  getFormattedDialInNumbers = () =>
    this.state.dialInNumbers.map((id) => DialInNumbersStore.getFormattedLocationAndInternationalNumber(id));

  /** People are asked whom to write to when nothing but the list of guests is different. */
  mustConfirmInvites = () =>
    Boolean(Account.get('calendar_invites')) &&
    this.isEditing() &&
    !this.detailsChanged() &&
    (this.getRemovedParticipants().length > 0 || this.getNewlyAddedParticipants().length > 0);

  /** What was mailed to whom. True only once the service has answered. */
  getInvitationsSentMessage = (say: Say): string => {
    const newInvites = this.getNewlyAddedParticipants().length;
    const isForAll = this.get('scheduledConference')?.updates_sent ?? false;
    const all = this.state.participants.filter((id) => this.findPerson(id));
    const updatedInvites = isForAll ? all.length - newInvites : 0;
    if (newInvites + updatedInvites === 0) return '';
    const type = say(
      `schedule.complete.invite_type.${Account.get('calendar_invites') ? 'calendar' : 'email'}`,
    );
    const values = { type, newInvites, updatedInvites };
    if (!this.isEditing()) return say('schedule.complete.invites_sent_new_conference', values);
    if (updatedInvites === 0) return say('schedule.complete.invites_new_only', values);
    if (newInvites === 0) return say('schedule.complete.invites_updated_only', values);
    return say('schedule.complete.invites_new_and_updated', values);
  };

  /** Whether guests have to be told more than who else comes. */
  detailsChanged = (): boolean => {
    const { originalConferenceCall: original, ...form } = this.state.form;
    if (!original || form.isCopy) return true;
    return (
      form.subject !== asText(original.subject) ||
      form.agenda !== asText(original.agenda) ||
      minutesBetween(startOf(original), form.startDateTime) !== 0 ||
      form.duration !== durationOf(original) ||
      !isSamePattern(form.recurringSettings, recurrenceOf(original))
    );
  };
}

const sameDays = (a: readonly string[] = [], b: readonly string[] = []) =>
  a.length === b.length && a.every((day) => b.includes(day));

/** Compares what the period uses. A series that only goes on for longer is the same to its guests. */
function isSamePattern(a: RecurringSettings, b: RecurringSettings): boolean {
  if (a.type !== b.type) return false;
  if (a.type === 'once') return true;
  if (a.period !== b.period || a.ending.mode !== b.ending.mode) return false;
  if (a.period === 'daily')
    return a.daily.mode === b.daily.mode && (a.daily.mode === 'weekday' || a.daily.every === b.daily.every);
  if (a.period === 'weekly') return a.weekly.every === b.weekly.every && sameDays(a.weekly.day, b.weekly.day);
  const [x, y] = [a.monthly, b.monthly];
  if (x.mode !== y.mode) return false;
  return x.mode === 'day_month'
    ? x.day === y.day && x.every_n_months === y.every_n_months
    : x.nth_day_of_month === y.nth_day_of_month &&
        x.day_of_month === y.day_of_month &&
        x.n_months === y.n_months;
}
