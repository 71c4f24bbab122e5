/*
 * Loads the host named in the address and shows a form for changing it. The request puts the host
 * into the store, from where it is read; the outcome kept here only tells whether loading is over
 * and whether it failed. `UserForm` lays the touched fields over the stored ones and, on saving,
 * hands `UserActions.update` both the edited and the stored attributes, so that just the
 * difference is sent.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { type Failure, RequestHelper } from '@/core/requests';
import { Empty } from '@/ui/empty/Empty';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { PageHead } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { useCompanyInView } from '../../company/companyInView';
import { useDepartments } from '../../departments/useDepartments';
import { useCompanySubscriptions } from '../companySubscriptions';
import { type OrganizationUser, OrganizationUsersStore, UserActions } from '../data';
import { changedHostAttributes, draftOf, fullSubscriptions, type HostDraft } from './HostDraft';
import { HostFields, RoleField } from './HostFields';
import { HostForm } from './HostForm';

/** The host whose credentials the address names. */
export function EditUserPage() {
  const organization_id = useCompanyInView()?.id ?? 0;
  // Without a `user` in the address this is '', and the page ends at "not found" unless the store
  // has a host under it.
  const user_id = RequestHelper.getQueryStringValue('user') ?? '';
  const found = useStore(OrganizationUsersStore, () => OrganizationUsersStore.find(organization_id, user_id));
  // The list goes on to other pages while this form is open: it keeps the host that it has begun with.
  const [user, setUser] = useState<OrganizationUser>();
  // Undefined while a request is under way. An answer with `error` offers a retry; one without,
  // and with no host found, means that there is no such host.
  const [answer, setAnswer] = useState<{ error?: Failure | undefined }>();
  // Setting state while rendering is fine here since it happens once: after that `user` is filled
  // and the condition no longer holds.
  if (found && !user) setUser(found);

  const load = async () => {
    // Brings the loading sign back when someone retries after a failure.
    setAnswer(undefined);
    setAnswer(await UserActions.getAll({ organization_id, user_id, page_only: true }));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked for once, what is shown may be a while old
  useEffect(() => {
    void load();
  }, [organization_id, user_id]);
  useDepartments();

  return (
    <div className="console-form">
      <PageHead title={<Text id="users.edit.title" />} />
      {answer && user ? (
        <UserForm key={user_id} organizationId={organization_id} user={found ?? user} />
      ) : !answer ? (
        <Loading />
      ) : answer.error ? (
        <FetchFailed onRetry={load} />
      ) : (
        <Empty title={<Text id="error_page.not_found.heading" />} />
      )}
    </div>
  );
}

function UserForm({ organizationId, user }: { organizationId: number; user: OrganizationUser }) {
  const subscriptions = useCompanySubscriptions(organizationId);
  // Worked out in each render, so that newer values from the store show up in the fields nobody
  // has touched.
  const stored = draftOf(user, subscriptions);
  // Only what was touched is held here; all else follows what is stored.
  const [changes, setChanges] = useState<Partial<HostDraft>>({});
  // `changes` comes last: with only `phone` touched, a new name from the store still gets through,
  // while the typed number stays.
  const draft = { ...stored, ...changes };
  // The host's own subscriptions are passed along because their places are already taken by this
  // host and mustn't count as missing.
  const full = useStore(OrganizationUsersStore, () =>
    fullSubscriptions(organizationId, draft, subscriptions, user.subscription_ids),
  );

  const change = (fields: Partial<HostDraft>) => setChanges((held) => ({ ...held, ...fields }));
  return (
    <HostForm
      draft={draft}
      full={full}
      title={<Text id="users.confirm_update.title" />}
      confirm={<Text id="buttons.save" />}
      onSave={(raise) =>
        UserActions.update(
          organizationId,
          { ...changedHostAttributes(user, draft), ...raise },
          changedHostAttributes(user, stored),
        )
      }
    >
      <HostFields
        draft={draft}
        onChange={change}
        subscriptions={subscriptions}
        rights={<RoleField draft={draft} onChange={change} />}
      />
    </HostForm>
  );
}
