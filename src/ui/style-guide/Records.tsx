/*
 * Renders the building blocks of record pages: a list with a detail panel, a table in each of its
 * states without rows, a form that saves, and a list of places. Saving and Opened hold the
 * interactive parts, and Records lays them out with the fixed data. The form's path runs from
 * SavingForm to `send`, which waits a second and answers with an Outcome in memory, so no request
 * is made. The list's path runs from a click on an Entry through `opened` to the Panel beside it.
 */
import { useState } from 'react';
import type { Outcome } from '@/core/requests';
import { Button } from '../button/Button';
import { Card } from '../card/Card';
import { Empty } from '../empty/Empty';
import { askFirst } from '../form/askFirst';
import { SavingForm } from '../form/SavingForm';
import { TextField } from '../form/TextField';
import { useSaving } from '../form/useSaving';
import { Beside } from '../frames/Beside';
import { Book, BookPart, Entry } from '../frames/Book';
import { Panel } from '../frames/Panel';
import { PlaceList } from '../frames/PlaceList';
import { type Column, DataTable } from '../table/DataTable';

/** The service's answer after a second: an empty name is refused, at its field. */
const send = (entries: FormData) =>
  new Promise<Outcome>((answer) =>
    setTimeout(
      () =>
        answer(
          entries.get('name') ? { data: {} } : { error: { message: 'Name is required.', field: 'name' } },
        ),
      1_000,
    ),
  );

/**
 * `saving` links the hook to the form, and `send` does the work. A refusal arrives as a resolved
 * Outcome with an `error`, not as a rejected promise, so it needs no catch. Its `field` is 'name',
 * which has to match the TextField's name for the message to be tied to that input.
 */
function Saving() {
  const saving = useSaving('settings.chimes.save_success');
  // Opens the question only when called. The click handler discards the result with `void`, so
  // either answer leaves the form and its data as they were.
  const ask = () =>
    askFirst({
      title: 'Delete this host?',
      children: 'Their meetings end with them.',
      confirm: 'Delete host',
      confirmType: 'error',
      cancel: 'Keep',
    });
  return (
    <SavingForm
      saving={saving}
      onSave={send}
      actions={
        <Button look="clear" icon="trash" onClick={() => void ask()}>
          Delete
        </Button>
      }
    >
      <TextField id="name" name="name" label="Name" note="Save it empty, too." defaultValue="Hanna Berg" />
    </SavingForm>
  );
}

/**
 * A meeting's name is its React key and also what `opened` is compared with, so names must be
 * unique across the days. If two days shared a name, opening one would mark both as current.
 */
const DAYS = [
  { day: '14', weekday: 'Thu', meetings: ['Design review', 'Quarterly numbers'] },
  { day: '15', weekday: 'Fri', meetings: ['Coffee with Lisbon'] },
];

function Opened() {
  // Holds the name of the open meeting, and undefined while none is open. The same value supplies
  // the panel's title and the `current` mark, so the two cannot disagree; closing the panel clears
  // both.
  const [opened, setOpened] = useState<string>();
  // The time is made from the position within the day: index 0 gives 9:30 and index 1 gives 10:30.
  // Counting starts again for each day, and past index 14 the hour would exceed 23.
  return (
    <Beside
      opened={
        opened && (
          <Panel title={opened} onClose={() => setOpened(undefined)}>
            <p>What was opened from the list. On a phone it covers the page.</p>
          </Panel>
        )
      }
    >
      <Book>
        {DAYS.map(({ day, weekday, meetings }) => (
          <BookPart key={day} name={day} note={weekday}>
            {meetings.map((meeting, index) => (
              <Entry
                key={meeting}
                at={`${9 + index}:30`}
                name={meeting}
                note="Hanna Berg"
                end="45 min"
                current={meeting === opened}
                onClick={() => setOpened(meeting)}
              />
            ))}
          </BookPart>
        ))}
      </Book>
    </Beside>
  );
}

/**
 * The table gets an empty array, which says nothing about its rows, so the row type is spelt out
 * here.
 */
const COLUMNS: Column<{ id: number; name: string }>[] = [
  { id: 'name', Header: 'Name', place: 'lead' },
  { id: 'id', Header: 'ID' },
];
/**
 * Each entry is a set of DataTable props plus a title. The title is taken out first and serves as
 * key and aria-label; the rest is spread last, so an entry can override the common props. `error`
 * appears both as a message key and as an object with a status, to show the two forms.
 */
const STATES = [
  { title: 'Loading', loading: true },
  { title: 'Empty', noDataText: <Empty icon="users" title="No hosts yet" /> },
  { title: 'Failed', error: 'errors.generic_error' },
  { title: 'Not allowed', error: { message: 'Forbidden', status: 403 } },
];
/**
 * Goes to all four tables as onRetry, so a retry has something to call but loads nothing.
 */
const nothing = () => {};

/** What lists of records, and the pages behind them, are made of. */
export const Records = () => (
  <>
    <Card title="List, and what was opened from it">
      <Opened />
    </Card>
    <Card title="Table without rows">
      <div className="guide__states">
        {STATES.map(({ title, ...state }) => (
          <DataTable
            key={title}
            aria-label={title}
            data={[]}
            columns={COLUMNS}
            showPagination={false}
            onRetry={nothing}
            {...state}
          />
        ))}
      </div>
    </Card>
    <div className="guide__columns">
      <Card title="Form that saves">
        <Saving />
      </Card>
      <Card title="Places of a page">
        <PlaceList
          label="Settings"
          groups={[
            [
              { to: '/system/styles', name: 'Profile' },
              { to: '/system/styles/password', name: 'Password' },
            ],
            [
              { to: '/system/styles/meetings', name: 'Meetings' },
              { to: '/system/styles/security', name: 'Security' },
            ],
          ]}
        />
      </Card>
    </div>
  </>
);
