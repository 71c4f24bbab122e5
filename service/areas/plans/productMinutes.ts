import { Extensions } from '../../ground/Extensions';
import type { Service } from '../../ground/service';

/** What the minutes of one group of dial-in numbers cost, and how many are included. */
export interface Minutes {
  grouped_billing_id: number;
  /** "billing_groups.names.local" */
  description: string;
  /** In the currency's smallest unit, with a fraction: 1.5. */
  rate: number;
  free_usage: number;
}

/** Whoever keeps the groups of a product's dial-in numbers tells them here. New subscriptions take a copy. */
export const productMinutes = new Extensions<(productId: number) => readonly Minutes[]>();

export const copyOf = ({ grouped_billing_id, description, rate, free_usage }: Minutes): Minutes => ({
  grouped_billing_id,
  description,
  rate,
  free_usage,
});

export const minutesOf = (service: Pick<Service, 'cable'>, productId: number): Minutes[] =>
  [...productMinutes.of(service)].flatMap((tell) => tell(productId)).map(copyOf);
