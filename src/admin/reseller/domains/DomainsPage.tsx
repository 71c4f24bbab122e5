/*
 * Lists the child domains and opens the console of one of them. The table gets its store and
 * actions from listResource; the button in a row posts to that domain's administer address, and
 * the browser then leaves for the url in the answer. A warning stands above the list if the page's
 * own address carries "refused".
 */
import { useState } from 'react';
import { RequestHelper, settle } from '@/core/requests';
import { listResource } from '@/core/resources';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { FormError } from '@/ui/form/FormError';
import { ListPage } from '@/ui/frames/records';
import type { Column } from '@/ui/table/DataTable';
import { useServerTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** A brand below this one, with companies and hosts of its own. */
export interface ChildDomain {
  readonly id: number;
  readonly display_name: string;
  readonly domain: string;
}

/**
 * Adds the record's type to the interface in core/resources by declaration merging, which ties the
 * name CHILD_DOMAINS to ChildDomain.
 */
declare module '@/core/resources' {
  interface ListResources {
    CHILD_DOMAINS: ChildDomain;
  }
}

const PATH = '/child_domains';
const list = listResource('CHILD_DOMAINS', PATH);

/** The brands below this one. Their own consoles open from here, and lead back. */
export function DomainsPage() {
  const say = useMessage();
  // The domain let nobody in: a link to it is good once, and for a minute.
  const [wasRefused] = useState(() => Boolean(RequestHelper.getQueryStringValue('refused')));
  // One flag for all rows: while one domain is being opened, no button can start a second request.
  const [isOpening, setOpening] = useState(false);
  async function administer({ id }: ChildDomain) {
    setOpening(true);
    // The url is used once, straight from the answer, and is not kept in state. A failure comes
    // back as error instead of being thrown, so the lines below run either way.
    const { error } = await settle(
      () => RequestHelper.postJSON<{ url: string }>(`${PATH}/${id}/administer`, {}),
      { succeed: ({ url }) => RequestHelper.goToUrl(url) },
    );
    // Also needed after a failure, or the buttons would stay disabled and nobody could try again.
    setOpening(false);
    if (error) Toasts.error(<FormError error={error} />);
  }
  // The name in the unseen span tells the buttons apart for screen readers, as in "Administer
  // child domain Tidewater".
  const actions: Column<ChildDomain>['Cell'] = ({ row }) => (
    <Button look="tertiary" size="small" disabled={isOpening} onClick={() => void administer(row)}>
      <Text id="domains.table.administer.tooltip" /> <span className="unseen">{row.display_name}</span>
    </Button>
  );
  const columns: Column<ChildDomain>[] = [
    { id: 'id', Header: say('domains.headers.id'), place: 'detail' },
    { id: 'display_name', Header: say('domains.headers.display_name'), place: 'lead' },
    { id: 'domain', Header: say('domains.headers.domain') },
    {
      id: 'actions',
      Header: say('domains.headers.actions'),
      place: 'end',
      sortable: false,
      filterable: false,
      Cell: actions,
    },
  ];
  const { table } = useServerTable({ ...list, columns });
  return (
    <ListPage {...table} title="domains.title" className="table--few">
      <Alert open={wasRefused} type="warning" message={<Text id="domains.refused" />} />
    </ListPage>
  );
}
