import type { ReactNode } from 'react';
import type { To } from 'react-router';
import { changesIn } from '@/core/records';
import { RequestHelper } from '@/core/requests';
import type {
  PaginatedResourceStore,
  RecordId,
  RecordOf,
  ResourceActions,
  ResourceName,
} from '@/core/resources';
import type { MessageId } from '@/locales';
import { Button } from '../../button/Button';
import { Empty } from '../../empty/Empty';
import { askFirst } from '../../form/askFirst';
import { SavingForm } from '../../form/SavingForm';
import { useSaving } from '../../form/useSaving';
import { rememberPlace } from '../../navigation/rememberPlace';
import { TableFailure } from '../../table/TableFailure';
import { useWholeTable } from '../../table/useServerTable';
import { Text } from '../../text';
import { PageHead } from '../Page';

/** What a text field needs to show one value of the record, and to send it back under its name. */
type FieldOf<T> = (name: keyof T & string) => {
  id: string;
  name: string;
  defaultValue: string | undefined;
  autoComplete: 'off';
};

type Props<R extends ResourceName> = {
  store: PaginatedResourceStore<R>;
  actions: ResourceActions<R>;
  /** Makes a new record. Else it is the one whose `id` stands in the address. */
  isNew?: boolean;
  title: MessageId;
  /** Where the list stands, to which people come back. */
  list: () => To;
  /** The question before a record is deleted. */
  deletion: { readonly title: MessageId; readonly description: MessageId };
  /** What the fields say of the record, where it isn't just what stands in them. */
  toRecord?: (entries: FormData) => object;
  /** The fields. */
  children: (field: FieldOf<RecordOf<R>>, held?: RecordOf<R>) => ReactNode;
};

/** The values by the names of their fields, without spaces around them. */
const typed = (entries: FormData): object =>
  Object.fromEntries(
    [...entries].map(([name, value]) => [name, typeof value === 'string' ? value.trim() : value]),
  );

/** What differs from the record; fields hold numbers as texts. The rest may be another one by now, and isn't sent. */
const changed = (held: object, next: object): object =>
  changesIn(
    Object.fromEntries(
      Object.entries(next).map(([name, value]) => {
        const before: unknown = held[name as keyof typeof held];
        return [name, typeof value === 'string' ? String(before ?? '') : before];
      }),
    ),
    next,
  );

/**
 * The page on which a record of a list is made, changed and deleted. It is for lists that come whole.
 *
 *   <RecordPage {...list} title="promo_codes.edit.title" list={toList} deletion={{ … }}>
 *     {(field) => <TextField {...field('code')} label={…} />}
 *   </RecordPage>
 */
export function RecordPage<R extends ResourceName>(props: Props<R>) {
  return (
    <div className="page__form">
      <PageHead title={<Text id={props.title} />} />
      {props.isNew ? <RecordForm {...props} /> : <HeldRecord {...props} />}
    </div>
  );
}

const idOf = (record: object) => (record as { id: RecordId }).id;

function HeldRecord<R extends ResourceName>(props: Props<R>) {
  const { data, loading, error, onRetry } = useWholeTable(props);
  const id = RequestHelper.getQueryStringValue('id');
  const held = data.find((record) => String(idOf(record)) === id);
  if (error) return <TableFailure error={error} onRetry={onRetry} />;
  if (held) return <RecordForm key={id} held={held} {...props} />;
  return loading ? null : <Empty title={<Text id="error_page.not_found.heading" />} />;
}

function RecordForm<R extends ResourceName>({
  held,
  actions,
  list,
  deletion,
  toRecord = typed,
  children,
}: Props<R> & { held?: RecordOf<R> }) {
  const saving = useSaving();
  const leave = () => RequestHelper.navigate(list());
  const remove = async (id: RecordId) => {
    const isStillHere = rememberPlace();
    const isSure = await askFirst({
      title: <Text id={deletion.title} />,
      children: <Text id={deletion.description} />,
      confirm: <Text id="buttons.delete" />,
      confirmType: 'error',
      cancel: <Text id="buttons.cancel" />,
    });
    if (isSure && (await saving.save(() => actions.destroy(id))) && isStillHere()) leave();
  };
  const field: FieldOf<RecordOf<R>> = (name) => {
    const value = held?.[name];
    return { id: name, name, defaultValue: value == null ? undefined : String(value), autoComplete: 'off' };
  };
  return (
    <SavingForm
      saving={saving}
      onSave={(entries) =>
        held
          ? actions.update(idOf(held), changed(held, toRecord(entries)))
          : actions.create(toRecord(entries))
      }
      onSaved={leave}
      back={leave}
      actions={
        held && (
          <Button look="clear" icon="trash" onClick={() => void remove(idOf(held))}>
            <Text id="buttons.delete" />
          </Button>
        )
      }
    >
      {children(field, held)}
    </SavingForm>
  );
}
