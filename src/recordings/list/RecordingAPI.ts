import { RecordingUploadState } from '@/core/constants/recordings';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { deleteOnce, isRefusal, isRequestError, RequestHelper, settle } from '@/core/requests';
import { ResourceServerActions } from '@/core/resources';
import { RecordingsChannel, RecordingUploadChannel } from './channels';
import type { Recording } from './Recording';
import { RecordingStore, type UploadState } from './RecordingStore';

const PATH = '/recordings/';
const list = new ResourceServerActions('RECORDINGS');
const report = (data: Partial<UploadState>) => dispatch({ type: 'RECORDING_UPLOAD_STATUS_UPDATE', data });

/** Larger files go in pieces, so that a broken connection costs one of them and not the whole. */
const PIECE = 16 * 1024 * 1024;

/** A file on its way: where to, and how many of its bytes have arrived. */
interface Begun {
  readonly conference_call_id: number;
  readonly id: number;
  readonly upload_url: string;
  sent: number;
}
const begun = new WeakMap<File, Begun>();

/** Sends the bytes straight to where they are kept. */
const send = (url: string, file: Blob, onProgress: (bytes: number) => void, range?: string) =>
  new Promise<unknown>((resolve, reject) =>
    RequestHelper.uploadFile(url, file, onProgress, resolve, reject, range),
  );

async function sendPieces(upload: Begun, file: File, onProgress: (bytes: number) => void): Promise<void> {
  while (upload.sent < file.size) {
    const from = upload.sent;
    const end = Math.min(from + PIECE, file.size);
    const range = `bytes ${from}-${end - 1}/${file.size}`;
    await send(upload.upload_url, file.slice(from, end), (bytes) => onProgress(from + bytes), range);
    upload.sent = end;
  }
}

/** The service doesn't want it: sending the rest would change nothing. */
function isRefused(error: unknown): boolean {
  const status = isRequestError(error)
    ? error.status
    : ((error as ProgressEvent).target as XMLHttpRequest | null)?.status;
  return status !== undefined && status >= 400 && status < 500;
}

async function uploadFile(conference_call_id: number, file: File, fileNumber: number): Promise<void> {
  let upload = begun.get(file);
  const goesOn = upload?.conference_call_id === conference_call_id;
  if (!upload || !goesOn) {
    const place = await RequestHelper.postJSON<{ id: number; upload_url: string }>(PATH, {
      conference_call_id,
      size: file.size,
    });
    upload = { ...place, conference_call_id, sent: 0 };
    begun.set(file, upload);
  }
  report({ fileNumber });
  const before = RecordingStore.getBytesUploaded();
  const onProgress = (bytes: number) => report({ bytesUploaded: before + bytes });
  try {
    if (file.size > PIECE) await sendPieces(upload, file, onProgress);
    else await send(upload.upload_url, file, onProgress);
    await RequestHelper.putJSON(PATH + upload.id, { publishing_state: 'published', size: file.size });
  } catch (error) {
    if (!isRefused(error)) throw error;
    begun.delete(file);
    if (!goesOn) throw error;
    // what had arrived at an earlier try is gone by now
    return uploadFile(conference_call_id, file, fileNumber);
  }
  begun.delete(file);
  report({ bytesUploaded: before + file.size });
  dispatch({ type: 'RECORDING_UPLOAD_PUBLISHED' });
}

/** Requests and channels of the recordings. What becomes of them, `RecordingStore` tells. */
export const RecordingAPI = {
  subscribe: (params: object) => RecordingsChannel.subscribe({ ...params }),
  unsubscribe: () => RecordingsChannel.unsubscribe(),
  subscribeToRecordingUploadChannel: (conference_call_id: number, account_token: string) =>
    RecordingUploadChannel.subscribe({ conference_call_id, account_token }),
  unsubscribeToRecordingUploadChannel: () => RecordingUploadChannel.unsubscribe(),

  index: (params?: object) =>
    settle(() => RequestHelper.getJSON<readonly Recording[]>(PATH, params), {
      succeed: (result) => list.indexSuccess(result),
      fail(_, error) {
        list.indexError();
        sendError('api/Recording#index', error);
      },
      done: () => list.requestDone('INDEX'),
    }),

  /**
   * Sends the files one after another. A failed one ends it: the answer, and the store, say which are missing. The same
   * file goes on where it broke off.
   */
  async upload(conferenceCallId: number, files: readonly File[]): Promise<readonly File[]> {
    RecordingStore.resetUploadState();
    report({ state: RecordingUploadState.UPLOADING, files });
    for (const [index, file] of files.entries()) {
      try {
        await uploadFile(conferenceCallId, file, index);
      } catch (error) {
        const refusal = isRefusal(error) && error.isWorded ? error.message : null;
        report({ state: RecordingUploadState.FAILED, refusal });
        return files.slice(index);
      }
    }
    return [];
  },

  /** Deletes them side by side; what is gone stays gone when another one fails. */
  deleteRecording: (...ids: readonly number[]) =>
    settle(
      () =>
        Promise.all(
          ids.map(async (id) => {
            await deleteOnce(PATH + id);
            dispatch({ type: 'RECORDING_DELETED', id });
          }),
        ),
      {
        succeed: () => list.requestDone('DELETE'),
        fail(_, error) {
          dispatch({ type: 'RECORDING_DELETE_ERROR' });
          sendError('api/Recording#delete', error);
        },
      },
    ),
};
