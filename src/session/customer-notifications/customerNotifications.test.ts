// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { Dispatcher } from '@/core/dispatcher';
import { CustomerNotificationStore } from './CustomerNotificationStore';
import { CustomerNotificationChannel, CustomerNotifications } from './CustomerNotifications';

it('hands on each notice for this host once', () => {
  // Keeps the channel from really subscribing; the test emits its messages itself.
  vi.spyOn(CustomerNotificationChannel, 'subscribe').mockReturnValue();
  const notices: unknown[] = [];
  Dispatcher.register((action) => {
    if (action.type === 'RECEIVE_CUSTOMER_NOTIFICATION') notices.push(action);
  });
  CustomerNotifications.subscribe();
  // Were the handlers added twice, each notice below would be listed twice.
  CustomerNotifications.subscribe();
  for (const [id, domain] of [
    [1, undefined],
    [2, location.host],
    [4, location.hostname],
    [3, 'other.example'],
  ])
    CustomerNotificationChannel.emit('CHANNEL_DATA_RECEIVED', { id, message: 'Tonight', domain } as never);
  const notice = (id: number) => ({
    type: 'RECEIVE_CUSTOMER_NOTIFICATION',
    customer_notification: { id, message: 'Tonight' },
  });
  // Notice 3 names another host and is dropped; the others arrive without their domain.
  expect(notices).toEqual([notice(1), notice(2), notice(4)]);
  CustomerNotifications.remove(1);
  // Drops 2, which isn't listed, while 1 stays held with its closed mark.
  CustomerNotificationChannel.emit('CURRENT', { ids: [1, 4] });
  // The repeat of 1 is merged into the marked entry, which leaves only 4 to show.
  CustomerNotificationChannel.emit('CHANNEL_DATA_RECEIVED', { id: 1, message: 'Tonight' });
  expect(CustomerNotificationStore.getNonRemoved().map(({ id }) => id)).toEqual([4]);
});
