import { useEffect } from 'react';
import { Navigate } from 'react-router';
import { SubscriptionsChannel } from '@/billing/subscriptions';
import { useChannelSubscription } from '@/core/channels';
import { useStore } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import type { Failure } from '@/core/requests';
import { Account } from '@/session/account';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { NoScreen } from '@/ui/error/NoScreen';
import { AdminUrls } from '../AdminUrls';
import { AreaStart } from '../frame/AreaStart';
import { ConsoleArea } from '../frame/ConsoleArea';
import { Subscription } from '../subscriptions/Subscription';
import { companyIdInView, useCompanyInView } from './companyInView';
import { companyPlaces } from './companyPlaces';
import { companySources } from './companySources';
import { useSameLimits } from './useSameLimits';

const companyAddress = (path: string) => AdminUrls.buildCompanyUrl(path);

const isMissing = (error: Failure) =>
  typeof error === 'object' && 'status' in error && (error.status === 404 || error.status === 403);

const failed = (error: Failure, retry: () => void) =>
  isMissing(error) ? <NoScreen /> : <FetchFailed onRetry={retry} />;

/** One company: an administrator's own, or the one that a reseller's administrator has opened. */
export function CompanyArea() {
  const company = useCompanyInView();
  const id = companyIdInView();
  useSameLimits(id);
  // The flags of this company end with the visit. Until the own ones have come these stay, so nothing goes blank.
  useEffect(() => () => void FeatureActions.index(), []);
  const account_token = useStore(Account, () => Account.get('token'));
  useChannelSubscription(
    SubscriptionsChannel,
    id !== undefined && account_token ? { account_token, organization_id: id } : null,
  );
  // Changes during an outage were never pushed, so the subscriptions are read again.
  useStore(SubscriptionsChannel, null, {
    event: 'CHANNEL_RECONNECTED',
    onEvent: () => id !== undefined && void Subscription.getAll(id),
  });
  if (id === undefined) return null;
  if (Account.isResellerAdmin() && !companyAddress('').search)
    return <Navigate replace to={AdminUrls.buildCompanyUrl('', { company: id })} />;
  return (
    <AreaStart key={id} sources={companySources} scope={id} failed={failed}>
      <ConsoleArea places={companyPlaces} addressOf={companyAddress} name={company?.name} />
    </AreaStart>
  );
}
