import { isRequestError } from './RequestError';
import { RequestHelper } from './RequestHelper';

/**
 * Deletes what may be gone already: from another window, by somebody who was quicker, or by a request whose answer was
 * lost. It is gone, as it should be.
 */
export async function deleteOnce(
  path: string,
  body?: unknown,
  requests: Pick<typeof RequestHelper, 'deleteJSON'> = RequestHelper,
): Promise<unknown> {
  try {
    return await requests.deleteJSON(path, body);
  } catch (error) {
    if (!isRequestError(error, 404)) throw error;
  }
}
