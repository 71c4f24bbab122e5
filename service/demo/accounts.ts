/*
 * Turns short descriptions of the demo's people into full accounts. What a description leaves out
 * is either derived from its id, its email or its position in the list, or is the same for
 * everybody.
 */
import { type Account, newAccount } from '../areas/people/accounts/Account';
import { proved } from '../areas/people/accounts/provedAddress';
import { hashPasswordNow } from '../ground/passwords';
import { BRAND } from './plans';
import { demoSubscriptionId } from './subscriptions';

export interface DemoPerson {
  /**
   * The person inside the account gets 500 more than this: account 11 holds person 511.
   */
  readonly id: number;
  /** The id of their company. */
  readonly company: number;
  readonly name: string;
  /**
   * The part before the @ also becomes the public username.
   */
  readonly email: string;
  /**
   * Has to be one of the account's roles, as seedAccounts casts it unchecked.
   */
  readonly role: string;
  readonly portrait?: string;
  /** How many days ago the account was made. */
  readonly since: number;
  readonly department?: number;
}

/** The accounts that a brand starts with, all with one password. */
export function seedAccounts(people: readonly DemoPerson[], demoPassword: string): Account[] {
  // Hashed once and shared by all accounts of the list.
  const password_hash = hashPasswordNow(demoPassword);
  // The pin and the conference code follow the position, not the id: the third person gets pin
  // 4821174. Putting somebody in between changes them for those behind.
  return people.map(({ id, company, name, email, role, portrait, since, department }, index) =>
    newAccount({
      id,
      organization_id: company,
      created_at: new Date(Date.now() - since * 24 * 3600_000).toISOString(),
      department_id: department ?? null,
      role: role as Account['role'],
      subscription_ids: company === BRAND ? [] : [demoSubscriptionId(company)],
      // Who may do most is guarded most.
      logout_on_inactive: role === 'reseller_admin',
      password_hash,
      has_demo_password: true,
      proved_address: proved(email, 'mail'),
      person: {
        id: 500 + id,
        name,
        email,
        pin: String(4_821_100 + 37 * index),
        time_zone: 'Europe/Stockholm',
      },
      conference_code: String(4_829_153_301 + 7_654_321 * index),
      public_username: email.split('@')[0]!,
      picture: portrait ? `/images/people/${portrait}.svg#face` : null,
      dial_in_ids: [401, 404],
      gdpr_consent_date: '2026-11-02T09:00:00.000Z',
    }),
  );
}
