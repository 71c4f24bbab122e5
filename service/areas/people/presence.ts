import { defineArea } from '../../ground/area';
import { perService } from '../../ground/perService';
import type { Service } from '../../ground/service';
import { admitAccount } from './accounts/accountToken';

const GONE_AFTER_MS = 150_000;
/** How long a person may be without a page before they count as away: pages are loaded anew. */
const GRACE_MS = 10_000;
const lastSeen = perService(() => new Map<number, number>());
/** The open pages of each account: whether a person is in front of them. */
const pages = perService(() => new Map<number, Map<unknown, boolean>>());

/** Whether the account's owner has a page open, as its pings tell. */
export const isPresent = (service: Pick<Service, 'cable'>, accountId: number) =>
  (lastSeen(service).get(accountId) ?? 0) > Date.now() - GONE_AFTER_MS;

/** Whether their pages are open, but nobody has touched one for a while. */
export function isAway(service: Pick<Service, 'cable'>, accountId: number): boolean {
  const open = [...(pages(service).get(accountId)?.values() ?? [])];
  return open.length > 0 && !open.includes(true);
}

export default defineArea({
  start(service) {
    const seen = lastSeen(service);
    const open = pages(service);
    const hear = (who: number, page: unknown, isThere: boolean) => {
      seen.set(who, Date.now());
      open.set(who, (open.get(who) ?? new Map()).set(page, isThere));
    };
    const channel = service.cable.channel<number>('UserPresenceChannel', {
      admit: admitAccount(service),
      joined: (page) => hear(page.who, page, true),
      left: (page) => {
        const { who } = page;
        open.get(who)?.delete(page);
        if (open.get(who)?.size === 0) open.delete(who);
        if (![...channel.subscribers].some((other) => other.who === who))
          seen.set(who, Date.now() - GONE_AFTER_MS + GRACE_MS);
      },
      performs: {
        ping: (page) => {
          hear(page.who, page, true);
          return false;
        },
        away: (page) => {
          hear(page.who, page, false);
          return false;
        },
      },
    });
  },
});
