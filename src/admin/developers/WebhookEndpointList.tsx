/*
 * Shows webhook endpoints and lets them be added, switched on or off, and looked into for their
 * latest events. It doesn't know who owns them: the caller supplies the rows as endpoints and the
 * requests as EndpointActions, so the company page and the site page share it. Loading and
 * switching report back only an outcome, and the rows change when the caller passes new ones.
 */
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import type { Outcome } from '@/core/requests';
import type { WebhookEndpoint, WebhookEvent } from '@/session/site';
import { Button } from '@/ui/button/Button';
import { askFirst } from '@/ui/form/askFirst';
import { Link } from '@/ui/link/Link';
import { AlertModal, ModalActions } from '@/ui/modal';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { NewEntryModal } from './NewEntryModal';
import { Secret } from './Secret';
import { useLoading } from './useLoading';

/** The requests about the endpoints of one owner: a company, or the whole site. */
export interface EndpointActions {
  /**
   * The outcome tells whether loading failed; the endpoints themselves arrive through the
   * component's props.
   */
  readonly load: () => Promise<Outcome>;
  /**
   * This is given to NewEntryModal as its onSave, so a failure is handled in the open form and not
   * by a toast here.
   */
  readonly create: (url: string) => Promise<Outcome>;
  /**
   * The flag is the state that is wanted, not the one that the endpoint has now.
   */
  readonly toggle: (id: number, enabled: boolean) => Promise<Outcome>;
  /**
   * Gives the events themselves and not an Outcome, unlike its neighbours.
   */
  readonly events: (id: number) => Promise<readonly WebhookEvent[]>;
}

const timeOf = (time: string | null) => time && getTime(time, DATE_TIME_ZONE_FORMAT);

/**
 * Waits for the events before the modal opens, so the modal has no loading state of its own. An
 * endpoint without events shows the "none" text above an empty list.
 */
async function showEvents({ id, url }: WebhookEndpoint, events: EndpointActions['events']) {
  const latest = await events(id);
  ModalActions.show(
    <AlertModal icon={false} title={url} onCancel={ModalActions.hide}>
      {latest.length === 0 && <Text id="developers.none" />}
      <ul>
        {latest.map((event) => (
          <li key={event.id}>
            {timeOf(event.created_at)} {event.event} {event.response_status}
          </li>
        ))}
      </ul>
    </AlertModal>,
  );
}

type Props = { endpoints: readonly WebhookEndpoint[] | undefined; actions: EndpointActions };

/** The addresses that are told when something happens. */
export function WebhookEndpointList({ endpoints = [], actions }: Props) {
  const say = useMessage();
  // The load function of the first render is kept for retries as well. A caller whose actions
  // change to another owner must therefore mount the list anew, as the company page does with its
  // key.
  const phase = useLoading(actions.load);
  const add = () =>
    ModalActions.show(
      <NewEntryModal
        title="developers.webhooks.add.title"
        description="developers.webhooks.add.description"
        name="url"
        label="developers.webhooks.field.url"
        success="developers.webhooks.add.success"
        onSave={actions.create}
      />,
    );
  // Turns the endpoint to the opposite of the state in its row, after a confirmation that names
  // the step. An endpoint with enabled true is asked about with the word for disabling, and toggle
  // then gets false.
  async function toggle({ id, enabled }: WebhookEndpoint) {
    const action = say(enabled ? 'developers.webhooks.toggle.disable' : 'developers.webhooks.toggle.enable');
    const isSure = await askFirst({
      title: <Text id="developers.webhooks.toggle.title" />,
      children: <Text id="developers.webhooks.toggle.message" values={{ action }} />,
      confirm: <Text id="buttons.confirm" />,
      cancel: <Text id="buttons.cancel" />,
    });
    // Without consent the right-hand side isn't evaluated, so no request is sent. Only a failure
    // is announced.
    if (isSure && (await actions.toggle(id, !enabled)).error) Toasts.error(say('errors.generic_error'));
  }
  const tokenCell: Column<WebhookEndpoint>['Cell'] = ({ row }) => (
    <Secret of={row.url}>{row.signing_token}</Secret>
  );
  // The time of the last event is left out while it is null, but the link to the events is there
  // either way.
  const eventsCell: Column<WebhookEndpoint>['Cell'] = ({ row }) => (
    <>
      {timeOf(row.last_event_at)}{' '}
      <Link onClick={() => void showEvents(row, actions.events)}>
        <Text id="developers.webhooks.more_events.label" /> <span className="unseen">{row.url}</span>
      </Link>
    </>
  );
  // The link's text is the present state, while pressing it asks to change to the other one.
  const stateCell: Column<WebhookEndpoint>['Cell'] = ({ row }) => (
    <Link onClick={() => void toggle(row)}>
      <Text id={row.enabled ? 'developers.webhooks.state.true' : 'developers.webhooks.state.false'} />{' '}
      <span className="unseen">{row.url}</span>
    </Link>
  );
  const columns: Column<WebhookEndpoint>[] = [
    { id: 'url', Header: say('developers.webhooks.field.url'), place: 'lead' },
    {
      id: 'subscriptions',
      Header: say('developers.webhooks.field.subscriptions'),
      place: 'detail',
      Cell: ({ row }) => row.subscriptions.join(', '),
    },
    {
      id: 'signing_token',
      Header: say('developers.webhooks.field.signing_token'),
      place: 'detail',
      Cell: tokenCell,
    },
    {
      id: 'last_event_at',
      Header: say('developers.webhooks.field.last_event'),
      place: 'detail',
      Cell: eventsCell,
    },
    {
      id: 'enabled',
      Header: say('developers.webhooks.field.enabled'),
      place: 'end',
      Cell: stateCell,
    },
  ];
  return (
    <section className="developers__part">
      <div className="developers__head">
        <h2 className="title">
          <Text id="developers.webhooks.title" />
        </h2>
        <Button look="tertiary" onClick={add}>
          <Text id="developers.webhooks.add.button" />
        </Button>
      </div>
      <DataTable
        {...phase}
        data={endpoints}
        columns={columns}
        sortable={false}
        showPagination={false}
        noDataText={<Text id="developers.none" />}
        aria-label={say('developers.webhooks.title')}
      />
    </section>
  );
}
