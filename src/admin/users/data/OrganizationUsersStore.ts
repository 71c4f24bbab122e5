/*
 * Holds the hosts of each company as the service last sent them and turns dispatched actions into
 * state and events. Three records are keyed by company: the page shown, the names of all hosts,
 * and the subscription ids in use. Creating, updating and deleting change only the page; names and
 * subscriptions change when an answer brings them in full, so the company's count follows only
 * then. Ids may come as numbers or strings, so lookups go through `keyOf` or compare as strings.
 */
import { UserRole } from '@/core/constants';
import { Dispatcher, type Nothing, Store } from '@/core/dispatcher';
import type { Failure, PaginatedResponse } from '@/core/requests';
import type { RecordId } from '@/core/resources';
import type { OrganizationUser, OrganizationUsersResponse, ReceivedUser, UserName } from './OrganizationUser';

type ByCompany<T> = Readonly<Record<number, readonly T[]>>;
interface Users {
  /** The last page of each company that was asked for. */
  readonly pages: ByCompany<OrganizationUser>;
  readonly names: ByCompany<UserName>;
  /**
   * One entry for each host that has the subscription, so [7, 7, 9] means two hosts with 7 and one
   * with 9.
   */
  readonly subscriptions: ByCompany<number>;
  /**
   * `page` and `count` belong to the last answer, whichever company it was for; unlike the records
   * above they are not kept by company.
   */
  readonly page: number;
  readonly count: number | undefined;
}

type RequestType =
  'CREATE_USER' | 'UPDATE_USER' | 'DELETE_USER' | 'USER_CSV_UPLOADED' | 'RESEND_WELCOME_EMAIL_USER';
interface OfCompany {
  organizationID: RecordId;
}
interface Counts {
  readonly successes: number;
  readonly failures: number;
}

/**
 * Merges these actions into the dispatcher's own interface, so that their payloads are typed
 * wherever they are dispatched or handled.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_USERS: OfCompany & { users: PaginatedResponse<OrganizationUsersResponse> };
    /** The same answer where only the company's hosts as a whole count: the page that is shown stays. */
    RECEIVE_USER_COUNTS: OfCompany & { data: OrganizationUsersResponse };
    RECEIVE_USERS_ERROR: { error: Failure };
    CREATE_USER: OfCompany & { user: ReceivedUser };
    CREATE_USER_ERROR: { error: Failure };
    UPDATE_USER: OfCompany & { user: ReceivedUser };
    UPDATE_USER_ERROR: { error: Failure };
    CREATE_MULTIPLE_USERS: OfCompany & { users: readonly ReceivedUser[] };
    CREATE_MULTIPLE_USERS_ERROR: Nothing;
    CREATE_MULTIPLE_USERS_WARNING: { count: Counts };
    USER_CSV_UPLOADED: { file: File };
    USER_CSV_UPLOAD_ERROR: Nothing;
    DELETE_USER: OfCompany & { userId: RecordId };
    DELETE_USER_ERROR: Nothing;
    RESEND_WELCOME_EMAIL: OfCompany & { userId: RecordId };
    RESEND_WELCOME_EMAIL_ERROR: OfCompany & { userId: RecordId };
    USER_API_REQUEST_STARTING: { requestType: RequestType };
    USER_API_REQUEST_DONE: { requestType: RequestType };
  }
}

/**
 * Four kinds times two ends make eight event names, such as `USER_API_CREATE_STARTING`.
 */
type Phase = `USER_API_${'CREATE' | 'UPDATE' | 'DELETE' | 'CSV_UPLOAD'}_${'STARTING' | 'DONE'}`;
type Events = {
  CREATE: [];
  /** With a company and a host: a welcome e-mail was sent to them. */
  UPDATE: [organizationID?: RecordId, userId?: RecordId];
  DELETE: [];
  ERROR: [error: Failure];
  CREATE_MULTIPLE_EVENT: [];
  ERROR_MULTIPLE_EVENT: [];
  WARNING_MULTIPLE_EVENT: [Counts];
  USER_CSV_UPLOADED: [fileName: string];
  USER_CSV_UPLOAD_ERROR: [];
} & Record<Phase, []>;

/**
 * Translates a request type into the middle part of its event name. The welcome e-mail has none,
 * so its start and end emit nothing.
 */
const PHASES = {
  CREATE_USER: 'CREATE',
  UPDATE_USER: 'UPDATE',
  DELETE_USER: 'DELETE',
  USER_CSV_UPLOADED: 'CSV_UPLOAD',
  RESEND_WELCOME_EMAIL_USER: undefined,
} as const;

function withRole(user: ReceivedUser): OrganizationUser {
  // `admin_login` is looked at first: a host with both flags becomes RESELLER_ADMIN.
  if (user.admin_login) return { ...user, role: UserRole.RESELLER_ADMIN };
  return { ...user, role: user.admin ? UserRole.ORGANIZATION_ADMIN : UserRole.ORGANIZER };
}
/**
 * Brings 12 and "12" to the same key.
 */
const keyOf = (organizationID: RecordId) => Number.parseInt(String(organizationID), 10);

/** In the place of the host with the same id, or at the end. */
function put(users: readonly OrganizationUser[] = [], received: ReceivedUser): OrganizationUser[] {
  // The role is worked out anew for each host received, so a changed `admin` flag shows at once.
  const user = withRole(received);
  return users.some(({ id }) => id === user.id)
    ? users.map((held) => (held.id === user.id ? user : held))
    : [...users, user];
}

/**
 * One shared array for every miss: a selector that compares by identity sees no change while
 * nothing is loaded.
 */
const NONE: readonly never[] = [];

/** One page of each company's hosts, and of all of them as much as the forms have to know. */
class UsersOfOrganizations extends Store<Users, Events> {
  constructor(dispatcher = Dispatcher) {
    super({ pages: {}, names: {}, subscriptions: {}, page: 1, count: undefined }, dispatcher);
  }

  protected override handlers = this.handle({
    RECEIVE_USERS: (state, { organizationID, users: { data, page, total } }) => {
      const key = keyOf(organizationID);
      state.page = Number.parseInt(String(page), 10);
      state.count = Number.parseInt(String(total), 10);
      // Replaces the company's page as a whole and leaves those of other companies alone.
      Object.assign(state.pages, { [key]: data.users.map(withRole) });
      // Answers to `page_only` queries may lack the two lists; what is held then stays, and so
      // does the count drawn from it.
      if (data.all_users) Object.assign(state.names, { [key]: data.all_users });
      if (data.all_subscriptions) Object.assign(state.subscriptions, { [key]: data.all_subscriptions });
    },
    RECEIVE_USER_COUNTS: (state, { organizationID, data: { all_users, all_subscriptions } }) => {
      const key = keyOf(organizationID);
      if (all_users) Object.assign(state.names, { [key]: all_users });
      if (all_subscriptions) Object.assign(state.subscriptions, { [key]: all_subscriptions });
    },
    RECEIVE_USERS_ERROR: (_, { error }, emit) => emit('ERROR', error),
    CREATE_USER: (state, { organizationID, user }, emit) => {
      const key = keyOf(organizationID);
      // A new host goes to the end of the page held, whatever its sort order, until the next
      // answer replaces that page.
      Object.assign(state.pages, { [key]: put(this.state.pages[key], user) });
      emit('CREATE');
    },
    CREATE_USER_ERROR: (_, { error }, emit) => emit('ERROR', error),
    UPDATE_USER: (state, { organizationID, user }, emit) => {
      const key = keyOf(organizationID);
      Object.assign(state.pages, { [key]: put(this.state.pages[key], user) });
      emit('UPDATE');
    },
    UPDATE_USER_ERROR: (_, { error }, emit) => emit('ERROR', error),
    CREATE_MULTIPLE_USERS: (state, { organizationID, users }, emit) => {
      const key = keyOf(organizationID);
      // Starts from a copy of the page held and puts in one host after another, so a host that
      // occurs twice ends up once, in its last form.
      Object.assign(state.pages, { [key]: users.reduce(put, [...(this.state.pages[key] ?? [])]) });
      emit('CREATE_MULTIPLE_EVENT');
    },
    CREATE_MULTIPLE_USERS_ERROR: (_state, _action, emit) => emit('ERROR_MULTIPLE_EVENT'),
    CREATE_MULTIPLE_USERS_WARNING: (_, { count }, emit) => emit('WARNING_MULTIPLE_EVENT', count),
    USER_CSV_UPLOADED: (_, { file }, emit) => emit('USER_CSV_UPLOADED', file.name),
    USER_CSV_UPLOAD_ERROR: (_state, _action, emit) => emit('USER_CSV_UPLOAD_ERROR'),
    // Matches by credentials id, not by the account id that `put` goes by. Hosts already deleted
    // have null there, which as text equals no numeric id, so they stay in the list.
    DELETE_USER: (state, { organizationID, userId }, emit) => {
      const key = keyOf(organizationID);
      const left = this.allForOrganization(key).filter(
        ({ account_credentials_id }) => String(account_credentials_id) !== String(userId),
      );
      Object.assign(state.pages, { [key]: left });
      emit('DELETE');
    },
    // The payload carries no failure, so a message id is emitted in its place.
    DELETE_USER_ERROR: (_state, _action, emit) => emit('ERROR', 'users.confirm_delete.error'),
    // The two ids tell listeners that a welcome e-mail was sent; a plain update emits none.
    RESEND_WELCOME_EMAIL: (_, { organizationID, userId }, emit) => emit('UPDATE', organizationID, userId),
    RESEND_WELCOME_EMAIL_ERROR: (_state, _action, emit) =>
      emit('ERROR', 'users.resend_welcome.email.error_message'),
    USER_API_REQUEST_STARTING: (_, { requestType }, emit) => {
      const phase = PHASES[requestType];
      if (phase) emit(`USER_API_${phase}_STARTING`);
    },
    USER_API_REQUEST_DONE: (_, { requestType }, emit) => {
      const phase = PHASES[requestType];
      if (phase) emit(`USER_API_${phase}_DONE`);
    },
    ACCOUNT_SIGN_OUT: (state) => {
      state.pages = {};
    },
  });

  all = () => this.state.pages;
  getPage = () => this.state.page;
  /** How many the last answer has on all of its pages. */
  getCount = () => this.state.count;

  allForOrganization = (organizationID: RecordId): readonly OrganizationUser[] =>
    this.state.pages[keyOf(organizationID)] ?? NONE;
  allUsersForOrganization = (organizationID: RecordId): readonly UserName[] =>
    this.state.names[keyOf(organizationID)] ?? NONE;
  allSubscriptionsForOrganization = (organizationID: RecordId): readonly number[] =>
    this.state.subscriptions[keyOf(organizationID)] ?? NONE;

  /** How many hosts the company has; nothing until they were asked for. */
  getOrganizationUserCount = (organizationID: RecordId): number | undefined =>
    this.state.names[keyOf(organizationID)]?.length;
  /** How many of them have this subscription. */
  getUserCountForSubscription = (organizationID: RecordId, subscriptionId: RecordId): number =>
    this.allSubscriptionsForOrganization(organizationID).filter((id) => String(id) === String(subscriptionId))
      .length;

  /**
   * Searches only the page held. Hosts without credentials are skipped; otherwise a null id would
   * match a deleted host, as both turn into the text "null".
   */
  find = (organizationID: RecordId, credentialsId: RecordId | null | undefined) =>
    this.allForOrganization(organizationID).find(
      ({ account_credentials_id: id }) => id !== null && String(id) === String(credentialsId),
    );
  /**
   * Searches all the company's names, not just the page. They are held in small letters, so only
   * the wanted address is lowered; an empty or missing one finds nobody.
   */
  findByEmail(organizationID: RecordId, email: string | null | undefined): UserName | undefined {
    const wanted = email?.toLowerCase();
    return wanted
      ? this.allUsersForOrganization(organizationID).find(({ username }) => username === wanted)
      : undefined;
  }
  /**
   * An empty page counts as loaded too, since only the key is looked for.
   */
  isLoaded = (organizationID: RecordId) => keyOf(organizationID) in this.state.pages;
}

/**
 * The one instance the app shares, bound to the default Dispatcher; the constructor accepts
 * another one.
 */
export const OrganizationUsersStore = new UsersOfOrganizations();
