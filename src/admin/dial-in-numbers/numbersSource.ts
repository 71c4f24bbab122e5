import { CompanyNumberActions } from '@/dial-in-numbers';
import type { AreaSource } from '../frame/AreaStart';

/** The numbers of one company, or of the whole site. There are thousands: only screens that offer them ask for them. */
export const numbersSource: AreaSource<number | undefined> = {
  load: (organization_id) =>
    CompanyNumberActions.index({
      ...(organization_id !== undefined && { organization_id }),
      exclude_hidden: false,
      exclude_inactive: false,
      exclude_organization_hidden: false,
    }),
};
