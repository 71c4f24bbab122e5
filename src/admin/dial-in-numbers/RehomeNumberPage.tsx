/*
 * Replaces one dial-in number by another wherever it is in use, for resellers outside any company.
 * Choosing a source asks the service which numbers may take its place, and the answer fills the
 * second select. Before saving, confirm checks the choice, asks the service again for current
 * counts of hosts and meetings, and shows them in a dialog. The move itself is sent by onSave.
 */
import { useMemo, useState } from 'react';
import { Navigate } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { CompanyNumberActions, CompanyNumbersStore, type Rehoming } from '@/dial-in-numbers';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { askFirst } from '@/ui/form/askFirst';
import { Field } from '@/ui/form/Field';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Select } from '@/ui/select/Select';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { companyIdInView } from '../company/companyInView';
import '../frame/console-form.css';

/**
 * Either id is absent until chosen; a destination is chosen after its source.
 */
type Ids = { readonly source?: number; readonly destination?: number };

/**
 * Gives the first fault alone, in the order in which the fields are filled in. An id of 0 counts
 * as blank, which matches the defaults the page uses.
 */
function faultOf({ source, destination }: Ids): MessageId | undefined {
  if (!source) return 'dialin_numbers.errors.rehome.source_blank';
  if (!destination) return 'dialin_numbers.errors.rehome.destination_blank';
  return source === destination ? 'dialin_numbers.errors.rehome.source_destination_same' : undefined;
}

/**
 * Non-breaking spaces keep the number from being split over two lines in the dialog's sentences.
 */
const inOneLine = (id: number) =>
  CompanyNumbersStore.find(id)?.international_format.replaceAll(' ', '\u00a0');

/** Every host and every planned meeting that has the one number gets the other. */
export function RehomeNumberPage() {
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  const saving = useSaving('dialin_numbers.confirm_rehome.success');
  const [ids, setIds] = useState<Ids>({});
  // The zeros give the requests plain numbers to work with; faultOf reports them as blank before
  // confirm asks the service anything.
  const { source = 0, destination = 0 } = ids;
  // Not every number can take the place of another one: some are hidden, or belong to other companies.
  const [found, setFound] = useState<Rehoming & { source: number }>();
  const numbers = useStore(CompanyNumbersStore, () => CompanyNumbersStore.all());
  const sources = useMemo(() => CompanyNumbersStore._convertToSelectFormat(numbers), [numbers]);
  const destinations = useMemo(() => {
    // An answer counts only for the source it was asked for. If 5 is chosen and then 8, the answer
    // for 5 offers no destinations while 8 is selected.
    const usable = new Set(found?.source === source ? found.destination_ids : []);
    return sources.filter(({ value }) => usable.has(Number(value)));
  }, [sources, found, source]);
  // Stands below the hooks, because React needs them to run in the same order on every render.
  if (!isReseller || companyIdInView() !== undefined)
    return <Navigate replace to={AdminUrls.buildCompanyUrl('/dial-in-numbers')} />;

  // Stores the answer together with its source and also returns it, so confirm can use the counts
  // at once without waiting for a render. On failure it shows a notice and returns undefined, and
  // the earlier answer stays.
  async function look(id: number) {
    const { data, error } = await CompanyNumberActions.rehoming(id);
    if (data) setFound({ ...data, source: id });
    else saving.setNotice({ content: error || 'dialin_numbers.errors.rehome' });
    return data;
  }
  async function confirm() {
    const fault = faultOf(ids);
    if (fault) saving.setNotice({ content: fault });
    // More people may have got the number since it was chosen here.
    const extent = fault ? undefined : await look(source);
    const values = {
      source: inOneLine(source),
      destination: inOneLine(destination),
      hosts: extent?.hosts,
      meetings: extent?.meetings,
    };
    // False without any dialog when the choice is faulty or the service gave no answer; the notice
    // has been set by then. Otherwise the result is what askFirst gives.
    return (
      extent !== undefined &&
      askFirst({
        title: <Text id="dialin_numbers.confirm_rehome.title" />,
        children: (
          <div className="stack stack--tight">
            <p>
              <Text id="dialin_numbers.confirm_rehome.description" values={values} />
            </p>
            <p>
              <Text id="dialin_numbers.confirm_rehome.extent" values={values} />
            </p>
          </div>
        ),
        confirm: <Text id="dialin_numbers.confirm_rehome.rehome" />,
        cancel: <Text id="buttons.cancel" />,
      })
    );
  }
  // Builds both selects. The destination stays disabled until there is a source, and an emptied
  // select is ignored, so a choice can be replaced but not cleared.
  const choice = (
    name: keyof Ids,
    label: MessageId,
    options: typeof sources,
    choose: (id: number) => void,
  ) => (
    <Field id={name} label={<Text id={label} />}>
      {(control) => (
        <Select
          {...control}
          options={options}
          isDisabled={name === 'destination' && !source}
          value={ids[name]}
          onChange={(option) => option && choose(Number(option.value))}
        />
      )}
    </Field>
  );
  return (
    <div className="console-form">
      <PageHead
        title={<Text id="dial_in_numbers.rehome.title" />}
        note={<Text id="dial_in_numbers.rehome.description" />}
      />
      <SavingForm
        saving={saving}
        saveText="dial_in_numbers.rehome.rehome_number"
        confirm={confirm}
        onSave={() => CompanyNumberActions.rehome(source, destination)}
        back={() => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/dial-in-numbers'))}
      >
        {choice('source', 'dial_in_numbers.rehome.source', sources, (id) => {
          // Leaves out the destination on purpose: after 5 and 8, choosing 6 as the source gives
          // just 6, since 8 may not be allowed to replace it.
          setIds({ source: id });
          void look(id);
        })}
        {choice('destination', 'dial_in_numbers.rehome.destination', destinations, (id) =>
          setIds({ source, destination: id }),
        )}
      </SavingForm>
    </div>
  );
}
