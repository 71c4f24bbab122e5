/*
 * Answers a list request with one page of companies, each row pairing a company with its figures.
 * The company's own columns filter first. Only when the query names subscriptions or products are
 * figures worked out for every company left, because they then decide which rows stay; otherwise
 * they are looked up after paging.
 */
import type { FastifyReply, FastifyRequest } from 'fastify';
import { paged } from '../../../ground/paged';
import type { Service } from '../../../ground/service';
import { type Columns, wantedRows } from '../console/lists';
import { type Company, companyFigures } from './Company';

const columns: Columns<Company> = {
  id: 'id',
  legacy_account_number: 'legacy_account_number',
  name: 'name',
  accounting_id: 'accounting_id',
  subdomain: 'subdomain',
  created_at: 'created_at',
  deleted_at: 'deleted_at',
};

type Figures = { status: string | null | undefined; product_name: string | null | undefined };
const figureColumns: Columns<Figures> = {
  'subscriptions[status]': 'status',
  'products[name]': 'product_name',
  status: 'status',
  product_name: 'product_name',
};

/** The companies of one page with what they have subscribed to. Of all others that is looked up only to filter by it. */
export function companiesPage(
  service: Service,
  request: FastifyRequest,
  reply: FastifyReply,
  companies: readonly Company[],
) {
  const known = companyFigures.of(service);
  const withFigures = (company: Company) => {
    // These defaults hold until an area that knows more overwrites them; where two areas set the
    // same key, the later one wins.
    const figures = { status: company.deleted_at ? 'Cancelled' : 'Active', product_name: '', balance: [] };
    for (const add of known) Object.assign(figures, add(company));
    return { company, figures };
  };
  const found = wantedRows(request, companies, columns);
  const { subscriptions, products } = request.query as Record<string, unknown>;
  if (!subscriptions && !products) return paged(request, reply, found).map(withFigures);
  const rows = found.map((company) => {
    const row = withFigures(company);
    // The figures are also spread onto the row itself, since the column names above read status
    // and product_name from its top level.
    return { ...row, ...row.figures };
  });
  const wanted = wantedRows({ query: { subscriptions, products } }, rows, figureColumns);
  return paged(request, reply, wanted);
}
