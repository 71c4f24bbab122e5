import { useMemo, useState } from 'react';
import { Navigate } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { CompanyNumberActions, CompanyNumbersStore } from '@/dial-in-numbers';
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

type Ids = { readonly source?: number; readonly destination?: number };

function faultOf({ source, destination }: Ids): MessageId | undefined {
  if (!source) return 'dialin_numbers.errors.rehome.source_blank';
  if (!destination) return 'dialin_numbers.errors.rehome.destination_blank';
  return source === destination ? 'dialin_numbers.errors.rehome.source_destination_same' : undefined;
}

/** Every host and every planned meeting that has the one number gets the other. */
export function RehomeNumberPage() {
  const isReseller = useStore(Account, () => Account.isResellerAdmin());
  const saving = useSaving('dialin_numbers.confirm_rehome.success', 'dialin_numbers.errors.rehome');
  const [ids, setIds] = useState<Ids>({});
  const numbers = useStore(CompanyNumbersStore, () => CompanyNumbersStore.all());
  const options = useMemo(() => CompanyNumbersStore._convertToSelectFormat(numbers), [numbers]);
  if (!isReseller || companyIdInView() !== undefined)
    return <Navigate replace to={AdminUrls.buildCompanyUrl('/dial-in-numbers')} />;

  const { source = 0, destination = 0 } = ids;
  async function confirm() {
    const fault = faultOf(ids);
    if (fault) saving.setNotice({ content: fault });
    return (
      !fault &&
      askFirst({
        title: <Text id="dialin_numbers.confirm_rehome.title" />,
        children: (
          <Text
            id="dialin_numbers.confirm_rehome.description"
            values={{
              source: CompanyNumbersStore.find(source)?.international_format,
              destination: CompanyNumbersStore.find(destination)?.international_format,
            }}
          />
        ),
        confirm: <Text id="dialin_numbers.confirm_rehome.rehome" />,
        cancel: <Text id="buttons.cancel" />,
      })
    );
  }
  const choice = (name: keyof Ids, label: MessageId) => (
    <Field id={name} label={<Text id={label} />}>
      {(control) => (
        <Select
          {...control}
          options={options}
          value={ids[name]}
          onChange={(option) => option && setIds({ ...ids, [name]: Number(option.value) })}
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
        {choice('source', 'dial_in_numbers.rehome.source')}
        {choice('destination', 'dial_in_numbers.rehome.destination')}
      </SavingForm>
    </div>
  );
}
