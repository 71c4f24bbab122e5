import { dispatch, type Nothing, Store } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { RequestHelper, settle } from '@/core/requests';
import type { MessageId } from '@/locales';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    ONE_TIME_ACCESS_CODE_REQUEST_STARTING: { name: 'get' };
    ONE_TIME_ACCESS_CODE_REQUEST_DONE: { name: 'get' };
    RECEIVE_ONE_TIME_ACCESS_CODE: { id: string; number: string };
    RECEIVE_ONE_TIME_ACCESS_CODE_ERROR: { error: MessageId };
    DELETE_ONE_TIME_ACCESS_CODE: Nothing;
  }
}

interface CodeState {
  /** The id by which the service knows the code when the meeting is scheduled. */
  readonly id: string | null;
  readonly accessCode: string | null;
  readonly isLoading: boolean;
  /** The last request for a code failed: without one, the meeting can't be scheduled. */
  readonly hasFailed: boolean;
}

const NO_CODE: CodeState = { id: null, accessCode: null, isLoading: false, hasFailed: false };

/** The random access code of the meeting that is being planned. */
class OneTimeAccessCodes extends Store<CodeState> {
  protected override handlers = this.handle({
    ONE_TIME_ACCESS_CODE_REQUEST_STARTING: (state) =>
      void Object.assign(state, { isLoading: true, hasFailed: false }),
    ONE_TIME_ACCESS_CODE_REQUEST_DONE: (state) => void Object.assign(state, { isLoading: false }),
    RECEIVE_ONE_TIME_ACCESS_CODE: (state, { id, number }) =>
      void Object.assign(state, { id, accessCode: number }),
    RECEIVE_ONE_TIME_ACCESS_CODE_ERROR: (state, { error }, emit) => {
      state.hasFailed = true;
      emit('ERROR', error);
    },
    DELETE_ONE_TIME_ACCESS_CODE: (state) => void Object.assign(state, NO_CODE),
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, NO_CODE),
  });

  getId = () => this.state.id;
  getAccessCode = () => this.state.accessCode;
  isLoading = () => this.state.isLoading;
  hasFailed = () => this.state.hasFailed;
}

export const OneTimeAccessCodeStore = new OneTimeAccessCodes(NO_CODE);

export const OneTimeAccessCode = {
  /** Asks the service for a code, unless there is one already that no meeting has. */
  async get(): Promise<void> {
    if (OneTimeAccessCodeStore.getId() || OneTimeAccessCodeStore.isLoading()) return;
    await settle(
      () => RequestHelper.getJSON<{ encrypted_id: string; to_s: string }>('/conf/generate_onetime_pin'),
      {
        starting: () => dispatch({ type: 'ONE_TIME_ACCESS_CODE_REQUEST_STARTING', name: 'get' }),
        succeed: ({ encrypted_id: id, to_s: number }) =>
          dispatch({ type: 'RECEIVE_ONE_TIME_ACCESS_CODE', id, number }),
        fail(_, error) {
          sendError('api/OneTimeAccessCode#get', error);
          dispatch({ type: 'RECEIVE_ONE_TIME_ACCESS_CODE_ERROR', error: 'one_time_access_code.get.failed' });
        },
        done: () => dispatch({ type: 'ONE_TIME_ACCESS_CODE_REQUEST_DONE', name: 'get' }),
      },
    );
  },
  /** A code that was used, or isn't wanted any more, goes into no other meeting. */
  delete: () => dispatch({ type: 'DELETE_ONE_TIME_ACCESS_CODE' }),

  /** Another code in place of one that the service doesn't take any more. */
  renew() {
    OneTimeAccessCode.delete();
    return OneTimeAccessCode.get();
  },
};
