/*
 * Sets up the area that keeps the companies: it starts with none, fills fields that older records
 * lack from the defaults of newCompany, and registers three groups of routes.
 */
import { defineArea } from '../../../ground/area';
import { type Company, newCompany } from './Company';
import { serveCompanies } from './serveCompanies';
import { serveCurrentCompany } from './serveCurrentCompany';
import { serveNewCompanies } from './serveNewCompanies';

export default defineArea({
  name: 'organizations',
  byRecord: true,
  seed: () => [],
  // The first releases knew nothing of when a company came.
  upgrade: (old) => (old as Company[]).map(newCompany),

  start(service) {
    serveCurrentCompany(service);
    serveCompanies(service);
    serveNewCompanies(service);
  },
});
