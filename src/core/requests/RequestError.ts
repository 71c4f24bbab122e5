/** A request that got an answer with a failing status. The message is the service's own where it sent one. */
export class RequestError extends Error {
  override readonly name = 'RequestError';
  readonly status: number;
  /** What the service refuses of that which was sent, by its own name for it ("current_password"). */
  readonly field: string | undefined;

  constructor(message: string, status: number, field?: string) {
    super(message);
    this.status = status;
    this.field = field;
  }
}

/** Whether this is a `RequestError`, with this status when one is given. */
export function isRequestError(error: unknown, status?: number): error is RequestError {
  return error instanceof RequestError && (status === undefined || error.status === status);
}
