import { listResource } from '@/core/resources';

/** Who stands on invoices, and where: a company, or the reseller's own site. */
export interface BillingAddress {
  readonly id: number;
  readonly name: string;
  readonly tax_numbers: string;
  readonly address: string;
  readonly city: string;
  readonly zip: string;
  /** "US"; empty until it is known. */
  readonly country: string;
  /** "CA", in the United States and Canada. */
  readonly state: string;
  readonly organization_id: number | null;
  readonly site_domain_id: number | null;
}

declare module '@/core/resources' {
  interface ListResources {
    BILLING_ADDRESS: BillingAddress;
  }
}

export const { store: BillingAddressStore, actions: BillingAddressActions } = listResource(
  'BILLING_ADDRESS',
  '/billing_address',
);
