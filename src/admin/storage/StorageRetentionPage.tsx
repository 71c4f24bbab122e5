/*
 * Shows a company's total storage and lets its retention rules be changed. Opening the page clears
 * both slices and then fetches the size and the rules; only the answer about the rules moves the
 * page from loading to the form or to the error with its retry. The form starts from the fetched
 * record and sends back the rules that differ from it.
 */
import { useEffect, useState } from 'react';
import { changesIn } from '@/core/records';
import type { Outcome } from '@/core/requests';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { type FilesRetention, filesRetention, StorageSizeResource } from '@/drive';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEditedRecord } from '@/ui/form/useEditedRecord';
import { useSaving } from '@/ui/form/useSaving';
import { formatBytes } from '@/ui/formats/files';
import { PageHead } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { companyIdInView } from '../company/companyInView';
import { type KeptKind, RetentionPolicyFields } from './RetentionPolicyFields';
import { StorageLimits } from './StorageLimits';
import '../frame/console-form.css';

const KINDS: readonly KeptKind[] = ['recordings', 'shared_during_meetings'];
const lastRetention = filesRetention.getLast();
const totalSize = StorageSizeResource.getTotal();
const isSizeLoaded = StorageSizeResource.isLoaded();

/** How much room a company's files take, and how long they are kept. */
export function StorageRetentionPage() {
  // A company has to be in view: its id goes into both requests and is compared with the record
  // that comes back.
  const company = companyIdInView()!;
  const [phase, setPhase] = useState<'loading' | 'ready' | 'failed'>('loading');
  // Retrying raises this number, for example from 0 to 1, which is enough to run the effect again.
  const [turn, setTurn] = useState(0);
  const held = useShallowEqualSelector(lastRetention);
  const total = useShallowEqualSelector(totalSize);
  const hasSize = useShallowEqualSelector(isSizeLoaded);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each turn asks again
  useEffect(() => {
    // The cleanup turns this off, so a late answer for an earlier company or attempt can't change
    // the phase of the current one.
    let isWanted = true;
    const { dispatch } = sliceStore;
    // What is held may be another company's, and so may a request that is under way.
    for (const slice of [filesRetention, StorageSizeResource]) {
      dispatch(slice.clear());
      dispatch(slice.clearRequests());
    }
    // On a retry or a change of company the phase is still the earlier result, and has to go back
    // to loading.
    setPhase('loading');
    // Nothing waits for the size. If it doesn't arrive, only the figure in the heading is missing
    // and the rules can still be edited.
    void dispatch(StorageSizeResource.fetch({ organization_id: company }));
    // Promise.resolve also takes a dispatch that returns no promise. No outcome at all counts as
    // ready, and the form still appears only if a matching record is held.
    void Promise.resolve(dispatch(filesRetention.fetch({ organization_id: company }))).then(
      (outcome: Outcome | undefined) => isWanted && setPhase(outcome?.error ? 'failed' : 'ready'),
    );
    // StorageReport reads the same slice under its own scope, so this company's sizes aren't left
    // behind in it.
    return () => {
      isWanted = false;
      dispatch(StorageSizeResource.clear());
    };
  }, [company, turn]);

  // A company's rule has the company's id.
  const record = held?.id === company ? held : undefined;
  return (
    <div className="console-form">
      <PageHead
        title={<Text id="storage.admin.header" />}
        figure={
          hasSize && <Text id="storage.admin.total_storage" values={{ totalSize: formatBytes(total ?? 0) }} />
        }
        note={<Text id="storage.admin.policy" />}
      />
      <StorageLimits organizationID={company} className="retention__limit" />
      {phase === 'loading' && <Loading />}
      {phase === 'failed' && <FetchFailed onRetry={() => setTurn(turn + 1)} />}
      {phase === 'ready' && record && <RetentionForm key={record.id} record={record} />}
    </div>
  );
}

function RetentionForm({ record }: { record: FilesRetention }) {
  const saving = useSaving('storage.admin.update_success', 'storage.admin.update_error');
  const [edited, change] = useEditedRecord(record);
  // Whether there is a limit is kept beside the edited values, not in them. Switching to forever
  // and back therefore brings the typed number up again.
  const [isLimited, setLimited] = useState({
    recordings: record.recordings_value !== null,
    shared_during_meetings: record.shared_during_meetings_value !== null,
  });
  // SavingForm runs this before saving, and false stops the save. An empty text and null both
  // become 0 through Number, so a limit without a number brings the warning; a kind that is kept
  // forever isn't checked.
  const isComplete = async () => {
    const isEmpty = KINDS.some((kind) => isLimited[kind] && !Number(edited[`${kind}_value`]));
    if (isEmpty) saving.setNotice({ type: 'warning', content: 'storage.admin.empty_input' });
    return !isEmpty;
  };
  // Makes one small object for each kind. Recordings kept for 30 months and now switched to
  // forever give a value of null with the interval still 'month'.
  const save = async () => {
    const rules = KINDS.map((kind) => ({
      [`${kind}_value`]: isLimited[kind] ? edited[`${kind}_value`] : null,
      // What is shown without a choice holds as well.
      [`${kind}_interval`]: edited[`${kind}_interval`] ?? (isLimited[kind] ? 'day' : null),
    }));
    // Unchanged rules aren't sent: another administrator may have changed them since.
    const changed = rules.filter((rule) => Object.keys(changesIn<object>(record, rule)).length > 0);
    // A rule that changed goes out whole: with only the interval altered, its number is sent too.
    // The kind that didn't change is left out.
    return sliceStore.dispatch(filesRetention.update(Object.assign({ id: record.id }, ...changed)));
  };
  // Both kinds write through the same `change`, which works because each edit is keyed with its
  // kind's name.
  return (
    <SavingForm saving={saving} confirm={isComplete} onSave={save} saveText="storage.admin.save">
      <h2 className="title">
        <Text id="storage.admin.file_retention" />
      </h2>
      {KINDS.map((kind) => (
        <RetentionPolicyFields
          key={kind}
          kind={kind}
          isLimited={isLimited[kind]}
          onLimit={(limits) => setLimited({ ...isLimited, [kind]: limits })}
          value={edited[`${kind}_value`]}
          interval={edited[`${kind}_interval`]}
          onChange={change}
        />
      ))}
      <p className="small quiet">
        <em>
          <Text id="storage.admin.podcasts" />. <Text id="storage.admin.content_library" />
        </em>
      </p>
    </SavingForm>
  );
}
