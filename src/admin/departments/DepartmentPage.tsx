/*
 * Shows one form for adding and for renaming a department. For renaming, the department is first
 * looked up in the loaded list by the `id` in the address, and the form is drawn only once it is
 * found. Saving goes through the slice store, and both saving and going back lead to the list.
 */
import { useState } from 'react';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { Empty } from '@/ui/empty/Empty';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { TableFailure } from '@/ui/table/TableFailure';
import { Text, useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { useCompanyInView } from '../company/companyInView';
import { type Department, departments } from './departments';
import { useDepartments } from './useDepartments';
import '../frame/console-form.css';

const toList = () => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/users/departments'));

/** A new department, or the one that `id` in the address names. */
export const DepartmentPage = ({ isNew = false }) => (
  <div className="console-form">
    <PageHead title={<Text id={isNew ? 'department.add.title' : 'department.edit.title'} />} />
    {isNew ? <DepartmentForm /> : <HeldDepartment />}
  </div>
);

function HeldDepartment() {
  const { data, loading, error, onRetry } = useDepartments();
  const id = RequestHelper.getQueryStringValue('id');
  // The address gives text, so the number is turned into text to compare. Without an `id` nothing
  // matches, and the page says not found.
  const held = data.find((department) => String(department.id) === id);
  // Asked before `held`, since a list that is still loading would look like a missing department.
  if (loading) return <Loading />;
  if (error) return <TableFailure error={error} onRetry={onRetry} />;
  return held ? (
    <DepartmentForm key={id} held={held} />
  ) : (
    <Empty title={<Text id="error_page.not_found.heading" />} />
  );
}

function DepartmentForm({ held }: { held?: Department }) {
  const say = useMessage();
  const organization_id = useCompanyInView()?.id;
  const saving = useSaving();
  // The name as the form was opened with, kept when the list changes underneath. If "Sales" has
  // become "Support" elsewhere, an untouched "Sales" still equals `first`, so nothing is sent and
  // the newer name stays.
  const [first] = useState(held?.label);
  const save = async (entries: FormData) => {
    const label = String(entries.get('label') ?? '').trim();
    // An unedited name may be another one by now.
    if (held && label === first) return { data: held };
    // The spread carries the id and other fields of an existing department; a new one has only the
    // company and the label.
    const record = { ...held, organization_id, label };
    return sliceStore.dispatch(held ? departments.update(record) : departments.create(record));
  };
  return (
    <SavingForm saving={saving} onSave={save} onSaved={toList} back={toList}>
      <TextField
        id="label"
        name="label"
        label={<Text id="department.add.department_name" />}
        placeholder={say('department.add.name')}
        autoComplete="off"
        autoFocus
        maxLength={100}
        defaultValue={held?.label}
      />
    </SavingForm>
  );
}
