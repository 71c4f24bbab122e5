/*
 * Gives the types for what goes into the meeting store and what comes out of it. The payloads are
 * merged into the dispatcher's own interface, so a dispatched action is checked against its type
 * name; the events list the arguments that listeners receive. It is all types and leaves nothing
 * at run time.
 */
import type { E2eeDisableReason, InviteMethod } from '@/core/constants';
import type { Nothing, StoreEvents } from '@/core/dispatcher';
import type { ConferenceCallRecord } from './ConferenceCallRecord';

/**
 * A kind added here also needs an entry in the store's REQUEST_EVENTS, or that table no longer
 * compiles.
 */
export type ConferenceRequestType =
  | 'SHOW'
  | 'get'
  | 'addParticipants'
  | 'UPDATE_CONFERENCE_CALL_SETTINGS'
  | 'CHANGE_CONFERENCE_MODE'
  | 'CHANGE_CHAT_MODE'
  | 'referenceNumber';

/** The participant that an invitation made: the viewer's own telephone, for one. */
export interface AddedParticipant {
  readonly id: number;
  /**
   * Other fields are let through as unknown, so a reader has to narrow them before use.
   */
  readonly [field: string]: unknown;
}

/**
 * Declaration merging adds these entries to the existing interface instead of replacing it.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** A conference is about to be received: every in-call store starts it empty. */
    RESET_CONFERENCE_CALL_STORES: Nothing;
    /**
     * May be partial: the store lays the fields that come over those it holds.
     */
    RECEIVE_CONFERENCE_CALL: { conferenceCall: ConferenceCallRecord };
    RECEIVE_CONFERENCE_CALL_ERROR: { error: unknown };
    RECEIVE_WEBINAR_REGISTRATION_URL: { data: Pick<ConferenceCallRecord, 'webinar_registration_url'> };
    UPDATE_CONFERENCE_CALL_SETTINGS_ERROR: Nothing;
    ADD_PARTICIPANTS_SUCCESS: { method: InviteMethod; participant?: AddedParticipant | null };
    ADD_PARTICIPANTS_ERROR: { method: InviteMethod };
    /**
     * Kinds may nest: a chat change starts, runs a whole settings update, and only then is done.
     */
    CONFERENCE_CALL_API_REQUEST_STARTING: { requestType: ConferenceRequestType };
    CONFERENCE_CALL_API_REQUEST_DONE: { requestType: ConferenceRequestType };
    /** The viewer leaves. */
    CONFERENCE_CALL_EXIT: Nothing;
    RELOAD_CONFERENCE_CALL: Nothing;
    CONTROLS_VISIBILITY_CHANGED: { isVisible: boolean };
    SKIP_APP_DOWNLOAD_MODAL: Nothing;
    MAYBE_AUTO_CLOSE: Nothing;
    SKIP_JOIN_CHANGED: { skipJoin: boolean };
    SET_CONFERENCE_PRIMARY_DIAL_IN: { id: number };
    RECEIVE_DISABLE_E2EE: { data: E2eeDisableReason };
    VIDEO_CONFERENCE_E2EE_ENABLED: { e2eeEnabled: boolean };
    VIDEO_RECORDING_STOPPED_UNEXPECTEDLY: Nothing;
    START_RECORDING_REQUESTED: Nothing;
    I_AM_MODERATOR: Nothing;
    I_AM_NOT_MODERATOR: Nothing;
  }
}

export interface ConferenceCallEvents extends StoreEvents {
  /**
   * Emitted together with RECEIVE_CONFERENCE_CALL, just before it, when a push is accepted.
   */
  SHOW: [];
  RECEIVE_CONFERENCE_CALL: [];
  /** The spotlight is on another person now, or on nobody; carries who was in it. */
  spotlight_participant_changed: [previousId: number | null | undefined];
  RECEIVE_CONFERENCE_CALL_ERROR: [error: unknown];
  WEBINAR_REGISTRATION_URL_CHANGED: [];
  UPDATE_CONFERENCE_CALL_SETTINGS_ERROR: [];
  ADD_PARTICIPANTS_ERROR: [method: InviteMethod];
  ADD_PARTICIPANTS_SUCCESS: [method: InviteMethod];
  /**
   * Comes in place of ADD_PARTICIPANTS_SUCCESS, not in addition to it.
   */
  ADD_PARTICIPANTS_DIALOUT_SELF_SUCCESS: [participant: AddedParticipant];
  SHOW_STARTING: [];
  SHOW_DONE: [];
  CONFERENCE_CALL_API_GET_STARTING: [];
  CONFERENCE_CALL_API_GET_DONE: [];
  CONFERENCE_CALL_API_ADD_PARTICIPANTS_STARTING: [];
  CONFERENCE_CALL_API_ADD_PARTICIPANTS_DONE: [];
  /**
   * Belongs to settings updates; changes of the conference or chat mode have no start event of
   * their own.
   */
  CONFERENCE_CALL_API_UPDATE_STARTING: [];
  CONFERENCE_CALL_API_UPDATE_DONE: [];
  /** Any request has ended; the event of its kind follows. */
  CHANGE_DONE: [];
  /**
   * Tells of the end of that request; its start has no event.
   */
  referenceNumber: [];
  RECEIVE_DISABLE_E2EE: [reason: E2eeDisableReason];
  RELOAD_CONFERENCE_CALL: [];
  CONTROLS_VISIBILITY_CHANGED: [];
}
