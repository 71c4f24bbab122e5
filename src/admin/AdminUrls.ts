import { QueryString, RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';

type Query = Readonly<Record<string, string | number | undefined>>;

export const AdminUrls = {
  /** An address of the console. It keeps the company that a reseller's administrator is looking at. */
  buildCompanyUrl(path: string, query: Query = {}, hash = '') {
    const shown = Account.isResellerAdmin() ? RequestHelper.getQueryStringValue('company') : undefined;
    const company = query.company ?? shown;
    const search = QueryString.stringify(company === undefined ? query : { ...query, company });
    const isCompany = Account.isOrganizationAdmin() || company !== undefined;
    return { pathname: `/admin${isCompany ? '/company' : ''}${path}`, search: search && `?${search}`, hash };
  },
  /** Where a record of the list at `path` is changed, or a new one made. */
  buildRecordUrl: (path: string, id?: string | number) =>
    AdminUrls.buildCompanyUrl(`${path}/${id === undefined ? 'add' : 'edit'}`, { id }),
};
