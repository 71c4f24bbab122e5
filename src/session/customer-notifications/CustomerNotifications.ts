import { CableChannel, type ChannelMessage } from '@/core/channels';
import { dispatch } from '@/core/dispatcher';
// The store must be there before the first notice comes.
import './CustomerNotificationStore';

/** A notice for a brand's customers: maintenance tonight, a disturbance, its end. */
export interface CustomerNotification {
  readonly id: number | string;
  readonly message: string;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_CUSTOMER_NOTIFICATION: { customer_notification: CustomerNotification };
    REMOVE_CUSTOMER_NOTIFICATION: { id: number | string };
    /** All that hold now; the others are over. */
    CURRENT_CUSTOMER_NOTIFICATIONS: { ids: readonly (number | string)[] };
  }
}

export const CustomerNotificationChannel = new CableChannel<{
  CURRENT: [ChannelMessage & { readonly ids: readonly (number | string)[] }];
}>('CustomerNotificationChannel');

/** A company's own address begins with its name: "harbour.velmora.example". */
const isHere = (domain: string) =>
  [location.host, location.hostname].some((host) => `.${host}`.endsWith(`.${domain}`));

/** A notice that names a host is for that brand's pages alone. */
function receive({ domain, ...notice }: ChannelMessage): void {
  if (domain && !isHere(String(domain))) return;
  dispatch({
    type: 'RECEIVE_CUSTOMER_NOTIFICATION',
    customer_notification: notice as unknown as CustomerNotification,
  });
}

const keepCurrent = ({ ids }: { readonly ids: readonly (number | string)[] }) =>
  dispatch({ type: 'CURRENT_CUSTOMER_NOTIFICATIONS', ids });

export const CustomerNotifications = Object.freeze({
  /** A second call changes nothing: each notice arrives once. */
  subscribe(): void {
    CustomerNotificationChannel.on('CHANNEL_DATA_RECEIVED', receive).on('CURRENT', keepCurrent);
    CustomerNotificationChannel.subscribe();
  },
  remove: (id: number | string) => dispatch({ type: 'REMOVE_CUSTOMER_NOTIFICATION', id }),
});
