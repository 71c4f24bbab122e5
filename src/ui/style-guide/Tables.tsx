/*
 * Renders a paged table, a table of 10,000 rows, a pager of its own and a place to drop files. The
 * rows are generated from an index by `hosts`, with no randomness, so each load shows the same
 * data. Both tables share `columns`, the second without its last entry. The pager and the file
 * drop each keep their state in Tables and have no link to the tables above them.
 */
import { useState } from 'react';
import { IconButton } from '../button/IconButton';
import { Card } from '../card/Card';
import { FileDrop } from '../drop/FileDrop';
import { Pagination } from '../paging/Pagination';
import { type Column, DataTable } from '../table/DataTable';

/**
 * `plan` is null for a host without one, and the Plan column turns that into "(Unassigned)".
 */
interface Host {
  id: number;
  name: string;
  email: string;
  department: string;
  code: string;
  plan: string | null;
  live: boolean;
}

const NAMES = ['Amara Okafor', 'Hanna Berg', 'Ines Duarte', 'Jonas Weber', 'Kwame Boateng', 'Leila Haddad'];
const DEPARTMENTS = ['Sales', 'Product', 'Design', 'Support', 'Engineering'];
/**
 * Makes `count` rows whose ids run up from 10,412. The first row's code is 7 × 48,211,930 =
 * 337,483,510, shown as "337 483 510". Larger products are cut to nine digits, and padStart
 * restores leading zeros: index 14 leaves 12,450,530, shown as "012 450 530". The plan is null at
 * indexes 3, 7, 11 and so on, and `live` is true at 1, 6, 11.
 */
const hosts = (count: number): Host[] =>
  Array.from({ length: count }, (_, index) => {
    // The modulo starts the six names over, so index 6 has the first name again. The index added
    // to the email keeps it unique all the same; `index || ''` leaves the number off for index 0.
    const name = NAMES[index % NAMES.length] as string;
    return {
      id: 10_412 + index,
      name,
      email: `${name.split(' ')[0]?.toLowerCase()}${index || ''}@northwind.example`,
      department: DEPARTMENTS[index % DEPARTMENTS.length] as string,
      code: String(((index + 7) * 48_211_930) % 1e9)
        .padStart(9, '0')
        .replace(/(...)(...)/, '$1 $2 '),
      plan: index % 4 === 3 ? null : 'Business',
      live: index % 5 === 1,
    };
  });

/**
 * The order matters: the large table takes the first six with slice(0, 6), which drops the
 * actions. A column inserted before them would push Plan out of that table.
 */
const columns: Column<Host>[] = [
  { id: 'id', Header: 'ID' },
  {
    id: 'name',
    Header: 'Name',
    place: 'lead',
    // Reads the whole row, because the look of the name depends on `live`, a field without a
    // column.
    Cell: ({ row }) => <b className={row.live ? 'table__live' : 'strong'}>{row.name}</b>,
  },
  { id: 'email', Header: 'Email' },
  { id: 'department', Header: 'Department' },
  { id: 'code', Header: 'Access code' },
  { id: 'plan', Header: 'Plan', Cell: ({ value }) => String(value ?? '(Unassigned)') },
  {
    id: 'actions',
    Header: 'Actions',
    place: 'end',
    sortable: false,
    filterable: false,
    // The label includes the host's name, so that the icon buttons of different rows can be told
    // apart by a screen reader.
    Cell: ({ row }) => (
      <span className="table__actions">
        <IconButton icon="edit" size="small" label={`Edit ${row.name}`} />
        <IconButton icon="trash" size="small" label={`Delete ${row.name}`} />
      </span>
    ),
  },
];
/**
 * Both lists are made once at module load. Built inside the component, they would be new arrays on
 * each render, with 10,000 objects to create every time the page or the files change.
 */
const few = hosts(24);
const many = hosts(10_000);

export function Tables() {
  // Starts at 10 of 20, so there are pages on both sides to show.
  const [page, setPage] = useState(10);
  // Each drop replaces the list, as setFiles is the handler itself; earlier files are not kept.
  const [files, setFiles] = useState<readonly File[]>([]);
  return (
    <>
      <Card title="Table">
        <DataTable
          aria-label="Hosts"
          data={few}
          columns={columns}
          filterable
          defaultPageSize={10}
          defaultSorted={[{ id: 'id', desc: false }]}
        />
      </Card>
      <Card title="Table of 10,000 rows">
        <DataTable aria-label="All hosts" data={many} columns={columns.slice(0, 6)} showPagination={false} />
      </Card>
      <Card title="Pages">
        <Pagination page={page} pages={20} onPageChange={setPage} />
      </Card>
      <Card title="Files dropped on their place">
        <FileDrop onFilesDropped={setFiles}>
          <p className="empty">
            {files.length ? files.map(({ name }) => name).join(', ') : 'Drop files here'}
          </p>
        </FileDrop>
      </Card>
    </>
  );
}
