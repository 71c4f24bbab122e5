/*
 * Shows the recorded greetings of the company in view as a table with a player and a delete button
 * for each. The rows come from PromptStore through useWholeTable, which gets the list by way of
 * the index action defined here. A deletion goes through PromptActions and, once it has succeeded,
 * has the company's languages fetched again, because PromptLocaleStore keeps them apart from the
 * greetings.
 */
import { useState } from 'react';
import { Button } from '@/ui/button/Button';
import { ListPage } from '@/ui/frames/records';
import type { Column } from '@/ui/table/DataTable';
import { useWholeTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { AdminUrls } from '../AdminUrls';
import { companyIdInView } from '../company/companyInView';
import { type Greeting, PromptActions, PromptStore } from './greetings';
import { PromptLocaleActions } from './PromptLocaleStore';
import './greetings.css';

/**
 * The company is looked up when the list is asked for, not when the module loads, so the request
 * follows whichever company is in view by then.
 */
const actions = { index: () => PromptActions.index({ organization_id: companyIdInView() }) };

/** What callers of the company's meetings hear first, in each language that it has recorded. */
export function GreetingsPage() {
  const say = useMessage();
  const table = useWholeTable({ store: PromptStore, actions });

  /** What is being deleted: a second press would only be told that it is gone. */
  const [leaving, setLeaving] = useState<number>();

  // The company comes from the row itself. The button is freed before the error is looked at, so a
  // failed deletion can be tried again.
  async function remove({ id, organization_id }: Greeting) {
    setLeaving(id);
    const { error } = await PromptActions.destroy(id, { organization_id });
    setLeaving(undefined);
    if (error) Toasts.error(say('errors.generic_error'));
    // The forms of hosts offer what is left.
    else void PromptLocaleActions.getAll(organization_id);
  }
  // Tells apart the players and delete buttons of several rows for screen readers, since the
  // visible text is the same in each: the title is followed by the locale, such as "en-US".
  const nameOf = ({ locale }: Greeting) => `${say('greetings.title')} ${locale}`;
  const nameCell: Column<Greeting>['Cell'] = ({ row }) => <Text id={`greetings.name.${row.name}`} />;
  // With preload set to none, opening the page doesn't ask the browser to load every recording.
  const soundCell: Column<Greeting>['Cell'] = ({ row }) => (
    // biome-ignore lint/a11y/useMediaCaption: a greeting says what every greeting says
    <audio className="greeting" controls preload="none" src={row.url} aria-label={nameOf(row)}>
      <Text id="add_greeting.browser_no_support" />
    </audio>
  );
  const deletion: Column<Greeting>['Cell'] = ({ row }) => (
    <Button look="clear" icon="trash" disabled={leaving === row.id} onClick={() => void remove(row)}>
      <Text id="greetings.delete" /> <span className="unseen">{nameOf(row)}</span>
    </Button>
  );
  const columns: Column<Greeting>[] = [
    { id: 'locale', Header: say('greetings.title_locale'), place: 'lead' },
    {
      id: 'name',
      Header: say('greetings.title_name'),
      Cell: nameCell,
    },
    {
      id: 'url',
      Header: say('greetings.title_url'),
      Cell: soundCell,
    },
    {
      id: 'id',
      Header: say('greetings.delete'),
      place: 'end',
      Cell: deletion,
    },
  ];
  return (
    <ListPage
      {...table}
      title="greetings.title"
      note="greetings.description"
      add={{ text: 'greetings.add_prompt', to: AdminUrls.buildCompanyUrl('/add-greeting') }}
      className="table--few"
      filterable={false}
      sortable={false}
      columns={columns}
    />
  );
}
