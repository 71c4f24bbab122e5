/*
 * Holds the page's account and changes it in answer to dispatched actions. An account that arrives
 * is first compared by id with the held one: the same person's is merged, while another's either
 * replaces the record, on a sign-in or a fresh load, or is refused, when it claims to be a saved
 * change. After that the handlers emit the events that screens listen to. Receiving an account
 * also tells the request helper, the error reporter and analytics whose page this is, so those
 * follow the record.
 */
import { castDraft, type Draft } from 'immer';
import { LocalKeys, SessionKeys } from '@/core/constants';
import { Dispatcher, type Emit, type StoreEvents } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { Platform } from '@/core/platform';
import { mergeRecord } from '@/core/records';
import { RequestHelper } from '@/core/requests';
import { Analytics } from '@/session/analytics';
import type { AccountEvents } from './AccountEvents';
import { AccountReader, type AccountState } from './AccountReader';
import type { AccountRecord } from './AccountRecord';
import type { AccountError, RedirectTarget } from './accountActionPayloads';
import { ACCOUNT_REQUEST_EVENTS } from './accountRequests';

type Tell = Emit<AccountEvents & StoreEvents>;

const GUEST: AccountRecord = {};

/** The one account of the page. An empty record is a guest: a normal, loaded state. */
export class AccountStore extends AccountReader {
  /**
   * The dispatcher can be passed in, which lets each test run a store apart from the shared one.
   */
  constructor(dispatcher = Dispatcher) {
    super({ record: GUEST, loaded: false, redirectTo: undefined }, dispatcher);
  }

  /**
   * Leaves the state alone: a failed request doesn't touch the held account.
   */
  readonly #failed = (_: unknown, { error }: { error?: AccountError }, emit: Tell) => emit('ERROR', error);
  readonly #saved = (state: Draft<AccountState>, { account }: { account: AccountRecord }, emit: Tell) => {
    // An answer about somebody else says nothing about the page's own account, least of all that it was saved.
    if (this.isForeign(account)) return emit('ERROR', 'errors.generic_error');
    this.#update(state, account);
    emit('UPDATE');
  };

  /**
   * Fields are initialised from top to bottom, and this one reads `#failed` and `#saved` at once,
   * so both must stay above it. `#isOurs` and `isForeign` may stand below, because they are read
   * only when an action is handled.
   */
  protected override handlers = this.handle({
    RECEIVE_ACCOUNT: (state, { account, redirectTo }) => this.#receive(state, account, redirectTo),
    ACCOUNT_SIGN_IN: (state, action, emit) => {
      this.#receive(state, action.account, action.redirectTo);
      emit('SIGN_IN_EVENT', action);
    },
    ACCOUNT_OTP_CONFIRM: (state, action, emit) => {
      // The flag is dropped so that the record stops counting as a guest's, and so that `#receive`
      // passes the id on to the request helper. While the code was owed nothing held counted as
      // ours, so this answer replaces the record instead of being merged, and the old flag goes
      // with it.
      const { otp_required: _, ...account } = action.account;
      this.#receive(state, account, action.redirectTo);
      emit('SIGN_IN_EVENT', action);
    },
    ACCOUNT_SIGN_OUT: (state, _, emit) => {
      RequestHelper.setAccountId(undefined);
      // `loaded` stays true: a guest is a known state, and `get` must go on answering.
      Object.assign(state, { record: GUEST, redirectTo: undefined });
      emit('SIGN_OUT_EVENT');
    },
    ACCOUNT_RESET: (state) => {
      RequestHelper.setAccountId(undefined);
      // Back to the store's initial state, unlike a sign-out, which leaves a loaded guest.
      Object.assign(state, this.initial);
    },

    UPDATE_ACCOUNT: this.#saved,
    UPDATED_ACCESS_CODE: this.#saved,
    UPDATED_MODERATOR_PIN: this.#saved,
    UPDATED_CALL_ME_NUMBER: this.#saved,
    CHANGE_CONFERENCE_INVITES: this.#saved,
    UPDATE_ACCOUNT_SECURITY: this.#saved,
    UPDATED_PASSWORD: this.#saved,
    // The answer takes the place of the whole record, so the stricter `#isOurs` is asked: an
    // answer without an id, which `isForeign` would let pass, is refused here.
    UPDATED_PRIMARY_DIAL_IN_NUMBER: (state, { account }, emit) => {
      if (!this.#isOurs(account)) return emit('ERROR', 'errors.generic_error');
      state.record = castDraft(account);
      emit('UPDATE');
    },
    UPDATE_ACCOUNT_AVATAR: (state, { account }, emit) => {
      this.#update(state, account);
      emit('UPDATE_ACCOUNT_AVATAR');
    },
    ACCOUNT_RESET_PASSWORD: (_, { message }, emit) =>
      // Nothing changed, but the form that asked for the mail reads the service's answer here.
      (emit as (event: 'CHANGE', message: string) => void)('CHANGE', message),
    RECEIVE_ACCOUNT_DOMAINS: (_, { email, domains }, emit) => emit('RECEIVE_ACCOUNT_DOMAINS', email, domains),
    ACCOUNT_VERIFY_PIN: (_state, _action, emit) => emit('ACCOUNT_VERIFY_PIN'),
    ACCOUNT_VALIDATE_PUBLIC_USERNAME: (_state, _action, emit) => emit('ACCOUNT_VALIDATE_PUBLIC_USERNAME'),

    LOAD_ACCOUNT_ERROR: (_, { error }, emit) => emit('LOAD_ERROR_EVENT', error),
    RECEIVE_ACCOUNT_ERROR: this.#failed,
    UPDATE_ACCOUNT_ERROR: this.#failed,
    LOGIN_FAILED: this.#failed,
    UPDATE_PASSWORD_FAILED: this.#failed,
    ACCOUNT_SIGN_OUT_FAILED: this.#failed,
    ACCOUNT_RESET_PASSWORD_FAILED: this.#failed,
    UPDATE_ACCOUNT_SECURITY_ERROR: this.#failed,
    UPDATE_ACCESS_CODE_FAILED: (_state, _action, emit) => emit('ERROR'),
    UPDATE_MODERATOR_PIN_FAILED: (_state, _action, emit) => emit('ERROR'),
    CHANGE_CONFERENCE_INVITES_FAILED: (_state, _action, emit) => emit('ERROR'),
    DELETE_ACCOUNT_ERROR: (_state, _action, emit) => emit('ERROR', 'errors.account.delete'),
    // For this and the next four, the event has the same name as the action, so `type` serves as
    // both.
    UPDATE_ACCOUNT_AVATAR_ERROR: (_, { type, error }, emit) => emit(type, error),
    ACCOUNT_VERIFY_PIN_FAILED: (_, { type, error }, emit) => emit(type, error),
    ACCOUNT_VALIDATE_PUBLIC_USERNAME_ERROR: (_, { type, error }, emit) => emit(type, error),
    ACCOUNT_RESET_PASSWORD_CHANGE_FAILED: (_, { type, error }, emit) => emit(type, error),
    ACCOUNT_CREATE_PASSWORD_FAILED: (_, { type, error }, emit) => emit(type, error),

    ACCOUNT_API_REQUEST_STARTING: (_, { requestType }, emit) => {
      // A request type without an entry, or without a name for this phase, is passed over
      // silently.
      const event = ACCOUNT_REQUEST_EVENTS[requestType]?.[0];
      if (event) emit(event);
    },
    ACCOUNT_API_REQUEST_DONE: (_, { requestType, params }, emit) => {
      const event = ACCOUNT_REQUEST_EVENTS[requestType]?.[1];
      if (event) emit(event, params ?? {});
    },
  });

  /** An answer about one person never mixes with what was held about another, or before the sign-in. */
  #isOurs = (account: AccountRecord | null | undefined) =>
    !this.isGuest() && account?.id !== undefined && account.id === this.state.record.id;

  /**
   * An answer without an id is never foreign. With account 1 held, { id: 2 } is foreign and { id:
   * 1 } isn't; once that person has signed out, { id: 1 } is foreign too, because a guest owns no
   * account.
   */
  isForeign = (account: AccountRecord | null | undefined) =>
    account?.id !== undefined && !this.#isOurs(account);

  #receive(
    state: Draft<AccountState>,
    account: AccountRecord | null | undefined,
    redirectTo: RedirectTarget | false | undefined,
  ): void {
    const answer = account ?? GUEST;
    // Merging starts from the held record, so an answer without news can leave it as it was and
    // cause no CHANGE.
    const record = this.#isOurs(answer) ? mergeRecord(this.state.record, answer) : answer;
    Object.assign(state, { record, redirectTo, loaded: true });
    errorReporter.set_account_id(answer.id);
    // While the code is owed, requests go out without an account id.
    RequestHelper.setAccountId(answer.otp_required ? undefined : answer.id);
    if (record.id === undefined) {
      // Somebody has signed out: the next person finds nothing of what was begun.
      Platform.clearSessionValue(SessionKeys.CHAT_DRAFTS);
      return;
    }
    Analytics.setUserId(record.id);
    // The next start of the phone app comes back to the company that the person signed in to.
    if (Platform.isPhoneShell())
      Platform.setLocalValue(LocalKeys.PERSISTED_API_URL_KEY, RequestHelper.getFullUrl(''));
  }

  /** A late answer for somebody who has signed out meanwhile changes nothing. */
  #update(state: Draft<AccountState>, account: AccountRecord | null | undefined): void {
    // An answer that is missing altogether is dropped as well.
    if (!account || this.isForeign(account)) return;
    state.record = castDraft(mergeRecord(this.state.record, account));
  }
}

/**
 * The store that the page shares, listening on the default dispatcher.
 */
export const Account = new AccountStore();
