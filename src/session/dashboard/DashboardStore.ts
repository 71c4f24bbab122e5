import { Dispatcher, Store, type StoreEvents } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** Without `show` the menu opens or closes, whichever it isn't. */
    DASHBOARD_TOGGLE_MENU: { show?: boolean | undefined };
    DASHBOARD_TOGGLE_SIDEBAR: { show?: boolean | undefined };
    DASHBOARD_TOGGLE_ADMIN_HINT: { show: boolean };
    DASHBOARD_CHAT_ROOMS_RECEIVED: { rooms: readonly unknown[] };
  }
}

interface DashboardState {
  readonly menu: boolean;
  readonly sidebar: boolean;
  readonly adminHint: boolean;
}

/** What the page hears that embeds the client: it asked to open meetings itself, or shows the chat rooms. */
interface DashboardEvents extends StoreEvents {
  DASHBOARD_CHAT_ROOMS_RECEIVED: [message: { rooms: readonly unknown[] }];
  NAVIGATE_TO_CALL: [accessCode: string | number, params: object | null | undefined];
  NAVIGATE_TO_SCHEDULE: [id: string | number | undefined, params: object];
  DASHBOARD_SESSION_EXPIRED: [];
}

/** What several of the dashboard's screens share. */
class DashboardStates extends Store<DashboardState, DashboardEvents> {
  constructor(dispatcher = Dispatcher) {
    super({ menu: false, sidebar: false, adminHint: false }, dispatcher);
  }

  protected override handlers = this.handle({
    DASHBOARD_TOGGLE_MENU: (state, { show = !state.menu }) => {
      state.menu = Boolean(show);
    },
    DASHBOARD_TOGGLE_SIDEBAR: (state, { show = !state.sidebar }) => {
      state.sidebar = Boolean(show);
    },
    DASHBOARD_TOGGLE_ADMIN_HINT: (state, { show }) => {
      state.adminHint = show;
    },
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state, this.initial),

    DASHBOARD_CHAT_ROOMS_RECEIVED: (_, { rooms }, emit) => emit('DASHBOARD_CHAT_ROOMS_RECEIVED', { rooms }),
    NAVIGATE_TO_CALL: (_, { accessCode, params }, emit) => emit('NAVIGATE_TO_CALL', accessCode, params),
    NAVIGATE_TO_SCHEDULE: (_, { id, params }, emit) => emit('NAVIGATE_TO_SCHEDULE', id, params),
    REQUEST_UNAUTHORIZED: (_, { sdk }, emit) => {
      if (sdk) emit('DASHBOARD_SESSION_EXPIRED');
    },
  });

  isMenuOpen = () => this.state.menu;
  /** The list of rooms beside a chat. */
  isSidebarOpen = () => this.state.sidebar;
  /** New administrators are told where their console is. */
  isAdminHintVisible = () => this.state.adminHint;
}

export const DashboardStore = new DashboardStates();
RequestHelper.isHeardByHost = (wish) => DashboardStore.isHeard(wish) && Platform.host.isThere();
