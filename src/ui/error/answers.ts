import { isRequestError, RequestHelper } from '@/core/requests';

/** Whether the service says anything at all. */
export const answers = (): Promise<boolean> =>
  RequestHelper.getJSON('/current_session/').then(
    () => true,
    (error) => isRequestError(error),
  );
