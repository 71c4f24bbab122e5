import type { Draft } from 'immer';
import { type Conditions, isSameValue } from '@/core/records';
import { ResourceSlice, type ResourceSliceOptions, type Selector } from '@/core/slices';
import { getIconForFile } from '@/ui/formats/files';
import type { DriveFile, DriveFileRecord } from './DriveFile';

const AUDIO = /audio|mp3|wav|wma|ogg/;
const VIDEO = /video|mp4|avi|wmv/;
type Typed = Pick<DriveFileRecord, 'mimetype'>;

/** Every list of files that this page holds: what happens to a file is told to all of them. */
export const driveFileLists = new Set<DriveFilesSlice>();

/** Each record's copy with the derived fields; it lives as long as the record. */
const files = new WeakMap<DriveFileRecord, DriveFile>();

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
      state.records = [...state.records, ...(records as Draft<DriveFileRecord>[])].sort(
        this.getSortFunction(),
      );
    },
  );

  /** Replaces what the slices do at an update: an answer from before the end of a conversion can come after it. */
  protected readonly updated = this.action('updateRecord', (state, record: DriveFileRecord) => {
    const place = state.records.findIndex(({ id }) => isSameValue(id, record.id));
    const held = state.records[place];
    if (!held) return;
    const isLate = held.uploaded && record.presentation_status === 'processing';
    state.records[place] = {
      ...(record as Draft<DriveFileRecord>),
      ...(isLate && { presentation_status: held.presentation_status }),
    };
  });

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
