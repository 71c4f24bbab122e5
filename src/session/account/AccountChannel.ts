import { CableChannel, type ChannelMessage } from '@/core/channels';
import type { AccountRecord } from './AccountRecord';

export interface AccountMessages {
  /** The account was changed elsewhere: in another window, by an administrator, by the service. */
  UPDATE: [message: ChannelMessage & { readonly data: AccountRecord }];
  /** A picture that was uploaded can't be used. */
  avatar_error: [message: ChannelMessage & { readonly error: string }];
}

export const AccountChannel = new CableChannel<AccountMessages>('AccountChannel');
