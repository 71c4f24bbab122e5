import { CableChannel } from '@/core/channels';

/** The service hears here that the account's owner is about. */
export const UserPresenceChannel = new CableChannel('UserPresenceChannel');
