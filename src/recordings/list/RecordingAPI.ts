import { RecordingUploadState } from '@/core/constants/recordings';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { RequestHelper, settle } from '@/core/requests';
import { ResourceServerActions } from '@/core/resources';
import { RecordingsChannel, RecordingUploadChannel } from './channels';
import type { Recording } from './Recording';
import { RecordingStore, type UploadState } from './RecordingStore';

const PATH = '/recordings/';
const list = new ResourceServerActions('RECORDINGS');
const report = (data: Partial<UploadState>) => dispatch({ type: 'RECORDING_UPLOAD_STATUS_UPDATE', data });

/** Sends the bytes straight to where they are kept. */
const send = (url: string, file: File, onProgress: (bytes: number) => void) =>
  new Promise<unknown>((resolve, reject) => RequestHelper.uploadFile(url, file, onProgress, resolve, reject));

async function uploadFile(conference_call_id: number, file: File, fileNumber: number): Promise<void> {
  const { id, upload_url } = await RequestHelper.postJSON<{ id: number; upload_url: string }>(PATH, {
    conference_call_id,
  });
  report({ fileNumber });
  const before = RecordingStore.getBytesUploaded();
  await send(upload_url, file, (bytes) => report({ bytesUploaded: before + bytes }));
  await RequestHelper.putJSON(PATH + id, { publishing_state: 'published', size: file.size });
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

  /** Sends the files one after another. A failed one ends it: the store says which are missing. */
  async upload(conferenceCallId: number, files: readonly File[]): Promise<void> {
    RecordingStore.resetUploadState();
    report({ state: RecordingUploadState.UPLOADING, files });
    try {
      for (const [index, file] of files.entries()) await uploadFile(conferenceCallId, file, index);
    } catch {
      report({ state: RecordingUploadState.FAILED });
    }
  },

  /** Deletes them side by side; what is gone stays gone when another one fails. */
  deleteRecording: (...ids: readonly number[]) =>
    settle(
      () =>
        Promise.all(
          ids.map(async (id) => {
            await RequestHelper.deleteJSON(PATH + id);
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
