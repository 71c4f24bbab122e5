import { AdminUrls } from '../AdminUrls';

/** Where a product of the catalogue is changed. */
export const productAddress = (slug: string, more = '') =>
  AdminUrls.buildCompanyUrl(`/products/${encodeURIComponent(slug)}${more}`);
