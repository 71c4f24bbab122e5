import { CableChannel } from '@/core/channels';
import type { OrganizationSubscription } from './OrganizationSubscription';

interface Messages {
  UPDATE: [{ organization_id: number; data: OrganizationSubscription }];
  SUBSCRIPTION_SIGNUP_DONE: [{ organization_id: number }];
  SUBSCRIPTION_SIGNUP_ERROR: [{ organization_id: number; error: unknown }];
}

/** What happens to the subscriptions of the company that the console shows. */
export const SubscriptionsChannel = new CableChannel<Messages>('SubscriptionsChannel');
