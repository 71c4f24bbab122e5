import { CableChannel, type ChannelMessage } from '@/core/channels';
import type { Listener } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import type { AccountRecord } from './AccountRecord';
import { AccountServerActions } from './AccountServerActions';
import { Account } from './AccountStore';

export interface AccountMessages {
  /** The account was changed elsewhere: in another window, by an administrator, by the service. */
  UPDATE: [message: ChannelMessage & { readonly data: AccountRecord }];
  /** A picture that was uploaded can't be used. */
  avatar_error: [message: ChannelMessage & { readonly error: string }];
}

export const AccountChannel = new CableChannel<AccountMessages>('AccountChannel');

const onUpdate: Listener<AccountMessages, 'UPDATE'> = ({ data }) => AccountServerActions.updateAccount(data);
const onAvatarError: Listener<AccountMessages, 'avatar_error'> = ({ error }) =>
  AccountServerActions.updateAvatarError(error);

/** What was changed during an outage, nobody has told. Where that fails too, the account stays as it is. */
async function onReconnected(): Promise<void> {
  const account = await RequestHelper.getJSON<AccountRecord | null>('/accounts/').catch(() => undefined);
  if (account?.id !== undefined && !Account.isForeign(account)) AccountServerActions.receiveAccount(account);
}

/** Hears what changes the account elsewhere, until the function that it gives is called. */
export function followAccount(account_token: string): () => void {
  AccountChannel.on('UPDATE', onUpdate)
    .on('avatar_error', onAvatarError)
    .on('CHANNEL_RECONNECTED', onReconnected);
  AccountChannel.subscribe({ account_token });
  return () => {
    AccountChannel.off('UPDATE', onUpdate)
      .off('avatar_error', onAvatarError)
      .off('CHANNEL_RECONNECTED', onReconnected);
    AccountChannel.unsubscribe();
  };
}
