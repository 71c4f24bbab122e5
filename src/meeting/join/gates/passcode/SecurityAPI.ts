import { dispatch, type Nothing } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { RequestError, RequestHelper } from '@/core/requests';
import { ConferenceCall } from '@/meeting/state';

export type SecurityRequestType =
  'requestPasscodeBypass' | 'validateSharedPasscode' | 'validateUniquePasscode';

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
async function ask(
  requestType: SecurityRequestType,
  request: () => Promise<void>,
  onFailure: (status: number | undefined) => void,
): Promise<void> {
  dispatch({ type: 'SECURITY_API_REQUEST_STARTING', requestType });
  try {
    await request();
  } catch (error) {
    const status = error instanceof RequestError ? error.status : undefined;
    onFailure(status);
    if (status && status >= 500) sendError(`api/Security#${requestType}`, error);
  }
  dispatch({ type: 'SECURITY_API_REQUEST_DONE', requestType });
}

const meetingId = () => ConferenceCall.get('id');

/** Shows the service that the viewer may come in. Nothing here rejects. */
export const SecurityAPI = {
  requestPasscodeBypass: () =>
    ask(
      'requestPasscodeBypass',
      async () => {
        const recorder_token = RequestHelper.getQueryStringValue('recorder_token') || undefined;
        await RequestHelper.getJSON('/conferences/bypass_passcode', { id: meetingId(), recorder_token });
        dispatch({ type: 'BYPASS_PASSCODE_ALLOWED' });
      },
      () => dispatch({ type: 'BYPASS_PASSCODE_DENIED' }),
    ),

  validateSharedPasscode: (code: string) =>
    ask(
      'validateSharedPasscode',
      async () => {
        await RequestHelper.getJSON('/conferences/validate_security_code', { id: meetingId(), code });
        dispatch({ type: 'VALIDATE_SHARED_PASSCODE_SUCCESS' });
      },
      (status) => dispatch({ type: 'VALIDATE_SHARED_PASSCODE_ERROR', status }),
    ),

  validateUniquePasscode: (code: string) =>
    ask(
      'validateUniquePasscode',
      async () => {
        const { person } = await RequestHelper.putJSON<{ person: { name: string } }>(
          '/conferences/verify_unique_passcode',
          { id: meetingId(), code },
        );
        dispatch({ type: 'VALIDATE_UNIQUE_PASSCODE_SUCCESS', personName: person.name });
      },
      (status) => dispatch({ type: 'VALIDATE_UNIQUE_PASSCODE_ERROR', status }),
    ),
};
