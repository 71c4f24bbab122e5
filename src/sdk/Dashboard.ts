import { Paths, SESSION_FLAG_VALUES, SessionKeys } from '@/core/constants';
import { Emitter } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { DashboardStore } from '@/session/dashboard';
import { ThemeActions } from '@/session/theme';
import { registerRoot, unregisterRoot } from './rootName';
import { SdkBridge, type SdkMessage } from './SdkBridge';
import { TeamService } from './TeamService';

const TYPE = 'dashboard';
const TAG = 'sdk/Dashboard';
const LOADING = '/conf/loading';

/** Where each service lies; the first whose path begins the address is the one that is open. */
const ROUTES = Object.freeze({
  Meet: Paths.AGENDA,
  Team: Paths.CHAT,
  Drive: Paths.DRIVE,
  Contacts: Paths.ADDRESS_BOOK,
  Loading: LOADING,
});
type Service = keyof typeof ROUTES;

function serviceAt(pathname: string): Service | undefined {
  const path = pathname.replace(/\/$/, '');
  const isIn = (base: string) => path === base || path.startsWith(`${base}/`);
  return (Object.keys(ROUTES) as Service[]).find((service) => isIn(ROUTES[service]));
}

type Events = Record<string, [data?: object]>;

/** The dashboard as the page around it steers and follows it. Each event is emitted here, then told to that page. */
class SdkDashboard extends Emitter<Events> {
  #team: TeamService | undefined;
  readonly #ends: (() => void)[];

  constructor() {
    super();
    this.#ends = [
      DashboardStore.listen('NAVIGATE_TO_CALL', (accessCode, params) =>
        this.post('NAVIGATE_TO_CALL', { accessCode: String(accessCode), ...(params && { options: params }) }),
      ),
      DashboardStore.listen('NAVIGATE_TO_SCHEDULE', (id, options) =>
        this.post('NAVIGATE_TO_SCHEDULE', { ...(id !== undefined && { id }), options }),
      ),
      DashboardStore.listen('DASHBOARD_SESSION_EXPIRED', () => this.post('SESSION_EXPIRED')),
      RequestHelper.listen(({ location }) => this.#tellPlace(location)),
    ];
    const service = serviceAt(RequestHelper.history.location.pathname);
    // The host's wish outlives a reload, and so does what it wanted to hear.
    if (service === 'Team') this.#openTeam();
    this.settle();
  }

  /** At the dashboard's own first page, after a sign-in or a reload, the person gets back what the host asked for. */
  settle(): void {
    const { pathname } = RequestHelper.history.location;
    const place = Platform.getSessionValue(SessionKeys.SDK_PLACE);
    // Once a service was open, people have gone everywhere else themselves, and stay there.
    if (serviceAt(pathname) || (place && pathname !== Paths.DASHBOARD)) return;
    RequestHelper.history.replace(place ?? LOADING);
  }

  /** Tells a host that has taken this window over where people are, and of their rooms. */
  start(): void {
    this.#tellPlace(RequestHelper.history.location);
    this.#team?.start();
  }

  post = (event: string, data?: object): void => {
    this.emit(event, data);
    SdkBridge.postEvent(TYPE, event, data);
  };

  onMessage({ type: _, action, ...fields }: SdkMessage): void {
    const { service, pathname, delta, id, content, ids, ...options } = fields;
    if (action === 'go') this.go(delta);
    else if (action === 'load') this.load(service, pathname, { ...options, ...(id !== undefined && { id }) });
    else if (action === 'botMessage')
      void this.#team?.receiveClientBotMessage(String(id), String(content ?? ''));
    else if (action === 'setHiddenElements') this.#hide(String(ids ?? ''));
    else Logger.warn(TAG, 'unknown action', action);
  }

  load(
    service: unknown,
    pathname?: unknown,
    { bot = false, ...options }: Record<string, unknown> = {},
  ): void {
    if (!service) return;
    if (typeof service !== 'string' || !Object.hasOwn(ROUTES, service)) throw new Error('Not Allowed');
    if (service === 'Team') this.#openTeam();
    const path = typeof pathname === 'string' && pathname.startsWith('/') ? pathname : '';
    // The planner lies beside the page of meetings, not below it.
    const inside = service === 'Meet' && path === '/schedule' ? '/../schedule' : path;
    const target = new URL(ROUTES[service as Service] + inside, window.location.origin);
    for (const [key, value] of Object.entries(options))
      if (value) target.searchParams.set(key, String(value));
    if (bot === true) Platform.setSessionValue('bot', SESSION_FLAG_VALUES.TRUE);
    Platform.setSessionValue(SessionKeys.SDK_PLACE, target.pathname + target.search);
    document.body.classList.add('platform-sdk');
    RequestHelper.navigate({ pathname: target.pathname, search: target.search });
  }

  go(delta: unknown): void {
    if (typeof delta === 'number' && delta) RequestHelper.history.go(delta);
  }

  unload(): void {
    for (const end of this.#ends.splice(0)) end();
    this.#team?.unload();
    this.#team = undefined;
    RequestHelper.history.replace(LOADING);
  }

  /** Keeps hidden elements like those of the address, which a reload would bring back in their place. */
  #hide(ids: string): void {
    Platform.setSessionValue(SessionKeys.SDK_HIDDEN_ELEMENTS, ids);
    ThemeActions.setHiddenElements(ids);
  }

  #openTeam(): void {
    this.#team ??= new TeamService(this.post);
  }

  #tellPlace({ pathname, search, hash }: { pathname: string; search: string; hash: string }): void {
    const service = serviceAt(pathname) ?? null;
    const rest = service ? pathname.slice(ROUTES[service].length) || '/' : pathname;
    this.post('NAVIGATE', { service, pathname: rest, search, hash });
  }
}

class SdkDashboardRoot {
  dashboard: SdkDashboard | null;
  readonly #name: string;

  constructor(name: string) {
    this.#name = registerRoot(name, this);
    this.dashboard = new SdkDashboard();
  }

  disconnect = (): void => {
    if (!this.dashboard) return;
    SdkBridge.unlisten(TYPE);
    unregisterRoot(this.#name);
    this.dashboard.unload();
    this.dashboard = null;
    if (current?.root === this) current = undefined;
  };
}

let current: { readonly root: SdkDashboardRoot; readonly name: string } | undefined;

function receive(type: string, message: SdkMessage): void {
  if (type === 'widget') current?.root.dashboard?.start();
  if (type !== TYPE) return;
  try {
    current?.root.dashboard?.onMessage(message);
  } catch (error) {
    Logger.error(TAG, error);
  }
}

/** Starts what the page around the dashboard talks to. With `listen` that page's messages are followed. */
export function enable(name: string | null = 'Dashboard', listen = false): SdkDashboardRoot {
  const wanted = name ?? '';
  if (current && current.name !== wanted) current.root.disconnect();
  const isNew = !current;
  if (current) current.root.dashboard?.settle();
  else current = { root: new SdkDashboardRoot(wanted), name: wanted };
  // Only now is there somebody to hear what the host sends on READY.
  if (listen && isNew) SdkBridge.listen(TYPE, receive);
  return current.root;
}
