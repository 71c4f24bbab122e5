import { HttpStatus } from '@/core/constants';
import type { StoreEvents } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { InCallStore } from '@/meeting/state';
import './SecurityAPI';

interface State {
  /** "allowed": the meeting only has to be fetched anew, with its key. "unreachable": that has failed. */
  readonly access: 'unknown' | 'refused' | 'allowed' | 'unreachable';
  readonly isChecking: boolean;
}

interface Events extends StoreEvents {
  /** Why the passcode didn't open the meeting. */
  ERROR: [reason: MessageId];
}

const INITIAL: State = { access: 'unknown', isChecking: false };

function reasonOf(status: number | undefined, wrongCode: MessageId): MessageId {
  if (status === HttpStatus.TOO_MANY_REQUESTS) return 'errors.rate_limited.generic';
  return status && status < 500 ? wrongCode : 'errors.generic_error';
}

/** Whether the viewer has shown that they may come in. */
class Security extends InCallStore<State, Events> {
  protected override handlers = this.handle({
    SECURITY_API_REQUEST_STARTING: (state) => {
      state.isChecking = true;
    },
    SECURITY_API_REQUEST_DONE: (state) => {
      state.isChecking = false;
    },
    BYPASS_PASSCODE_ALLOWED: allow,
    VALIDATE_SHARED_PASSCODE_SUCCESS: allow,
    VALIDATE_UNIQUE_PASSCODE_SUCCESS: allow,
    BYPASS_PASSCODE_DENIED: (state) => {
      state.access = 'refused';
    },
    RECEIVE_CONFERENCE_CALL_ERROR: (state) => {
      if (state.access === 'allowed') state.access = 'unreachable';
    },
    VALIDATE_SHARED_PASSCODE_ERROR: (_, { status }, emit) =>
      emit('ERROR', reasonOf(status, 'enter_shared_passcode.error.invalid_code')),
    VALIDATE_UNIQUE_PASSCODE_ERROR: (_, { status }, emit) =>
      emit('ERROR', reasonOf(status, 'enter_unique_passcode.error.invalid_code')),
  });

  getAccess = () => this.state.access;
  isChecking = () => this.state.isChecking;

  /** People who were let in and got no key all the same are asked, not fetched anew for ever. */
  protected override fresh(): State {
    return this.state.access === 'allowed' ? { access: 'refused', isChecking: false } : INITIAL;
  }
}

function allow(state: { access: State['access'] }): void {
  state.access = 'allowed';
}

export const SecurityStore = new Security(INITIAL);
