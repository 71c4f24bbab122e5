/** A request that got an answer with a failing status. The message is the service's own where it sent one. */
export class RequestError extends Error {
  override readonly name = 'RequestError';
  readonly status: number;

  constructor(message: string, status: number) {
    super(message);
    this.status = status;
  }
}

/** Whether this is a `RequestError`, with this status when one is given. */
export function isRequestError(error: unknown, status?: number): error is RequestError {
  return error instanceof RequestError && (status === undefined || error.status === status);
}
