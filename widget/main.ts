import {
  Dashboard,
  LayoutOption,
  Livestream,
  Meeting,
  MeetingAction,
  ScheduleAction,
  Service,
} from './widgets';

declare global {
  interface Window {
    Velmora: typeof Velmora;
  }
}

/** "suffix of the host name=name": on a customer's pages the script goes by the customer's own name. */
const [suffix, ownName] = String(import.meta.env.VITE_WIDGET_NAME ?? '').split('=');
const name = suffix && ownName && location.hostname.endsWith(suffix) ? ownName : 'Velmora';

const api = { Dashboard, Meeting, Livestream, Service, LayoutOption, MeetingAction, ScheduleAction };
Object.assign(window, { [name]: api satisfies typeof Velmora });
