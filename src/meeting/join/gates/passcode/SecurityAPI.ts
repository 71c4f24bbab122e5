/*
 * Sends the three requests by which a viewer may get in and reports each one as dispatched
 * actions. Every request goes through `ask`, which announces the start, then the outcome, then the
 * end. `SecurityStore` listens to these actions and keeps what follows from them, so callers
 * needn't wait for the promise or read its result.
 */
import { dispatch, type Nothing } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { RequestError, RequestHelper, settle } from '@/core/requests';
import { ConferenceCall } from '@/meeting/state';

export type SecurityRequestType =
  'requestPasscodeBypass' | 'validateSharedPasscode' | 'validateUniquePasscode';

/**
 * Adds these actions to the dispatcher's own type, so that `dispatch` and the store's handlers are
 * checked against the payloads.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    SECURITY_API_REQUEST_STARTING: { requestType: SecurityRequestType };
    SECURITY_API_REQUEST_DONE: { requestType: SecurityRequestType };
    /** The service lets the viewer in without a passcode. */
    BYPASS_PASSCODE_ALLOWED: Nothing;
    BYPASS_PASSCODE_DENIED: Nothing;
    VALIDATE_SHARED_PASSCODE_SUCCESS: Nothing;
    VALIDATE_SHARED_PASSCODE_ERROR: { status?: number };
    /** `personName`: whose passcode it is. */
    VALIDATE_UNIQUE_PASSCODE_SUCCESS: { personName: string };
    VALIDATE_UNIQUE_PASSCODE_ERROR: { status?: number };
  }
}

/** Makes a request and tells what became of it. A refusal is an answer; only what the service got wrong is reported. */
const ask = <T>(
  requestType: SecurityRequestType,
  send: () => Promise<T>,
  succeed: (answer: T) => void,
  fail: (status: number | undefined) => void,
) =>
  settle(send, {
    starting: () => dispatch({ type: 'SECURITY_API_REQUEST_STARTING', requestType }),
    succeed,
    fail(_, error) {
      // A failure that is no `RequestError`, such as a lost network, has no status. It is still
      // passed to `fail`, but not reported.
      const status = error instanceof RequestError ? error.status : undefined;
      fail(status);
      // A 403 for a wrong code goes unreported, a 502 is reported.
      if (status && status >= 500) sendError(`api/Security#${requestType}`, error);
    },
    done: () => dispatch({ type: 'SECURITY_API_REQUEST_DONE', requestType }),
  });

/**
 * A function, so that the id is read when a request is made and not when the module loads.
 */
const meetingId = () => ConferenceCall.get('id');

/** Shows the service that the viewer may come in. Nothing that the service says rejects. */
export const SecurityAPI = {
  // A denial carries no status: even a 502 counts as one, and the viewer is then asked for a
  // passcode.
  requestPasscodeBypass() {
    // An absent or empty parameter becomes `undefined` instead of an empty token.
    const recorder_token = RequestHelper.getQueryStringValue('recorder_token') || undefined;
    return ask(
      'requestPasscodeBypass',
      () => RequestHelper.getJSON('/conferences/bypass_passcode', { id: meetingId(), recorder_token }),
      () => dispatch({ type: 'BYPASS_PASSCODE_ALLOWED' }),
      () => dispatch({ type: 'BYPASS_PASSCODE_DENIED' }),
    );
  },

  validateSharedPasscode: (code: string) =>
    ask(
      'validateSharedPasscode',
      () => RequestHelper.getJSON('/conferences/validate_security_code', { id: meetingId(), code }),
      () => dispatch({ type: 'VALIDATE_SHARED_PASSCODE_SUCCESS' }),
      (status) => dispatch({ type: 'VALIDATE_SHARED_PASSCODE_ERROR', status }),
    ),

  validateUniquePasscode: (code: string) =>
    ask(
      'validateUniquePasscode',
      () =>
        RequestHelper.putJSON<{ person: { name: string } }>('/conferences/verify_unique_passcode', {
          id: meetingId(),
          code,
        }),
      ({ person }) => dispatch({ type: 'VALIDATE_UNIQUE_PASSCODE_SUCCESS', personName: person.name }),
      (status) => dispatch({ type: 'VALIDATE_UNIQUE_PASSCODE_ERROR', status }),
    ),
};
