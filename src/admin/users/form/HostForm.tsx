import type { ReactNode } from 'react';
import { type Outcome, RequestHelper } from '@/core/requests';
import { askFirst } from '@/ui/form/askFirst';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';
import { AdminUrls } from '../../AdminUrls';
import { companyIdInView } from '../../company/companyInView';
import { type CompanySubscription, useCompanyCurrency } from '../companySubscriptions';
import { User } from '../data';
import { type HostDraft, hasWrongPhone } from './HostDraft';
import { HostLimitIncreaseMessage } from './HostLimitIncreaseMessage';

const toList = () => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/users'));

type Props = {
  draft: HostDraft;
  /** Subscriptions without a free place for this host: they grow, which may cost something. */
  full: readonly CompanySubscription[];
  /** The question that is asked then. */
  title: ReactNode;
  confirm: ReactNode;
  onSave: (raise: { raises_host_limits?: true }) => Promise<Outcome | undefined>;
  children: ReactNode;
};

/** Saves a host, new or not, and leads back to the list. */
export function HostForm({ draft, full, title, confirm, onSave, children }: Props) {
  const saving = useSaving();
  const currency = useCompanyCurrency();
  const save = async () => {
    if (hasWrongPhone(draft)) return { error: 'add_user.error.phone_number' };
    const outcome = await onSave(full.length > 0 ? { raises_host_limits: true } : {});
    // Another administrator may have taken the last place, or the address: the next press knows.
    if (outcome?.error) void User.getCounts(companyIdInView() ?? 0);
    return outcome;
  };
  const ask = async () =>
    full.length === 0 ||
    askFirst({
      title,
      children: <HostLimitIncreaseMessage subscriptions={full} currency={currency} />,
      confirm,
      cancel: <Text id="buttons.cancel" />,
    });
  return (
    <SavingForm saving={saving} onSave={save} confirm={ask} onSaved={toList} isLong back={toList}>
      {children}
    </SavingForm>
  );
}
