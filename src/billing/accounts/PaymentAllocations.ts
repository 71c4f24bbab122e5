import { ResourceSlice } from '@/core/slices';

/** The part of a payment that was for one invoice. */
export interface PaymentAllocation {
  readonly id: number;
  /** The invoice's. */
  readonly number: string;
  readonly account_transaction_id: number;
  readonly amount: number;
  readonly currency: string;
}

export const PaymentAllocationsResource = new ResourceSlice<PaymentAllocation>('PaymentAllocations', {
  path: '/payment_allocations',
});
