/*
 * Tells how many bytes hosts' files take and which stored files a month is charged for, each as a
 * paged list and as a CSV export. Both go the same way: the query is parsed, `administration`
 * gives the company that narrows the answer, the rows are built from accounts or stored spans, and
 * `ordered` sorts them. An export calls the same function as its page, so a change to the filter
 * or the order reaches both. Nothing is kept between requests.
 */
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { paged } from '../../../ground/paged';
import type { Service } from '../../../ground/service';
import { signedIn } from '../../people/accounts/rights';
import { administration } from '../../people/console/administration';
import { serveCsvExport } from '../../people/csvExports/serveCsvExport';
import { storageSizes } from './room';
import { billedFile, isMonth } from './StoredSpan';

/** "order_by[id]=size&order_by[desc]=true" */
const Order = z.object({
  order_by: z.object({ id: z.string(), desc: z.stringbool().default(false) }).optional(),
});
const Hosts = Order.extend({
  organization_id: z.coerce.number().optional(),
  site_domain_id: z.string().optional(),
  id: z.string().default(''),
});
const Month = Order.extend({
  year_month: z.string().refine(isMonth),
});

/**
 * Without `order_by` the usual field counts, largest first. Once `order_by` is there, a missing
 * `desc` has become false in the schema, so `order_by[id]=email` alone runs from A to Z.
 */
function ordered<Item extends object>(
  items: readonly Item[],
  { order_by = { id: '', desc: true } }: z.infer<typeof Order>,
  usual: string,
) {
  const field = (order_by.id || usual) as keyof Item;
  const turn = order_by.desc ? -1 : 1;
  // Numbers compare by value, so 9 comes before 10; as text it would come after. Null or missing
  // values count as empty text and come first when rising.
  const compare = (a: unknown, b: unknown) =>
    typeof a === 'number' && typeof b === 'number' ? a - b : String(a ?? '').localeCompare(String(b ?? ''));
  return [...items].sort((a, b) => turn * compare(a[field], b[field]));
}

/**
 * How much room the files of hosts take, and the files that a month is charged for. `noteOld` notes those first that
 * nobody has announced.
 */
export function serveSizes(service: Service, noteOld: () => void): void {
  const { http, data } = service;
  const { storedSpans } = service.tables;

  /** The hosts that are asked about, with what their files take. */
  function sizesFor(request: FastifyRequest) {
    const asked = Hosts.parse(request.query);
    const organization_id = administration(service, request).company?.id;
    // The number is searched as text: "12" finds hosts 12, 112 and 120, and the default empty text
    // finds all. Without a company from `administration`, hosts of every company pass.
    const hosts = data.accounts.filter(
      (account) =>
        !account.deleted_at &&
        (organization_id === undefined || account.organization_id === organization_id) &&
        String(account.id).includes(asked.id),
    );
    return ordered(storageSizes(service, hosts), asked, 'total_size');
  }
  http.get('/accounts/storage_size', (request, reply) => {
    const { organization_id, site_domain_id } = Hosts.parse(request.query);
    if (organization_id === undefined && site_domain_id === undefined)
      return storageSizes(service, [signedIn(data, request.session)]);
    const sizes = sizesFor(request);
    // Gets the whole list and cuts the page itself. The sum below is set afterwards, because a
    // later `reply.header` replaces an earlier value of the same name.
    const page = paged(request, reply, sizes);
    // here it is what all of them take, in bytes
    reply.header(
      'total',
      sizes.reduce((sum, { total_size }) => sum + total_size, 0),
    );
    return page;
  });
  serveCsvExport(
    service,
    '/accounts/storage_export_csv',
    {
      'Host ID': ({ id }) => id,
      'Host Name': ({ host_name }) => host_name,
      Email: ({ email }) => email,
      'Company ID': ({ organization_id }) => organization_id,
      'Company Name': ({ organization_name }) => organization_name,
      'Recordings (bytes)': ({ recordings_size }) => recordings_size,
      'Content Library (bytes)': ({ content_library_size }) => content_library_size,
      'Uploaded (bytes)': ({ shared_during_meetings_size }) => shared_during_meetings_size,
      'Total (bytes)': ({ total_size }) => total_size,
    },
    sizesFor,
  );

  /** The files that a month is charged for, each with its part of the month. */
  function billedIn(request: FastifyRequest) {
    const organization_id = administration(service, request).company?.id;
    const asked = Month.parse(request.query);
    // Must come before the spans are read, or files noted only now would be missing from this
    // answer.
    noteOld();
    const from = new Date(`${asked.year_month}-01T00:00:00Z`);
    const to = new Date(from);
    // December rolls over into January of the next year; the day is the 1st, so no month is
    // skipped.
    to.setUTCMonth(to.getUTCMonth() + 1);
    // Keeps each span that touches the month. For 2027-04, a file created on 30 April counts,
    // while one deleted exactly at the start of 1 April doesn't. Times are ISO text in UTC, which
    // sorts as time does.
    const spans = storedSpans
      .find({
        ...(organization_id !== undefined && { organization_id }),
        created_at: { below: to.toISOString() },
      })
      .filter(({ deleted_at }) => deleted_at === null || deleted_at > from.toISOString());
    return ordered(
      spans.map((span) => billedFile(span, from, to)),
      asked,
      'gb_month',
    );
  }
  http.get('/accounts/billing_storage', (request, reply) => paged(request, reply, billedIn(request)));
  serveCsvExport(
    service,
    '/accounts/billing_storage_export_csv',
    {
      'File Name': ({ filename }) => filename,
      'File ID': ({ id }) => id,
      'Host ID': ({ account_id }) => account_id,
      'Created Date': ({ created_at }) => created_at,
      'Deleted Date': ({ deleted_at }) => deleted_at,
      'File Size (bytes)': ({ size }) => size,
      'Month (bytes)': ({ gb_month }) => gb_month,
    },
    billedIn,
  );
}
