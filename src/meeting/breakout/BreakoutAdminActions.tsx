import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { isRefusal, type Outcome, RequestHelper, settle } from '@/core/requests';
import { saveMultiCameraList } from '@/meeting/state';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import type { BreakoutRoom } from './BreakoutRoom';
import './BreakoutStore';

type Id = number | null | undefined;

/** One request about the rooms of a meeting. Each names the main meeting, also from within a room. */
function ask<T>(
  operation: string,
  send: () => Promise<T>,
  succeed?: (answer: T) => unknown,
): Promise<Outcome<T>> {
  return settle(send, {
    succeed,
    // what the service refuses, people read: it is no fault of this page
    fail: (_, error) => isRefusal(error) || sendError(`api/BreakoutAdmin#${operation}`, error),
  });
}
const post = <T,>(primary: Id, path: string, body: object) =>
  RequestHelper.postJSON<T>(`/breakout_admin/${primary}/${path}`, body);

const receive = (rooms: readonly BreakoutRoom[]) => dispatch({ type: 'BREAKOUT_ROOMS_RECEIVED', rooms });

/** Buttons without a place for an error say it so. */
async function orTell<T>(outcome: Promise<Outcome<T>>): Promise<Outcome<T>> {
  const answer = await outcome;
  if (answer.error) Toasts.error(<Text id="participant_list.no_effect" />);
  return answer;
}

/** Splits the meeting into rooms, and has everybody back. */
export const BreakoutAdminActions = {
  loadRooms: (primary: Id) =>
    ask('index', () => RequestHelper.getJSON<readonly BreakoutRoom[]>(`/breakout_admin/${primary}`), receive),

  /** Opens the new rooms, and asks people to where the plan has them. */
  submitDraft: (rooms: readonly BreakoutRoom[], primary: Id) =>
    ask(
      'createOrUpdate',
      () => post<readonly BreakoutRoom[]>(primary, 'create_or_update', { rooms }),
      receive,
    ),

  requestHelp: (primary: Id, breakout: Id, person: Id) =>
    orTell(
      ask(
        'requestHelp',
        () => post(primary, 'request_help', { breakout_conference_call_id: breakout, person_id: person }),
        () => dispatch({ type: 'BREAKOUT_HELP_REQUESTED' }),
      ),
    ),
  cancelRequestHelp: (primary: Id) =>
    orTell(
      ask(
        'cancelRequestHelp',
        () => RequestHelper.getJSON(`/breakout_admin/${primary}/cancel_request_help`),
        () => dispatch({ type: 'BREAKOUT_HELP_REQUEST_CANCELLED' }),
      ),
    ),

  /** Closes all rooms in a minute, or at once the one for two that the viewer sits in. */
  closeAll: (primary: Id, breakout: Id = null, instant = false) =>
    orTell(
      ask(
        'closeAll',
        () =>
          post(primary, 'close_all', { breakout_conference_call_id: breakout, instant_breakout: instant }),
        () => dispatch({ type: 'ALL_ROOMS_CLOSING' }),
      ),
    ),

  /** Says something in the chat of every room. */
  writeToAll: (primary: Id, content: string) =>
    ask('writeToAll', () => post(primary, 'message', { content })),

  /** Sends people whom a moderator has looked at to the others, or back in front of the door. */
  sendOthersToPrimary: (primary: Id, breakout: Id, allow = false) =>
    orTell(
      ask(
        'sendOthersToPrimary',
        () =>
          post(primary, 'send_others_to_primary', {
            breakout_conference_call_id: breakout,
            waiting_room_allow: allow,
          }),
        () => dispatch({ type: 'SENDING_OTHERS_TO_PRIMARY' }),
      ),
    ),

  /** Opens a room for the viewer and one other person; the service then takes both there. */
  oneOnOne: (primary: Id, breakout: Id, person: Id) =>
    orTell(
      ask(
        'oneOnOne',
        () => post(primary, 'one_on_one', { breakout_conference_call_id: breakout, person_id: person }),
        () => dispatch({ type: 'ONE_ON_ONE' }),
      ),
    ),

  saveMultiCameraList,
};
