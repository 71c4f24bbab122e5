import { z } from 'zod';
import type { Service } from '../../../ground/service';
import { companyAdministrator } from '../../people/accounts/rights';
import { findCompany } from '../../people/organizations/Company';
import type { Retention } from './StoredSpan';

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

/** How long companies keep their files. */
export function serveRetentions(service: Service): void {
  const { http, data } = service;
  const { filesRetentions } = service.tables;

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
}
