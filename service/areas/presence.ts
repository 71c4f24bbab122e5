import { defineArea } from '../ground/area';
import { admitAccount } from './accounts/accountToken';

const GONE_AFTER_MS = 150_000;
/** Whoever loads a page anew was never away. */
const GRACE_MS = 10_000;
const lastSeen = new WeakMap<object, Map<number, number>>();

/** Whether the account's owner has a page open, as its pings tell. */
export const isPresent = (data: object, accountId: number) =>
  (lastSeen.get(data)?.get(accountId) ?? 0) > Date.now() - GONE_AFTER_MS;

export default defineArea({
  start(service) {
    const seen = new Map<number, number>();
    lastSeen.set(service.data, seen);
    const channel = service.cable.channel<number>('UserPresenceChannel', {
      admit: admitAccount(service),
      joined: ({ who }) => void seen.set(who, Date.now()),
      left: ({ who }) => {
        if (![...channel.subscribers].some((other) => other.who === who))
          seen.set(who, Date.now() - GONE_AFTER_MS + GRACE_MS);
      },
      performs: {
        ping: ({ who }) => {
          seen.set(who, Date.now());
          return false;
        },
      },
    });
  },
});
