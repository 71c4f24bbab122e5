/*
 * Keeps a span of time for stored files, from the update that first tells their size until their
 * end, and serves what is asked about room, billing and retention. The listeners fill the spans;
 * the billing route reads them back for one month. Requests are parsed and the rights of the
 * session checked before lists are gathered, ordered and cut into pages. Retention is one record
 * per company, kept under the company's id.
 */
import { z } from 'zod';
import { defineArea } from '../../ground/area';
import { paged } from '../../ground/paged';
import type { Account } from '../accounts/Account';
import { companyAdministrator, findAccount, resellerAdministrator, signedIn } from '../accounts/rights';
import { fileEnds, fileNews } from '../driveFiles/fileEnds';
import type { StoredFile } from '../driveFiles/StoredFile';
import { findCompany } from '../organizations/Company';
import { keepClean } from './keepClean';
import { storageSizes } from './room';
import { billedFile, isMonth, type Retention, type StoredSpan } from './StoredSpan';

/** "order_by[id]=size&order_by[desc]=true" */
const Order = z.object({
  'order_by[id]': z.string().optional(),
  'order_by[desc]': z.stringbool().default(false),
});
const Hosts = Order.extend({
  organization_id: z.coerce.number().optional(),
  site_domain_id: z.string().optional(),
  id: z.string().default(''),
});
/**
 * A month has to pass isMonth here because dates are built from it below, and toISOString throws
 * on an invalid date.
 */
const Month = Order.extend({
  organization_id: z.coerce.number().optional(),
  year_month: z.string().refine(isMonth),
});
const Interval = z.enum(['day', 'month', 'year']).nullable();
/** Fields hold what was typed: "30". */
const Value = z.union([z.null(), z.coerce.number().int().min(1).max(10_000)]);
/**
 * All four fields must be sent, as null is a choice and a missing field is refused. So a policy is
 * replaced whole.
 */
const Policy = z.object({
  recordings_value: Value,
  recordings_interval: Interval,
  shared_during_meetings_value: Value,
  shared_during_meetings_interval: Interval,
});

/**
 * Without a field to order by, the usual one is taken with the largest first, whatever
 * order_by[desc] says: sizes 5 and 20 come as 20, 5. With a field named, they come as 5, 20 unless
 * desc is asked for. An unknown field compares as equal and leaves the order as it was.
 */
function ordered<Item extends object>(items: readonly Item[], order: z.infer<typeof Order>, usual: string) {
  const field = (order['order_by[id]'] ?? usual) as keyof Item;
  const turn = order['order_by[id]'] === undefined || order['order_by[desc]'] ? -1 : 1;
  const compare = (a: unknown, b: unknown) =>
    typeof a === 'number' && typeof b === 'number' ? a - b : String(a ?? '').localeCompare(String(b ?? ''));
  return [...items].sort((a, b) => turn * compare(a[field], b[field]));
}

/**
 * The company is the one the account belongs to when the span is noted.
 */
const spanOf = (file: StoredFile, account: Account): StoredSpan => ({
  id: file.id,
  account_id: account.id,
  organization_id: account.organization_id,
  filename: file.filename,
  size: file.size ?? 0,
  created_at: file.created_at,
  deleted_at: null,
});

/** How much room files take, whose they are, and how long they are kept. */
export default defineArea({
  tables: {
    storedSpans: { by: ['organization_id', 'account_id'] },
    filesRetentions: {},
  },
  start(service) {
    const { http, data, tables } = service;
    const { storedSpans, filesRetentions } = tables;

    fileNews.of(service).add((event, files) => {
      for (const file of event === 'UPDATE' ? files : []) {
        // A span is written once. Putting it again on a later update would set deleted_at back to
        // null.
        if (file.size === null || storedSpans.get(file.id)) continue;
        const account = findAccount(data, file.account_id);
        if (account) storedSpans.put(spanOf(file, account));
      }
    });
    // The span outlives its file, since a file that ended during a month still counts for that
    // month.
    fileEnds
      .of(service)
      .add(({ id }) => void storedSpans.change(id, { deleted_at: new Date().toISOString() }));

    http.get('/accounts/storage_size', (request, reply) => {
      const { session } = request;
      const asked = Hosts.parse(request.query);
      const { organization_id, site_domain_id } = asked;
      // Without either id, people get their own account's size alone, with no paging and no total.
      if (organization_id === undefined && site_domain_id === undefined)
        return storageSizes(service, [signedIn(data, session)]);
      if (organization_id === undefined) resellerAdministrator(data, session);
      else companyAdministrator(data, session, organization_id);
      // The id matches in part: "12" finds 120 and 312.
      const hosts = data.accounts.filter(
        (account) =>
          !account.deleted_at &&
          (organization_id === undefined || account.organization_id === organization_id) &&
          String(account.id).includes(asked.id),
      );
      const sizes = ordered(storageSizes(service, hosts), asked, 'total_size');
      const page = paged(request, reply, sizes);
      // here it is what all of them take, in bytes
      reply.header(
        'total',
        sizes.reduce((sum, { total_size }) => sum + total_size, 0),
      );
      return page;
    });

    http.get('/accounts/billing_storage', (request, reply) => {
      const asked = Month.parse(request.query);
      const { organization_id } = asked;
      if (organization_id === undefined) resellerAdministrator(data, request.session);
      else companyAdministrator(data, request.session, organization_id);
      const from = new Date(`${asked.year_month}-01T00:00:00Z`);
      const to = new Date(from);
      // December rolls over into January of the next year. The day is the first, so no shorter
      // month can push the date further.
      to.setUTCMonth(to.getUTCMonth() + 1);
      // A file counts if its span touches the month: created on 20 January and deleted on 3
      // February, it is in both. Dates are compared as ISO text, which sorts by time as long as
      // they share one form.
      const spans = storedSpans
        .find({
          ...(organization_id !== undefined && { organization_id }),
          created_at: { below: to.toISOString() },
        })
        .filter(({ deleted_at }) => deleted_at === null || deleted_at > from.toISOString());
      return paged(
        request,
        reply,
        ordered(
          spans.map((span) => billedFile(span, from, to)),
          asked,
          'gb_month',
        ),
      );
    });

    /** A company that has decided nothing keeps its files for as long as it is a customer. Its id is the record's. */
    const retentionOf = (id: number): Retention =>
      filesRetentions.get(id) ?? {
        id,
        organization_id: findCompany(service, id).id,
        recordings_value: null,
        recordings_interval: null,
        shared_during_meetings_value: null,
        shared_during_meetings_interval: null,
      };
    http.get('/files_retentions', ({ session, query }) => {
      const { organization_id } = z.object({ organization_id: z.coerce.number() }).parse(query);
      companyAdministrator(data, session, organization_id);
      return [retentionOf(organization_id)];
    });
    http.put<{ Params: { id: string } }>('/files_retentions/:id', ({ session, params, body }) => {
      companyAdministrator(data, session, params.id);
      // Policy drops keys it doesn't know, so a body can't replace the id or the company.
      return filesRetentions.put({ ...retentionOf(Number(params.id)), ...Policy.parse(body) });
    });

    keepClean(service);
  },
});
