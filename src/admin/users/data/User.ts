/*
 * Sends the requests that read and change a company's hosts, and hands the answers on as
 * dispatched actions, so that listeners learn of them without the caller. Single writes go through
 * `send`, which puts a starting and a done action around them; `createMultiple` dispatches that
 * pair itself, once for the whole batch. The list and the counts use `settle` directly and
 * announce just their result, while `getImport` dispatches nothing and leaves its outcome to the
 * caller. `update` compares two bodies made by `bodyOf`, then sets `organization_id` after the
 * spread, so that it is sent even when it hasn't changed.
 */
import { BillingRoleType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { changesIn } from '@/core/records';
import {
  deleteOnce,
  type Outcome,
  type PaginatedResponse,
  QueryString,
  RequestHelper,
  type RequestPhases,
  settle,
} from '@/core/requests';
import type { RecordId } from '@/core/resources';
import type { OrganizationUsersResponse, ReceivedUser, UserAttributes } from './OrganizationUser';

const PATH = '/organization_accounts';

/** A file of hosts on its way into the company. */
export interface UserImport {
  readonly filename: string;
  /** How many hosts of the file are new here. */
  readonly total: number;
  /** How many hosts of the file were here already. */
  readonly known?: number;
  readonly done: number;
  readonly added: number;
  readonly isDone: boolean;
}

/**
 * Tells listeners which write is starting or done. Several of these names also serve as the type
 * of the success action, but a resent welcome mail has two: this one here, and
 * `RESEND_WELCOME_EMAIL` for its result.
 */
type RequestType =
  'CREATE_USER' | 'UPDATE_USER' | 'DELETE_USER' | 'USER_CSV_UPLOADED' | 'RESEND_WELCOME_EMAIL_USER';

/**
 * `phases` is spread first, so the `starting` and `done` given here win over those a caller might
 * pass.
 */
const send = <T>(requestType: RequestType, request: () => Promise<T>, phases: RequestPhases<T>) =>
  settle(request, {
    ...phases,
    starting: () => dispatch({ type: 'USER_API_REQUEST_STARTING', requestType }),
    done: () => dispatch({ type: 'USER_API_REQUEST_DONE', requestType }),
  });

/** A host as the service keeps one: what belongs to the person, to the account, to the company. */
const bodyOf = (organization_id: RecordId, user: UserAttributes) => ({
  id: user.id,
  organization_id,
  username: user.email,
  admin_login: user.admin_login,
  request_reference_number: user.request_reference_number,
  entry_chime: user.entry_chime,
  name_announce: user.name_announce,
  name_announce_on_exit: user.name_announce_on_exit,
  name_announce_to_mods_only: user.name_announce_to_mods_only,
  disable_emails: { conference_summaries: user.conference_summaries },
  account: {
    waiting_room_allowed: user.waiting_room_allowed,
    pin: { number: user.access_code },
    person: {
      name: user.name,
      email: user.email,
      pin: { number: user.moderator_pin },
      phone_numbers: { number: user.phone_number },
    },
    billing_role: {
      department_id: user.department,
      role_type: user.admin ? BillingRoleType.ADMIN : BillingRoleType.MEMBER,
    },
  },
  subscription_ids: user.subscription_ids,
  dialin_number_ids: user.dialin_number_ids,
  raises_host_limits: user.raises_host_limits,
});

/** An answer that a later question has overtaken would bring another page back. */
let asked = 0;

/** The requests about a company's hosts. All but the list name a host by `account_credentials_id`. */
export const User = {
  getAll(params: { readonly organization_id: RecordId; readonly [key: string]: unknown }) {
    // The counter is shared by all callers and companies. If a first call gets turn 1 and a second
    // gets turn 2 before the first is answered, the first finds 1 !== 2 and its users aren't
    // dispatched.
    const turn = ++asked;
    // `params` comes last and overrides the defaults: `{ organization_id: 7, page: 3 }` asks for
    // page 3 with 25 hosts to a page.
    const query = QueryString.stringify({ page: 1, per_page: 25, ...params } as Parameters<
      typeof QueryString.stringify
    >[0]);
    return settle(
      () => RequestHelper.getJSON<PaginatedResponse<OrganizationUsersResponse>>(`${PATH}?${query}`),
      {
        succeed: (users) =>
          turn === asked &&
          dispatch({ type: 'RECEIVE_USERS', organizationID: params.organization_id, users }),
        fail: (error) => dispatch({ type: 'RECEIVE_USERS_ERROR', error }),
      },
    );
  },

  /** How many hosts there are, and who has which subscription. The page that a table shows stays as it is. */
  getCounts: (organization_id: RecordId) =>
    settle(
      () =>
        RequestHelper.getJSON<PaginatedResponse<OrganizationUsersResponse>>(PATH, {
          organization_id,
          per_page: 1,
        }),
      {
        // Has an action type of its own: `RECEIVE_USERS` would put this page of a single host in
        // place of the list.
        succeed: ({ data }) =>
          dispatch({ type: 'RECEIVE_USER_COUNTS', organizationID: organization_id, data }),
      },
    ),

  // The inner `create` is the function at the end of the module, not this method. It may be
  // declared further down because it is looked up when a request is made, after the module has
  // loaded.
  create: (organizationID: RecordId, user: UserAttributes): Promise<Outcome<ReceivedUser>> =>
    send('CREATE_USER', () => create(organizationID, user), {
      succeed: (created) => dispatch({ type: 'CREATE_USER', organizationID, user: created }),
      fail: (error) => dispatch({ type: 'CREATE_USER_ERROR', error }),
    }),

  /** All at once. Those who could be added are, whatever happens to the others. */
  async createMultiple(organizationID: RecordId, users: readonly UserAttributes[]) {
    dispatch({ type: 'USER_API_REQUEST_STARTING', requestType: 'CREATE_USER' });
    // `Promise.all` would reject at the first failure and lose the answers of the hosts that were
    // created; `allSettled` waits for all of them and keeps their order.
    const answers = await Promise.allSettled(users.map((user) => create(organizationID, user)));
    // An empty array vanishes in `flatMap`, so this filters the answers and unwraps their values
    // in one step.
    const created = answers.flatMap((answer) => (answer.status === 'fulfilled' ? [answer.value] : []));
    const failures = answers.flatMap((answer) => (answer.status === 'rejected' ? [answer.reason] : []));
    // One report stands for the batch, however many hosts failed.
    if (failures.length) errorReporter.sendError('api/User#createMultiple', failures[0]);
    const count = { successes: created.length, failures: failures.length };
    // The order of the cases matters. Of three hosts with one refused, `count` is 2 and 1 and the
    // warning goes out, with the numbers but not the hosts. With none created it is the error, and
    // an empty list ends there too, with both counts at 0.
    if (!created.length) dispatch({ type: 'CREATE_MULTIPLE_USERS_ERROR' });
    else if (failures.length) dispatch({ type: 'CREATE_MULTIPLE_USERS_WARNING', count });
    else dispatch({ type: 'CREATE_MULTIPLE_USERS', organizationID, users: created });
    dispatch({ type: 'USER_API_REQUEST_DONE', requestType: 'CREATE_USER' });
    return count;
  },

  /** `held` is the host as the form began: what is still the same isn't sent, since others may have changed it. */
  update: (
    organizationID: RecordId,
    user: UserAttributes,
    held?: UserAttributes,
  ): Promise<Outcome<ReceivedUser>> =>
    send(
      'UPDATE_USER',
      () =>
        RequestHelper.putJSON<ReceivedUser>(`${PATH}/${user.id}`, {
          ...changesIn(held ? bodyOf(organizationID, held) : {}, bodyOf(organizationID, user)),
          organization_id: organizationID,
        }),
      {
        succeed: (updated) => dispatch({ type: 'UPDATE_USER', organizationID, user: updated }),
        fail: (error) => dispatch({ type: 'UPDATE_USER_ERROR', error }),
      },
    ),

  uploadCSV(organizationID: RecordId, file: File) {
    const form = new FormData();
    form.append('uploaded_file', file);
    // Form fields hold text or files, hence the conversion of the id.
    form.append('organization_id', String(organizationID));
    return send('USER_CSV_UPLOADED', () => RequestHelper.post<UserImport>(`${PATH}/upload_csv`, form), {
      // The action carries the file that was sent, not the answer; how far the import has got is
      // asked for with `getImport`, at the same path.
      succeed: () => dispatch({ type: 'USER_CSV_UPLOADED', file }),
      // The first argument, which `create` and `update` dispatch as the error, is left out here:
      // the second goes to the reporter and the action gives no reason.
      fail: (_, error) => {
        errorReporter.sendError('api/User#uploadCSV', error);
        dispatch({ type: 'USER_CSV_UPLOAD_ERROR' });
      },
    });
  },

  /** How far the company's last file has got. */
  getImport: (organization_id: RecordId) =>
    settle(() => RequestHelper.getJSON<Partial<UserImport>>(`${PATH}/upload_csv`, { organization_id })),

  delete: (organizationID: RecordId, userId: RecordId) =>
    send('DELETE_USER', () => deleteOnce(`${PATH}/${userId}`, { organization_id: Number(organizationID) }), {
      // Nothing in the answer is needed: the two ids tell which host has to go from which company.
      succeed: () => dispatch({ type: 'DELETE_USER', organizationID, userId }),
      fail: (_, error) => {
        errorReporter.sendError('api/User#delete', error);
        dispatch({ type: 'DELETE_USER_ERROR' });
      },
    }),

  resendWelcomeInvitation: (organizationID: RecordId, userId: RecordId) =>
    send(
      'RESEND_WELCOME_EMAIL_USER',
      () =>
        RequestHelper.postJSON(`${PATH}/resend_welcome_email`, {
          id: userId,
          organization_id: organizationID,
        }),
      {
        // Success and failure both name the host, so that a listener can tell whose mail it was.
        succeed: () => dispatch({ type: 'RESEND_WELCOME_EMAIL', organizationID, userId }),
        fail: (_, error) => {
          errorReporter.sendError('api/User#resend_welcome_email', error);
          dispatch({ type: 'RESEND_WELCOME_EMAIL_ERROR', organizationID, userId });
        },
      },
    ),
};

/**
 * Shared by `create` and `createMultiple`, and dispatches nothing, so that either can announce the
 * result in its own way. The attributes go out flat, not in the nested shape of `bodyOf`, and
 * `organization_id` is set last so that it wins over one among them.
 */
const create = (organizationID: RecordId, user: UserAttributes) =>
  RequestHelper.postJSON<ReceivedUser>(PATH, { ...user, organization_id: Number(organizationID) });
