/*
 * Reads the address and hands its parameters to the wizard as props, once the wait around it is
 * over. Someone who may not plan sees NotOffered instead, unless the address names an existing
 * meeting to change. Four lists are requested for the wizard, and DataFetcher gets both the
 * requests and the store events that answer them.
 */
import { useEffect } from 'react';
import { useLocation, useParams } from 'react-router';
import { ContactActions, ContactStore, GroupActions, GroupStore } from '@/addressbook';
import { BillingGroupActions, SubscriptionBillingGroupsStore } from '@/billing/billing-groups';
import { QueryString } from '@/core/requests';
import { DialInNumberActions, DialInNumbersStore } from '@/dial-in-numbers';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { NotOffered } from '@/ui/error/NotOffered';
import { Page } from '@/ui/frames/Page';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { OneTimeAccessCode } from '../details';
import { useMayPlan } from '../schedule-link';
import { SchedulingWizard } from './SchedulingWizard';

const getData = () => {
  void ContactActions.getAll();
  void GroupActions.getAll();
  void DialInNumberActions.getAccountNumbers();
  void BillingGroupActions.getAll();
};
/**
 * One event for each request in getData, so the two lists have to change together. Both stand
 * outside the component and so stay the same objects on every render.
 */
const waitForEvents = [
  { store: ContactStore, event: 'CHANGE' },
  { store: GroupStore, event: 'CHANGE' },
  { store: DialInNumbersStore, event: 'CHANGE' },
  { store: SubscriptionBillingGroupsStore, event: 'CHANGE' },
] as const;

type Props = { isWebinar?: boolean; isPormielStudio?: boolean };

/** The page on which meetings, webinars, studio sessions and live streams are planned. */
export function ScheduleRoute({ isWebinar = false, isPormielStudio = false }: Props) {
  const { search } = useLocation();
  const { showName } = useParams();
  const query = QueryString.parse(search) as Record<string, string | undefined>;
  // The function is returned, not called: React runs it as the cleanup when people leave the page.
  useEffect(() => OneTimeAccessCode.delete, []);
  // one that is there can still be changed
  const isNew = !query.id || Boolean(query.copyMeeting);
  // The hook stands before the && because it has to run on every render. With "?id=5" people pass
  // even if they may not plan; with "?id=5&copyMeeting=1" the result is a new meeting, and they
  // don't.
  if (!useMayPlan(isWebinar) && isNew)
    return (
      <Page kind="narrow">
        <NotOffered />
      </Page>
    );
  return (
    <DataFetcher fetchAction={getData} waitForEvents={waitForEvents} LoadingView={LoadingScreen}>
      <SchedulingWizard
        conferenceCallId={query.id}
        copyMeeting={Boolean(query.copyMeeting)}
        showSlug={query.showSlug ?? showName}
        isWebinar={isWebinar}
        isPormielStudio={isPormielStudio}
        invitedContacts={query.invitedContacts}
        invitedHosts={query.invitedHosts}
      />
    </DataFetcher>
  );
}
