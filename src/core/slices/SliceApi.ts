import { RequestHelper, readFailure } from '@/core/requests';

type Requests = Pick<typeof RequestHelper, 'getJSON' | 'postJSON' | 'putJSON' | 'deleteJSON' | 'uploadFile'>;

/** One record, several, or a text that stands for many ("everything in the trash"). */
export type RecordsArgument = object | readonly object[] | string;

/**
 * The requests of the resource slices. A record with an id is addressed by it, below the collection's path;
 * several records, or a text that stands for them, go to the collection as `records`.
 */
export class SliceApi {
  readonly #requests: Requests;

  constructor(requests: Requests = RequestHelper) {
    this.#requests = requests;
  }

  fetch(path: string, params?: object): Promise<unknown> {
    return this.#requests.getJSON(path, params);
  }
  create(path: string, records: RecordsArgument): Promise<unknown> {
    return this.#requests.postJSON(path, bodyOf(records));
  }
  update(path: string, records: RecordsArgument): Promise<unknown> {
    return this.#requests.putJSON(addressOf(path, records), bodyOf(records));
  }
  delete(path: string, records: RecordsArgument): Promise<unknown> {
    return this.#requests.deleteJSON(addressOf(path, records), bodyOf(records));
  }
  /** `onProgress` hears how many of the file's bytes have gone. */
  upload(url: string, file: File, onProgress: (sent: number) => void): Promise<void> {
    return new Promise((resolve, reject) => {
      this.#requests.uploadFile(
        url,
        file,
        onProgress,
        () => resolve(),
        (event) => reject(refusalOf(event)),
      );
    });
  }
}

/** Why the service didn't take the bytes, in its own words; a lost connection has none. */
function refusalOf(event: ProgressEvent | undefined): unknown {
  const { status = 0, statusText = '', responseText = '' } = (event?.target ?? {}) as Partial<XMLHttpRequest>;
  const failure = readFailure(responseText, { status, statusText });
  return failure.isWorded ? failure : event;
}

const bodyOf = (records: RecordsArgument) =>
  typeof records === 'string' || Array.isArray(records) ? { records } : (records as object);

function addressOf(path: string, records: RecordsArgument): string {
  const id = (records as { id?: unknown }).id;
  if (id === undefined || id === null) return path;
  const [collection, query] = path.split('?');
  return `${collection}/${encodeURIComponent(String(id))}${query === undefined ? '' : `?${query}`}`;
}
