import { useState } from 'react';
import { Navigate, Route, Routes } from 'react-router';
import { isCurrent, OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { AdminUrls } from '../AdminUrls';
import { companyIdInView } from '../company/companyInView';
import { SubscriptionForm } from './SubscriptionForm';
import { SubscriptionsPage } from './SubscriptionsPage';

const toList = () => <Navigate replace to={AdminUrls.buildCompanyUrl('/billing/subscriptions')} />;

/** The subscription that `id` in the address names, if the company has it. Its end is seen through on its page. */
function HeldSubscription({ orgID, id }: { orgID: number; id: string }) {
  const [held] = useState(() => OrganizationSubscriptionsStore.find(id));
  if (!held || held.organization_id !== orgID || !isCurrent(held)) return toList();
  return <SubscriptionForm orgID={orgID} held={held} />;
}

/** What a company has subscribed to; those who sell it can change that. */
export function SubscriptionsRoutes() {
  const orgID = companyIdInView() ?? 0;
  const id = RequestHelper.getQueryStringValue('id') ?? '';
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  return (
    <Routes>
      <Route index element={<SubscriptionsPage />} />
      {isReseller && (
        <>
          <Route path="add" element={<SubscriptionForm key="new" orgID={orgID} />} />
          <Route path="edit" element={<HeldSubscription key={id} orgID={orgID} id={id} />} />
        </>
      )}
      <Route path="*" element={toList()} />
    </Routes>
  );
}
