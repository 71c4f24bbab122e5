import { Dispatcher, type Nothing, Store, type StoreEvents } from '@/core/dispatcher';
import { Platform } from '@/core/platform';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The person wants to hear of news by the system's notifications, or doesn't. */
    TOGGLE_NOTIFICATION_WANTED: { wanted: boolean };
    NOTIFICATION_PERMISSION_CHANGED: Nothing;
    REQUEST_NOTIFICATION_PERMISSION: { granted: boolean };
  }
}

interface PermissionState {
  readonly isWanted: boolean;
}
interface PermissionEvents extends StoreEvents {
  NOTIFICATION_PERMISSION_CHANGE: [];
}

/** A refusal is kept on the device, so that people needn't say no twice. */
const UNWANTED_KEY = 'NOTIFICATIONS_UNWANTED';
const isWantedHere = () => Platform.getLocalValue(UNWANTED_KEY) === null;

class Permission extends Store<PermissionState, PermissionEvents> {
  constructor() {
    super({ isWanted: isWantedHere() }, Dispatcher);
  }

  protected override handlers = this.handle({
    TOGGLE_NOTIFICATION_WANTED: (state, { wanted }, emit) => {
      state.isWanted = wanted;
      if (wanted) Platform.clearLocalValue(UNWANTED_KEY);
      else Platform.setLocalValue(UNWANTED_KEY, 'true');
      emit('NOTIFICATION_PERMISSION_CHANGE');
    },
    NOTIFICATION_PERMISSION_CHANGED: (_state, _action, emit) => emit('NOTIFICATION_PERMISSION_CHANGE'),
    REQUEST_NOTIFICATION_PERMISSION: (_state, _action, emit) => emit('NOTIFICATION_PERMISSION_CHANGE'),
  });

  /** The browser's permission as it is now; "denied" where it knows no notifications. */
  getPermission = (): NotificationPermission =>
    Platform.isNotificationSupported() ? Notification.permission : 'denied';
  isNotificationWanted = (): boolean => this.state.isWanted;

  /** Follows what people say in other windows, and in the browser's own settings. Gives the function that ends it. */
  watch(): () => void {
    const end = new AbortController();
    const { signal } = end;
    const look = () =>
      this.change((state, emit) => {
        state.isWanted = isWantedHere();
        emit('NOTIFICATION_PERMISSION_CHANGE');
      });
    window.addEventListener('storage', ({ key }) => key === UNWANTED_KEY && look(), { signal });
    navigator.permissions?.query({ name: 'notifications' }).then(
      (status) => status.addEventListener('change', look, { signal }),
      () => undefined,
    );
    return () => end.abort();
  }
}

export const NotificationPermissionStore = new Permission();
