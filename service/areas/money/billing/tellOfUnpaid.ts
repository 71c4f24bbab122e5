/*
 * Writes one mail for each administrator of a company whose payment is overdue, in that reader's
 * language. The company and its currency are looked up once, before the loop, while the words and
 * the format of the sum are chosen anew for each reader.
 */
import { UserRole } from '../../../../src/core/constants/accounts';
import { formatAmount } from '../../../../src/ui/money/amounts';
import type { Service } from '../../../ground/service';
import { languageOf, wordsFor } from '../../../mails';
import { findCompany } from '../../people/organizations/Company';
import { linkTo } from '../../people/site/addresses';
import { billingAccountOf } from './BillingAccount';
import { balanceOf } from './Ledger';

/** Mails a company's administrators that its card was declined, what is due, and where they can pay it. */
export function tellOfUnpaid(
  service: Service,
  organization_id: number,
  status: 'Grace Period' | 'Suspended',
): void {
  const company = findCompany(service, organization_id);
  const { currency: code } = billingAccountOf(service, organization_id);
  for (const { person, language, ...account } of service.data.accounts) {
    const isAsked =
      account.organization_id === organization_id && account.role === UserRole.ORGANIZATION_ADMIN;
    // Deleted accounts stay in the data with `deleted_at` set, so without this check former
    // administrators would get the mail too.
    if (!isAsked || account.deleted_at) continue;
    const words = wordsFor(service, { language });
    // The status is itself the key of the wording, so a new status needs its own entry in
    // `unpaid`.
    const [subject, text] = words.unpaid[status](company.name);
    const due = formatAmount(balanceOf(service, organization_id), {
      locale: languageOf(service, language),
      code,
    });
    service.mailbox.send({
      to: person.email,
      subject,
      text: [text, words.totalDue(due), linkTo(service, '/admin/company/billing/make-payment')].join('\n\n'),
    });
  }
}
