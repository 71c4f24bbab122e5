/*
 * Wraps what the service reports about participants in action objects and hands them to
 * `dispatch`, keeping no participant data here. `ParticipantStore` handles many of these types, so
 * the type strings and field names must stay in step with its handlers. The four connection
 * notices are passed through from a `ReconnectNotices` made when the module loads.
 */
import type { ConferenceMode } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import type { ReceivedParticipant } from './ParticipantRecord';
import type { ParticipantId, ParticipantRequestType } from './participantPayloads';
import { ReconnectNotices } from './ReconnectNotices';

/**
 * Taken off one instance, so the four work on the same object. They are called without it, and a
 * plain method reading `this` would find something else there.
 */
const { audioConnected, audioDisconnected, videoConnected, videoDisconnected } = new ReconnectNotices();

/** What the service tells about participants, as actions. */
export const ParticipantServerActions = {
  // `ParticipantStore` merges this list as it does an update, but then also checks whether the
  // viewer's own record is there, which is what marks it as loaded.
  receiveParticipants: (participants: readonly ReceivedParticipant[]) =>
    dispatch({ type: 'RECEIVE_PARTICIPANTS', participants }),
  updateParticipants: (participants: readonly ReceivedParticipant[]) =>
    dispatch({ type: 'UPDATE_PARTICIPANTS', participants }),
  receiveAttendees: (attendees: readonly ReceivedParticipant[]) =>
    dispatch({ type: 'RECEIVE_STREAMING_ATTENDEES', attendees }),
  receiveAttendeeCount: (count: number) => dispatch({ type: 'RECEIVE_ATTENDEE_COUNT', count }),
  receiveParticipantBlocked: (participantId: ParticipantId, blocked: boolean) =>
    dispatch({ type: 'RECEIVE_PARTICIPANT_BLOCKED', participantId, blocked }),
  receiveParticipantLeft: (participantId: ParticipantId) =>
    dispatch({ type: 'RECEIVE_PARTICIPANT_LEFT', participantId }),
  receiveParticipantKicked: (participantId: ParticipantId) =>
    dispatch({ type: 'RECEIVE_PARTICIPANT_KICKED', participantId }),
  currentParticipantJoinedAgain: () => dispatch({ type: 'CURRENT_PARTICIPANT_JOINED_AGAIN' }),
  roomFull: () => dispatch({ type: 'RECEIVE_ROOM_FULL' }),
  updateParticipantOnConferenceModeChange: (mode: ConferenceMode) =>
    dispatch({ type: 'UPDATE_PARTICIPANTS_ON_CONFERENCE_MODE_CHANGE', mode }),
  receiveUnmutePermission: (participant_id: number, permission: boolean) =>
    dispatch({ type: 'RECEIVE_UNMUTE_PERMISSION', participant_id, permission }),

  // `ParticipantStore` turns only 'updateName' into an event at the start; other request types
  // pass it without effect.
  requestStarting: (requestType: ParticipantRequestType) =>
    dispatch({ type: 'PARTICIPANT_API_REQUEST_STARTING', requestType }),
  requestDone: (requestType: ParticipantRequestType) =>
    dispatch({ type: 'PARTICIPANT_API_REQUEST_DONE', requestType }),

  closeBreakout: () => dispatch({ type: 'CLOSE_BREAKOUT' }),
  breakoutClosed: (breakoutId: number) => dispatch({ type: 'BREAKOUT_CLOSED', breakoutId }),
  breakoutHelpRequest: (breakout: unknown, person: unknown) =>
    dispatch({ type: 'BREAKOUT_HELP_REQUEST', data: { breakout, person } }),
  breakoutCancelHelpRequest: (breakoutId?: number) =>
    dispatch({ type: 'BREAKOUT_CANCEL_HELP_REQUEST', breakoutId }),

  audioConnected,
  audioDisconnected,
  videoConnected,
  videoDisconnected,
};
