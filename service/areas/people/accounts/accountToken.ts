import { perService } from '../../../ground/perService';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';

const DAY = 24 * 3600;
const tokensOf = perService(() => new Map<number, { token: string; end: number }>());

/** Names the account towards its channels. It stays the same for a day: clients subscribe anew when it changes. */
export function accountToken(service: Pick<Service, 'cable' | 'tokens'>, id: number): string {
  const held = tokensOf(service);
  let entry = held.get(id);
  if (!entry || entry.end < Date.now()) {
    entry = { token: service.tokens.sign('account', id, 30 * DAY), end: Date.now() + DAY * 1000 };
    held.set(id, entry);
  }
  return entry.token;
}

/** For a channel's `admit`: the account that a client names, when it is the one signed in there. */
export const admitAccount =
  ({ tokens }: Pick<Service, 'tokens'>) =>
  ({ account_token }: Record<string, unknown>, { accountId }: Session) =>
    tokens.read<number>('account', account_token) === accountId ? accountId : undefined;
