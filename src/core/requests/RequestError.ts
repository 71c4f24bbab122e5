/** A request that got an answer with a failing status. The message is the service's own where it sent one. */
export class RequestError extends Error {
  override readonly name = 'RequestError';
  readonly status: number;
  /** What the service refuses of that which was sent, by its own name for it ("current_password"). */
  readonly field: string | undefined;
  /** The message is the service's own. A proxy's page or a storage's code says nothing to people. */
  readonly isWorded: boolean;

  constructor(message: string, status: number, field?: string, isWorded = true) {
    super(message);
    this.status = status;
    this.field = field;
    this.isWorded = isWorded;
  }
}

/** Whether this is a `RequestError`, with this status when one is given. */
export function isRequestError(error: unknown, status?: number): error is RequestError {
  return error instanceof RequestError && (status === undefined || error.status === status);
}
