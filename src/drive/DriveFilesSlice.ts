import { type Draft, original } from 'immer';
import { type Conditions, findRecord, putRecords, removeRecords } from '@/core/records';
import {
  type RequestKind,
  ResourceSlice,
  type ResourceSliceOptions,
  type ResourceSliceState,
  type Selector,
  type SliceState,
  sliceStore,
} from '@/core/slices';
import { getIconForFile } from '@/ui/formats/files';
import type { DriveFile, DriveFileRecord } from './DriveFile';

const AUDIO = /audio|mp3|wav|wma|ogg/;
const VIDEO = /video|mp4|avi|wmv/;
type Typed = Pick<DriveFileRecord, 'mimetype'>;

/** Every list of files that this page holds: what happens to a file is told to all of them. */
export const driveFileLists = new Set<DriveFilesSlice>();

/** Each record's copy with the derived fields; it lives as long as the record. */
const files = new WeakMap<DriveFileRecord, DriveFile>();

/**
 * Files only go on: an answer from before an upload or a conversion was over can come after the news of its end. What
 * this page has sent, or couldn't send, it knows better than the service.
 */
function laterOf(held: DriveFileRecord | undefined, record: DriveFileRecord): DriveFileRecord {
  if (!held?.uploaded) {
    if (!held || record.uploaded) return record;
    const { uploadPercentage, uploadFailed, uploadFault } = held;
    return {
      ...(uploadPercentage && { uploadPercentage }),
      ...(uploadFailed && { uploadFailed }),
      ...(uploadFault && { uploadFault }),
      ...record,
    };
  }
  const { presentation_status } = held;
  if (!record.uploaded) return held;
  return record.presentation_status === 'processing' && presentation_status
    ? { ...record, presentation_status }
    : record;
}

type Entry = Draft<ResourceSliceState<DriveFileRecord>>;
/** The records themselves: a draft of thousands takes its time. */
const recordsIn = (state: Entry): readonly DriveFileRecord[] => (original(state) as typeof state).records;

function putLater(state: Entry, changed: readonly DriveFileRecord[]): void {
  const held = recordsIn(state);
  const later = changed.map((record) => laterOf(findRecord(held, record.id), record));
  state.records = putRecords(held, later, { append: false }) as Draft<DriveFileRecord>[];
}

/** One list of files. Its readers get each file with what follows from its name and type. */
export class DriveFilesSlice extends ResourceSlice<DriveFileRecord> {
  constructor(resource: string, options: ResourceSliceOptions = {}) {
    super(resource, { path: '/drive_files', ...options });
    driveFileLists.add(this);
  }

  /** Takes a file in from another list, also before this one was ever read. */
  readonly addRecordsBeforeLoaded = this.action(
    'addRecordsBeforeLoaded',
    (state, records: readonly DriveFileRecord[]) => {
      state.records = [...recordsIn(state), ...records].sort(
        this.getSortFunction(),
      ) as Draft<DriveFileRecord>[];
    },
  );

  /** In place of what all slices do when a record changes. */
  protected readonly changed = this.action('updateRecord', (state, record: DriveFileRecord) =>
    putLater(state, [record]),
  );
  /** Many at once are one change. */
  readonly updateRecords = this.action('updateRecords', putLater);
  readonly deleteRecords = this.action('deleteRecords', (state, gone: readonly { id: number }[]) => {
    const held = recordsIn(state);
    const left = removeRecords(
      held,
      gone.map(({ id }) => id),
    );
    state.removed = (state.removed ?? 0) + held.length - left.length;
    state.records = left as Draft<DriveFileRecord>[];
  });
  holds(id: number): boolean {
    return findRecord(this.entry(sliceStore.getState()).records, id) !== undefined;
  }

  /** Each change names files of its own: none waits for another, and none is dropped. */
  override allowRequest(kind: RequestKind, arg: unknown, getState: () => SliceState): boolean {
    return kind === 'update' || kind === 'delete' || super.allowRequest(kind, arg, getState);
  }

  protected override mergeRecords(
    held: readonly DriveFileRecord[],
    added: readonly DriveFileRecord[],
  ): readonly DriveFileRecord[] {
    return super.mergeRecords(
      held,
      added.map((record) => laterOf(findRecord(held, record.id), record)),
    );
  }

  override getAll(): Selector<readonly DriveFile[]> {
    return this.#all;
  }
  readonly #all = this.select((records) => records as readonly DriveFile[]);

  override where(conditions: Conditions<DriveFileRecord>): Selector<readonly DriveFile[]> {
    return super.where(conditions) as Selector<readonly DriveFile[]>;
  }
  override findBy(conditions: Conditions<DriveFileRecord>): Selector<DriveFile | undefined> {
    return super.findBy(conditions) as Selector<DriveFile | undefined>;
  }

  protected override select<R>(compute: (records: readonly DriveFileRecord[]) => R): Selector<R> {
    return super.select((records) => compute(records.map(DriveFilesSlice.transformFile)));
  }

  static isAudioFile = ({ mimetype }: Typed): boolean => AUDIO.test(mimetype ?? '');
  static isVideoFile = ({ mimetype }: Typed): boolean => VIDEO.test(mimetype ?? '');
  static isAVFile = (file: Typed): boolean =>
    DriveFilesSlice.isAudioFile(file) || DriveFilesSlice.isVideoFile(file);
  static isPresentable = (file: Typed & Pick<DriveFileRecord, 'presentation_status'>): boolean =>
    file.presentation_status === 'ready' || DriveFilesSlice.isAVFile(file);

  static transformFile = (record: DriveFileRecord): DriveFile => {
    const held = files.get(record);
    if (held) return held;
    const file: DriveFile = {
      ...record,
      isAudioFile: DriveFilesSlice.isAudioFile(record),
      isVideoFile: DriveFilesSlice.isVideoFile(record),
      isAVFile: DriveFilesSlice.isAVFile(record),
      isPresentable: DriveFilesSlice.isPresentable(record),
      icon: getIconForFile(record.filename),
    };
    files.set(record, file);
    return file;
  };
}
