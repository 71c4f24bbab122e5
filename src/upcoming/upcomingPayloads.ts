/*
 * Ties the names of requests, the events of the store and the payloads of actions together, so
 * that the compiler checks senders and listeners against each other. The table of request events
 * is the only value here; the request types and phase events are derived from it, and a new entry
 * there extends both. Actions carry data into dispatch, while the store's events tell listeners
 * what came of it.
 */
import type { StoreEvents } from '@/core/dispatcher';
import type { ReceivedUpcomingConference } from './UpcomingConferenceEntry';

/** What each request is called when it starts and when it has ended. */
export const UPCOMING_REQUEST_EVENTS = {
  GET_UPCOMING_CONFERENCES: [
    'GET_UPCOMING_CONFERENCES_REQUEST_STARTING',
    'GET_UPCOMING_CONFERENCES_REQUEST_DONE',
  ],
  END_CONFERENCE: ['END_UPCOMING_CONFERENCE_REQUEST_STARTING', 'END_UPCOMING_CONFERENCE_REQUEST_DONE'],
  CANCEL_CONFERENCE: [
    'CANCEL_UPCOMING_CONFERENCE_REQUEST_STARTING',
    'CANCEL_UPCOMING_CONFERENCE_REQUEST_DONE',
  ],
  CANCEL_CONFERENCE_SERIES: [
    'CANCEL_CONFERENCE_SERIES_REQUEST_STARTING',
    'CANCEL_CONFERENCE_SERIES_REQUEST_DONE',
  ],
} as const;
export type UpcomingRequestType = keyof typeof UPCOMING_REQUEST_EVENTS;
/**
 * Needs the `as const` above: without it the names would widen to `string`.
 */
type PhaseEvent = (typeof UPCOMING_REQUEST_EVENTS)[UpcomingRequestType][number];

/** The request that failed, and what it was about. */
export interface UpcomingFailure {
  readonly operation: UpcomingRequestType;
  readonly monthIndex?: number;
  readonly conferenceCallId?: number;
}

/** A month, or some meetings, must be asked for again. */
interface UpcomingNotice {
  /**
   * Counted as in the store, where the current month is `CURRENT_MONTH` and not 0.
   */
  readonly monthIdx: number;
  /**
   * Ids of meetings or of their series; a listener that shows one of them asks again, whatever its
   * month.
   */
  readonly conferenceCallIds?: readonly number[];
}

type PhaseEvents = { [event in PhaseEvent]: [monthIndex?: number] };
export interface UpcomingEvents extends StoreEvents, PhaseEvents {
  ERROR: [failure?: UpcomingFailure];
  END_CONFERENCE: [];
  CANCEL_CONFERENCE: [];
  /**
   * Shares its name with an action whose payload differs: `month` there, `monthIdx` here.
   */
  UPCOMING_CONFERENCES_UDPATED: [notice: UpcomingNotice];
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_UPCOMING_CONFERENCES: {
      upcomingConferences: readonly ReceivedUpcomingConference[];
      monthIndex: number;
    };
    RECEIVE_UPCOMING_CONFERENCES_ERROR: { monthIndex: number };
    /** Here months count from 0, the current one. */
    UPCOMING_CONFERENCES_UDPATED: { month: number; conferenceCallIds?: readonly number[] };
    END_CONFERENCE: { conferenceCallId: number };
    END_CONFERENCE_ERROR: { conferenceCallId: number };
    /**
     * May be the id of a series: then its meetings go in every month held, except one in progress.
     */
    CANCEL_CONFERENCE: { conferenceCallId: number };
    CANCEL_CONFERENCE_ERROR: { conferenceCallId: number; isSeries: boolean };
    UPCOMING_CONFERENCES_API_REQUEST_STARTING: { requestType: UpcomingRequestType; monthIndex?: number };
    UPCOMING_CONFERENCES_API_REQUEST_DONE: { requestType: UpcomingRequestType; monthIndex?: number };
  }
}
