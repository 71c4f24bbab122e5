/*
 * Lays out the dial-in number pages below one AreaStart, which gets the list of sources and the
 * company in view as their scope. The pages and the table then read from stores instead of loading
 * for themselves. A path that matches none of the named routes shows the table.
 */
import { Route, Routes } from 'react-router';
import { DialInBillingGroupActions, ProductBillingGroupActions } from '@/billing/product-groups';
import { ProductActions } from '@/billing/products';
import { companyIdInView } from '../company/companyInView';
import { type AreaSource, AreaStart } from '../frame/AreaStart';
import { AddDialInNumberPage, EditDialInNumberPage } from './DialInNumberPages';
import { DialInNumbersTable } from './DialInNumbersTable';
import { CarrierActions, DialInLocaleApi } from './dialInLists';
import { numbersSource } from './numbersSource';
import { RehomeNumberPage } from './RehomeNumberPage';
import { RequestDialInNumberPage } from './RequestDialInNumberPage';

/**
 * A company's id, or undefined for the whole site.
 */
type Scope = number | undefined;

/** What the table and the form choose from: of one company, or of the whole site. */
const sources: readonly AreaSource<Scope>[] = [
  numbersSource,
  {
    // Without a company the key is left out altogether. The loaders after this one ignore the
    // scope.
    load: (organization_id) =>
      ProductActions.getAll(organization_id === undefined ? {} : { organization_id }),
  },
  { load: () => DialInLocaleApi.index() },
  { load: () => CarrierActions.getAll() },
  { load: () => DialInBillingGroupActions.index() },
  { load: () => ProductBillingGroupActions.index() },
];

export function DialInNumbersRoutes() {
  // The company is also the key, so moving from company 7 to 8, or to the whole site ('all'),
  // remounts the area and drops the pages' local state.
  const company = companyIdInView();
  return (
    <AreaStart key={company ?? 'all'} sources={sources} scope={company}>
      <Routes>
        <Route path="add" element={<AddDialInNumberPage />} />
        <Route path="edit" element={<EditDialInNumberPage />} />
        <Route path="request" element={<RequestDialInNumberPage />} />
        <Route path="rehome" element={<RehomeNumberPage />} />
        <Route path="*" element={<DialInNumbersTable />} />
      </Routes>
    </AreaStart>
  );
}
