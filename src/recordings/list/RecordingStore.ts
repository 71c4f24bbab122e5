/*
 * Keeps the list of recordings and the state of one upload, and changes both in answer to
 * dispatched actions. `RecordingAPI` and the channel dispatch them; screens read through the
 * getters and listen for the events. An upload begins with `resetUploadState`, is then described
 * by partial status updates, and ends when as many files are published as were announced. Its file
 * number, byte count and file list belong together, as progress and the missing files are worked
 * out from them.
 */
import { type RecordingUploadState as Phase, RecordingUploadState } from '@/core/constants/recordings';
import type { Nothing } from '@/core/dispatcher';
import { type ListState, ResourceListStore } from '@/core/resources';
import type { Recording } from './Recording';

export interface UploadState {
  readonly state: Phase;
  readonly recording_id: number | null;
  readonly upload_id: string | null;
  /** The place of the file that is sent. */
  readonly fileNumber: number;
  readonly files: readonly Pick<File, 'name' | 'size'>[];
  /**
   * Counts over all files of the upload, not just the one being sent.
   */
  readonly bytesUploaded: number;
  readonly recordings_published: number;
  /** Why the service doesn't take a file, in its own words. */
  readonly refusal: string | null;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** One recording is gone. */
    RECORDING_DELETED: { id: number };
    RECORDING_DELETE_ERROR: Nothing;
    /** The service tells of a recording that has changed. */
    RECORDING_UPDATE_SUCCESS: { result: Recording };
    RECORDING_UPLOAD_STATUS_UPDATE: { data: Partial<UploadState> };
    RECORDING_UPLOAD_PUBLISHED: Nothing;
  }
}

interface State extends ListState<Recording> {
  readonly upload: UploadState;
}
type Events = { RECORDING_UPLOAD_STATUS_UPDATE: []; RECORDING_UPLOAD_COMPLETE: [] };

/**
 * Names every field, because a reset copies it over the old state with `Object.assign`: a field
 * left out here would keep its old value.
 */
const NO_UPLOAD: UploadState = {
  state: RecordingUploadState.IDLE,
  recording_id: null,
  upload_id: null,
  fileNumber: 0,
  files: [],
  bytesUploaded: 0,
  recordings_published: 0,
  refusal: null,
};

/**
 * Part seconds are cut off: 90.9 seconds give 90. A date that can't be parsed makes the difference
 * NaN, which becomes null.
 */
const secondsBetween = (start: string, end: string | null) => {
  const seconds = Math.trunc((Date.parse(end ?? '') - Date.parse(start)) / 1000);
  return Number.isNaN(seconds) ? null : seconds;
};

/** The recordings of a list, and the one upload that may run. */
class Recordings extends ResourceListStore<'RECORDINGS', Events, State> {
  protected override handlers = this.handle({
    // Replaces the recording at its place, so the order stays. One that isn't in the list is
    // passed over, not added.
    RECORDING_UPDATE_SUCCESS: (state, { result }) => {
      const index = state.list.findIndex(({ id }) => id === result.id);
      if (index >= 0) state.list[index] = this.update(result);
    },
    // May come twice for one recording, from the delete request and from the channel; the second
    // time the filter finds nothing to take out.
    RECORDING_DELETED: (state, { id }) => {
      state.list = state.list.filter((recording) => recording.id !== id);
    },
    RECORDING_DELETE_ERROR: (_state, _action, emit) => emit('ERROR'),
    // Only the fields that are given change, so a report of bytes leaves the files and the state
    // alone.
    RECORDING_UPLOAD_STATUS_UPDATE: (state, { data }, emit) => {
      Object.assign(state.upload, data);
      emit('RECORDING_UPLOAD_STATUS_UPDATE');
    },
    // With two files the first makes 1 of 2 and returns; the second makes 2 of 2, clears the
    // upload and tells that it is complete. Whoever listens for that finds no files here any more.
    RECORDING_UPLOAD_PUBLISHED: (state, _action, emit) => {
      state.upload.recordings_published += 1;
      if (state.upload.recordings_published < state.upload.files.length) return;
      Object.assign(state.upload, NO_UPLOAD);
      emit('RECORDING_UPLOAD_COMPLETE');
    },
    ACCOUNT_SIGN_OUT: (state) => void Object.assign(state.upload, NO_UPLOAD),
  });

  /**
   * Works out the duration anew for each recording that passes through, also for one changed by
   * the channel.
   */
  protected override update(recording: Recording): Recording {
    const { start_time, end_time } = recording;
    return { ...super.update(recording), duration: secondsBetween(start_time, end_time) };
  }

  /**
   * Has to come before the first report of a new upload. A count left from a broken one would
   * otherwise complete the new one too early.
   */
  resetUploadState = () => this.change((state) => void Object.assign(state.upload, NO_UPLOAD));
  getUploadRefusal = () => this.state.upload.refusal;
  getUploadState = () => this.state.upload.state;
  getUploadFileName = () => this.state.upload.files[this.state.upload.fileNumber]?.name ?? '';
  getUploadFileNumber = () => this.state.upload.fileNumber;
  getUploadTotalFiles = () => this.state.upload.files.length;
  getBytesUploaded = () => this.state.upload.bytesUploaded;
  getTotalBytesToUpload = () => this.state.upload.files.reduce((sum, { size }) => sum + size, 0);
  /** In whole percent. */
  getUploadProgress = () => {
    // 30 of 40 bytes give 75. Without files, or with empty ones only, the total is 0 and the
    // answer is 0 instead of a division by zero.
    const total = this.getTotalBytesToUpload();
    return total > 0 ? Math.round((this.getBytesUploaded() / total) * 100) : 0;
  };
  /**
   * The file at the current place counts as missing too: with three files and place 1, two are
   * left.
   */
  getFilesNotUploadedCount = () => this.state.upload.files.length - this.state.upload.fileNumber;
  getFileNamesNotUploaded = () =>
    this.state.upload.files
      .slice(this.state.upload.fileNumber)
      .map(({ name }) => name)
      .join(', ');
}
export const RecordingStore = new Recordings('RECORDINGS', { upload: NO_UPLOAD });
