/*
 * Adds and edits a dial-in number through one shared form. The form turns the number found in
 * CompanyNumbersStore, or nothing, into a draft, collects edits in it, and on saving has bodyOf
 * turn it into a request body for create or update. The company in view decides the draft's status
 * and which fields are sent. Saving and going back both lead to the list.
 */
import { type ReactNode, useState } from 'react';
import { Navigate } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { changesIn } from '@/core/records';
import { RequestHelper } from '@/core/requests';
import { CompanyNumberActions, CompanyNumbersStore, type DialInNumber } from '@/dial-in-numbers';
import { Account } from '@/session/account';
import { Empty } from '@/ui/empty/Empty';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { companyIdInView } from '../company/companyInView';
import { DialInNumberForm } from './DialInNumberForm';
import { bodyOf, draftOf, type NumberDraft } from './NumberDraft';

const toList = () => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/dial-in-numbers'));

/** A new number: of the company in view, or of the whole site. */
export const AddDialInNumberPage = () => (
  <ForReseller>
    <PageHead title={<Text id="dial_in_numbers.add.title" />} />
    <NumberForm />
  </ForReseller>
);

/** A company's administrators ask for numbers: the reseller's people keep them. */
function ForReseller({ children }: { children: ReactNode }) {
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  // The redirect replaces the history entry, so the browser's back button doesn't return to a page
  // that would redirect again.
  if (!isReseller) return <Navigate replace to={AdminUrls.buildCompanyUrl('/dial-in-numbers')} />;
  return <div className="console-form">{children}</div>;
}

export function EditDialInNumberPage() {
  // When nothing is found for the id, the page shows the not-found text instead of an empty form,
  // which would create a number.
  const held = CompanyNumbersStore.find(RequestHelper.getQueryStringValue('id') ?? '');
  // A company's own number is charged in its currency, by the groups of its plans: those are known inside the company.
  if (held?.organizationDedicated && held.organization_id && companyIdInView() === undefined)
    return (
      <Navigate
        replace
        to={AdminUrls.buildCompanyUrl('/dial-in-numbers/edit', {
          id: held.id,
          company: held.organization_id,
        })}
      />
    );
  return (
    <ForReseller>
      <PageHead title={<Text id="dial_in_numbers.edit.title" />} />
      {held ? (
        <NumberForm key={held.id} held={held} />
      ) : (
        <Empty title={<Text id="error_page.not_found.heading" />} />
      )}
    </ForReseller>
  );
}

function NumberForm({ held }: { held?: DialInNumber }) {
  const company = companyIdInView();
  // A shared number has no owner even when seen from a company, so its billing_amount isn't sent;
  // a new number belongs to the company in view, if there is one.
  const owner = held
    ? held.organizationDedicated
      ? (held.organization_id ?? undefined)
      : undefined
    : company;
  const saving = useSaving();
  // Kept from the first render as the baseline for save. The key on NumberForm gives another
  // number a fresh baseline and draft.
  const [first] = useState(() => draftOf(held, company));
  const [draft, setDraft] = useState(first);
  const change = (changes: Partial<NumberDraft>) => setDraft((before) => ({ ...before, ...changes }));
  const save = () => {
    const place = { held, company, isOwn: owner !== undefined };
    const body = bodyOf(draft, place);
    if (!held) return CompanyNumberActions.create(body);
    // Unchanged values aren't sent: another administrator may have changed them since.
    const { organization_id } = body;
    // Both bodies are built with the same place, so they differ by the edits alone. An unchanged
    // organization_id would drop out here, so it is taken from the body and added back to tell
    // which company the update is about.
    const changes = changesIn<object>(bodyOf(first, place), body);
    return CompanyNumberActions.update(held.id, {
      id: held.id,
      ...(organization_id !== undefined && { organization_id }),
      ...changes,
    });
  };
  return (
    <SavingForm
      saving={saving}
      onSave={save}
      onSaved={toList}
      isLong
      back={toList}
      backText={held ? 'buttons.back' : 'buttons.cancel'}
    >
      <DialInNumberForm draft={draft} onChange={change} held={held} owner={owner} company={company} />
    </SavingForm>
  );
}
