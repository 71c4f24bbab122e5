import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import type { Account } from './Account';
import { removePicture } from './pictures';

/** Other areas add here what ends with an account. */
export const accountEnds = new Extensions<(account: Account) => void>();

/** Called when the last person of a company has left: nobody is there any more who could end what it pays for. */
export const companyLeaves = new Extensions<(organization_id: number) => void>();

/** The account is gone for good: its name stays for recordings and bills, nothing else that tells who it was. */
export async function endAccount(service: Service, account: Account): Promise<void> {
  for (const end of accountEnds.of(service)) end(account);
  const { picture, person } = account;
  delete account.password_hash;
  delete account.subscription_ids;
  delete account.department_id;
  delete person.phone_number;
  Object.assign(account, {
    deleted_at: new Date().toISOString(),
    conference_code: '',
    conference_security_code: null,
    public_username: null,
    call_me_number: null,
    picture: null,
    api_tokens: [],
    proved_address: null,
    person: {
      ...person,
      email: '',
      pin: '',
      public_email_address: null,
      website: null,
      date_of_birth: null,
      about: null,
    },
  } satisfies Partial<Account>);
  service.save();
  await removePicture(service, picture);
}
