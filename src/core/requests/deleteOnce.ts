import { isRequestError } from './RequestError';
import { RequestHelper } from './RequestHelper';

/** Deletes what may be gone already: from another window, or by a request whose answer was lost. */
export async function deleteOnce(path: string): Promise<void> {
  try {
    await RequestHelper.deleteJSON(path);
  } catch (error) {
    if (!isRequestError(error, 404)) throw error;
  }
}
