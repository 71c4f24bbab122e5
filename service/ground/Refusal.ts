import type { Reasons } from '../refusals';

/**
 * A request that is refused. Thrown anywhere below a request it becomes the answer:
 * a text is sent as {error}, a record of fields as {errors}.
 */
export class Refusal extends Error {
  readonly status: number;
  readonly body: Reasons;

  constructor(status: number, reason: string | Record<string, string[]>) {
    super(typeof reason === 'string' ? reason : Object.values(reason).flat().join(' '));
    this.status = status;
    this.body = typeof reason === 'string' ? { error: reason } : { errors: reason };
  }
}
