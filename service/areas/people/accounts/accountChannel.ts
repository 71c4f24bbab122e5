import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';
import { accountDocument } from './accountDocument';
import { admitAccount } from './accountToken';

export const openAccountChannel = perService((service: Pick<Service, 'cable' | 'tokens'>) =>
  service.cable.channel('AccountChannel', { admit: admitAccount(service) }),
);

const push = (service: Service, { id }: Account, message: object) =>
  openAccountChannel(service).push(message, (owner) => owner === id);

/** Shows all pages of the account's owner what it looks like now. */
export const pushAccount = (service: Service, account: Account) =>
  push(service, account, { event: 'UPDATE', data: accountDocument(service, account) });

/** Says, by message id, why an uploaded picture can't be used. */
export const pushAvatarError = (service: Service, account: Account, error: string) =>
  push(service, account, { event: 'avatar_error', error });
