/*
 * Lists the API tokens of the signed-in account and lets them be added and expired. useLoading
 * starts the request when the list mounts and supplies the loading and error state, while the rows
 * themselves are read from the Account store. Adding goes through NewEntryModal, expiring through
 * a confirmation, and each key stays covered until its Secret is opened.
 */
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Account, AccountActions, type ApiToken } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { askFirst } from '@/ui/form/askFirst';
import { Link } from '@/ui/link/Link';
import { ModalActions } from '@/ui/modal';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { NewEntryModal } from './NewEntryModal';
import { Secret } from './Secret';
import { useLoading } from './useLoading';

/**
 * A null time is passed on as null, for which React renders nothing, so a token without a latest
 * session has an empty cell there.
 */
const timeOf = (time: string | null) => time && getTime(time, DATE_TIME_ZONE_FORMAT);

/**
 * The name client_id is both the form entry that the modal reads and the field at which it reports
 * a missing value. The modal trims the text and calls createApiTokens only if something is left.
 */
const askForToken = () =>
  ModalActions.show(
    <NewEntryModal
      title="developers.api_tokens.add.title"
      description="developers.api_tokens.add.description"
      name="client_id"
      label="developers.api_tokens.field.name"
      success="developers.api_tokens.add.success"
      onSave={AccountActions.createApiTokens}
    />,
  );

/** The keys by which programs sign in as this administrator. */
export function ApiTokenList() {
  const say = useMessage();
  // The outcome gives just the phase of the table; its rows come from the store in the next line.
  const phase = useLoading(AccountActions.loadApiTokens);
  const tokens = useStore(Account, () => Account.get('api_tokens')) ?? [];

  // Asks first, then sends the request for this one token. A success brings no message of its own.
  async function expire({ id }: ApiToken) {
    const isSure = await askFirst({
      title: <Text id="developers.confirmation.title" />,
      children: <Text id="developers.api_tokens.delete.message" />,
      confirm: <Text id="developers.api_tokens.delete.label" />,
      confirmType: 'error',
      cancel: <Text id="buttons.cancel" />,
    });
    // The order matters: the request stands behind isSure, so a refused confirmation sends nothing
    // and shows no error.
    if (isSure && (await AccountActions.deleteApiTokens(id)).error) Toasts.error(say('errors.generic_error'));
  }
  // The client_id goes into the unseen text of the reveal link, so that the links of different
  // rows can be told apart by a screen reader.
  const keyCell: Column<ApiToken>['Cell'] = ({ row }) => <Secret of={row.client_id}>{row.key}</Secret>;
  // A token with an expired_at shows a plain word in place of the link, so it can't be expired a
  // second time from here.
  const expiryCell: Column<ApiToken>['Cell'] = ({ row }) =>
    row.expired_at ? (
      <span className="quiet">
        <Text id="developers.api_tokens.expired" />
      </span>
    ) : (
      <Link onClick={() => void expire(row)}>
        <Text id="developers.api_tokens.delete.label" /> <span className="unseen">{row.client_id}</span>
      </Link>
    );
  const columns: Column<ApiToken>[] = [
    { id: 'client_id', Header: say('developers.api_tokens.field.name'), place: 'lead' },
    {
      id: 'key',
      Header: say('developers.api_tokens.field.key'),
      Cell: keyCell,
    },
    {
      id: 'created_at',
      Header: say('developers.api_tokens.field.created'),
      place: 'detail',
      Cell: ({ row }) => timeOf(row.created_at),
    },
    {
      id: 'latest_session_at',
      Header: say('developers.api_tokens.field.latest_session'),
      place: 'detail',
      Cell: ({ row }) => timeOf(row.latest_session_at),
    },
    {
      id: 'expired_at',
      Header: say('developers.api_tokens.field.expired'),
      place: 'end',
      Cell: expiryCell,
    },
  ];
  return (
    <section className="developers__part">
      <div className="developers__head">
        <h2 className="title">
          <Text id="developers.api_tokens.title" />
        </h2>
        <Button look="tertiary" onClick={askForToken}>
          <Text id="developers.api_tokens.add.button" />
        </Button>
      </div>
      <DataTable
        {...phase}
        data={tokens}
        columns={columns}
        sortable={false}
        showPagination={false}
        noDataText={<Text id="developers.none" />}
        aria-label={say('developers.api_tokens.title')}
      />
    </section>
  );
}
