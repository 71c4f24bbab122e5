import { z } from 'zod';
import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';

/** What the minutes of one group of dial-in numbers cost, and how many are included. */
export interface Minutes {
  grouped_billing_id: number;
  /** "billing_groups.names.local" */
  description: string;
  /** In the currency's smallest unit, with a fraction: 1.5. */
  rate: number;
  free_usage: number;
}

/** Rates have a tenth of the smallest unit: what is kept is what is charged. An empty field is no price. */
export const Rate = z
  .number('Rate can not be negative')
  .min(0, 'Rate can not be negative')
  .max(1_000_000)
  .transform((rate) => Math.round(rate * 10) / 10);
export const FreeMinutes = z
  .number('Minutes must be a positive integer')
  .int('Minutes must be a positive integer')
  .min(0, 'Minutes must be a positive integer')
  .max(100_000_000);

/** The area that keeps the groups of a product's dial-in numbers adds them here. New subscriptions take a copy. */
export const productMinutes = new Extensions<(productId: number) => readonly Minutes[]>();

export const copyOf = ({ grouped_billing_id, description, rate, free_usage }: Minutes): Minutes => ({
  grouped_billing_id,
  description,
  rate,
  free_usage,
});

export const minutesOf = (service: Pick<Service, 'cable'>, productId: number): Minutes[] =>
  [...productMinutes.of(service)].flatMap((tell) => tell(productId)).map(copyOf);
