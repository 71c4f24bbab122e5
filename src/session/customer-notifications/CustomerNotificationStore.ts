/*
 * Keeps the notices by id as actions bring, close or outdate them. Closing only marks a notice, so
 * that a repeat finds the held entry instead of adding a new one; readers get the unmarked ones.
 */
import { Dispatcher, Store } from '@/core/dispatcher';
import type { CustomerNotification } from './CustomerNotifications';

interface Notice extends CustomerNotification {
  readonly removed?: boolean;
}

/** What customers are told now. A notice that was closed stays closed, however often it comes again. */
class CustomerNotificationsStore extends Store<{ readonly notices: readonly Notice[] }> {
  constructor(dispatcher = Dispatcher) {
    super({ notices: [] }, dispatcher);
  }

  protected override handlers = this.handle({
    RECEIVE_CUSTOMER_NOTIFICATION: ({ notices }, { customer_notification: notice }) => {
      const held = notices.find(({ id }) => id === notice.id);
      // The incoming notice carries no removed field, so the mark of a closed one survives the new
      // text.
      if (held) Object.assign(held, notice);
      else notices.push({ ...notice });
    },
    REMOVE_CUSTOMER_NOTIFICATION: ({ notices }, { id }) => {
      const held = notices.find((notice) => notice.id === id);
      if (held) held.removed = true;
    },
    CURRENT_CUSTOMER_NOTIFICATIONS: (state, { ids }) => {
      // A dropped notice takes its closed mark with it.
      state.notices = state.notices.filter(({ id }) => ids.includes(id));
    },
  });

  getNonRemoved = () => this.state.notices.filter(({ removed }) => !removed);
}

export const CustomerNotificationStore = new CustomerNotificationsStore();
