export type RequestKind = 'fetch' | 'create' | 'update' | 'delete' | 'uploadFiles';
export type RequestStatus = 'pending' | 'fulfilled' | 'rejected';

/** `id` is a message id or the service's own text. */
export interface MessageDescriptor {
  readonly id: string;
}

/** Where a slice's latest request of one kind stands. */
export interface RequestState<T = unknown> {
  readonly status?: RequestStatus | undefined;
  readonly errorMessage?: MessageDescriptor | undefined;
  /** What the request was called with, while it is pending. */
  readonly arg?: unknown;
  /** What a create returned. */
  readonly records?: readonly T[];
}
