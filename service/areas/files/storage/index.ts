import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { defineArea } from '../../../ground/area';
import { paged } from '../../../ground/paged';
import type { Account } from '../../people/accounts/Account';
import { companyAdministrator, findAccount, signedIn } from '../../people/accounts/rights';
import { administration } from '../../people/console/administration';
import { serveCsvExport } from '../../people/csvExports/serveCsvExport';
import { findCompany } from '../../people/organizations/Company';
import { fileEnds, fileNews } from '../driveFiles/fileEnds';
import type { StoredFile } from '../driveFiles/StoredFile';
import { keepClean } from './keepClean';
import { storageSizes } from './room';
import { billedFile, isMonth, type Retention, type StoredSpan } from './StoredSpan';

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
const Interval = z.enum(['day', 'month', 'year']).nullable();
/** Fields hold what was typed: "30". */
const Value = z.union([z.null(), z.coerce.number().int().min(1).max(10_000)]);
/** What isn't said stays as it is. */
const Policy = z
  .object({
    recordings_value: Value,
    recordings_interval: Interval,
    shared_during_meetings_value: Value,
    shared_during_meetings_interval: Interval,
  })
  .partial();

function ordered<Item extends object>(
  items: readonly Item[],
  { order_by = { id: '', desc: true } }: z.infer<typeof Order>,
  usual: string,
) {
  const field = (order_by.id || usual) as keyof Item;
  const turn = order_by.desc ? -1 : 1;
  const compare = (a: unknown, b: unknown) =>
    typeof a === 'number' && typeof b === 'number' ? a - b : String(a ?? '').localeCompare(String(b ?? ''));
  return [...items].sort((a, b) => turn * compare(a[field], b[field]));
}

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

    const note = (files: readonly StoredFile[]) => {
      for (const file of files) {
        if (file.size === null || storedSpans.get(file.id)) continue;
        const account = findAccount(data, file.account_id);
        if (account) storedSpans.put(spanOf(file, account));
      }
    };
    fileNews.of(service).add((event, files) => event === 'UPDATE' && note(files));
    /** Files that nobody announced: the demo's, and those of older releases. */
    const noteOld = () => {
      const there = tables.driveFiles.count({ size: { not: null } });
      if (storedSpans.count({ deleted_at: null }) < there)
        note(tables.driveFiles.find({ size: { not: null } }));
    };
    fileEnds
      .of(service)
      .add(({ id }) => void storedSpans.change(id, { deleted_at: new Date().toISOString() }));

    /** The hosts that somebody asks about, with what their files take. */
    function sizesFor(request: FastifyRequest) {
      const asked = Hosts.parse(request.query);
      const organization_id = administration(service, request).company?.id;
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
      noteOld();
      const from = new Date(`${asked.year_month}-01T00:00:00Z`);
      const to = new Date(from);
      to.setUTCMonth(to.getUTCMonth() + 1);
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
      return filesRetentions.put({ ...retentionOf(Number(params.id)), ...Policy.parse(body) });
    });

    keepClean(service);
  },
});
