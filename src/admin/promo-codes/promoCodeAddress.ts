import { AdminUrls } from '../AdminUrls';

/** Where a promo code is changed, or a new one made. */
export const promoCodeAddress = (id?: number) =>
  id === undefined
    ? AdminUrls.buildCompanyUrl('/promo-codes/add')
    : AdminUrls.buildCompanyUrl('/promo-codes/edit', { id });
