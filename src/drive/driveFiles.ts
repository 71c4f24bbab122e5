import { type Draft, original } from 'immer';
import { findRecord, recordsOf } from '@/core/records';
import { pagingOf, type Selector, type SliceState, sliceStore } from '@/core/slices';
import type { DriveFile, DriveFileRecord } from './DriveFile';
import { DriveFilesSlice } from './DriveFilesSlice';

const time = (text: string | null | undefined) => (text ? Date.parse(text) : 0);

/** Answers the list that it gave before while that holds the same files: each step of an upload makes a new one. */
function steadyParts(select: Selector<readonly DriveFile[]>): Selector<readonly DriveFile[]> {
  let last: readonly DriveFile[] = [];
  return (state) => {
    const files = select(state);
    if (files !== last && (files.length !== last.length || files.some((file, place) => file !== last[place])))
      last = files;
    return last;
  };
}

export type DriveOrder = 'date' | 'size';

/** A list of the drive. It is read page by page while people scroll, in the order that they have chosen. */
export class DriveList extends DriveFilesSlice {
  order: DriveOrder = 'date';

  constructor(resource: string) {
    super(resource, { mergeOnFetch: true });
  }

  /** A new search or order begins anew. What is still on its way to the service stays: no answer would bring it. */
  protected readonly cleared = this.action('clear', (state) => {
    Object.assign(state, {
      isLoaded: false,
      requests: {},
      reading: undefined,
      removed: 0,
      totalPages: undefined,
    });
    state.records = state.records.filter(({ uploaded }) => uploaded === false) as Draft<DriveFileRecord>[];
  });

  /**
   * Reads again what it holds, which stays until the answer is there: while this page didn't listen, nobody told it what
   * became of its files.
   */
  async readAgain(asked: object, isWanted: () => boolean): Promise<void> {
    const { records: known, pageNumber: last = 1 } = this.entry(sliceStore.getState());
    if (!this.isRead()(sliceStore.getState())) return;
    const pages: unknown[] = [];
    for (let page = 1; page <= last; page += 1) {
      const answer = await this.api.fetch(this.path, { ...asked, page }).catch(() => undefined);
      if (!answer || !isWanted()) return;
      pages.push(answer);
    }
    sliceStore.dispatch(this.heldAgain({ pages, known }));
  }
  protected readonly heldAgain = this.action(
    'heldAgain',
    (state, { pages, known }: { pages: readonly unknown[]; known: readonly DriveFileRecord[] }) => {
      const held = (original(state) as typeof state).records as readonly DriveFileRecord[];
      // what has come or gone since the question is newer than the answer
      const isNew = ({ id }: DriveFileRecord) => !findRecord(known, id);
      const read = pages
        .flatMap((page) => recordsOf<DriveFileRecord>(page))
        .filter((file) => isNew(file) || findRecord(held, file.id));
      const files = this.mergeRecords(held, read).filter(
        (file) => isNew(file) || file.uploaded === false || findRecord(read, file.id),
      );
      Object.assign(state, {
        ...pagingOf(pages.at(-1)),
        removed: 0,
        records: [...files].sort(this.getSortFunction()),
      });
    },
  );

  readonly #arrived = steadyParts(
    this.select((files) => (files as readonly DriveFile[]).filter(({ uploaded }) => uploaded !== false)),
  );
  readonly #uploads = this.select((files) =>
    (files as readonly DriveFile[]).filter(({ uploaded }) => uploaded === false),
  );
  /** Files that have arrived. It stays the same list while others are on their way. */
  getArrived(): Selector<readonly DriveFile[]> {
    return this.#arrived;
  }
  /** Files on their way to the service, or stuck there. */
  getUploads(): Selector<readonly DriveFile[]> {
    return this.#uploads;
  }

  readonly hasUploads: Selector<boolean> = (state) => this.#uploads(state).length > 0;

  /** The page to read next, if there is one. What was removed has moved all that follows forward. */
  getNextPage(): Selector<number | undefined> {
    return (state) => {
      const { isLoaded, pageNumber = 1, totalPages, pageSize = 1, removed = 0 } = this.entry(state);
      // an upload marks the list as loaded before it was ever read
      if (!isLoaded || totalPages === undefined) return 1;
      const next = Math.max(1, pageNumber + 1 - Math.ceil(removed / pageSize));
      return next > totalPages ? undefined : next;
    };
  }
  /** Whether its first page has come. */
  isRead(): Selector<boolean> {
    return (state) => this.entry(state).isLoaded && this.entry(state).totalPages !== undefined;
  }

  override getSortFunction() {
    const byDate = this.byDate;
    return (a: DriveFileRecord, b: DriveFileRecord) =>
      (this.order === 'size' && (b.size ?? 0) - (a.size ?? 0)) || byDate(a, b);
  }
  protected byDate = (a: DriveFileRecord, b: DriveFileRecord) => b.id - a.id;

  protected override isStillWanted({ id }: DriveFileRecord, state: SliceState): boolean {
    return findRecord(this.entry(state).records, id) !== undefined;
  }
}

/** The trash begins with what was thrown away last. */
class TrashList extends DriveList {
  protected override byDate = (a: DriveFileRecord, b: DriveFileRecord) =>
    time(b.added_to_trash_at) - time(a.added_to_trash_at);
}

export const recordingsFiles = new DriveList('recordingsFiles');
export const contentLibraryFiles = new DriveList('contentLibraryFiles');
export const sharedDuringMeetingsFiles = new DriveList('sharedDuringMeetingsFiles');
export const trashFiles = new TrashList('trashFiles');

/** What people in the meeting have let fall into it. */
export const participantFiles = new DriveFilesSlice('participantFiles', { ofMeeting: true });

/** Where a file lies that isn't in the trash. */
const homeOf = ({ content_library, recording_id }: DriveFileRecord): DriveList =>
  content_library ? contentLibraryFiles : recording_id ? recordingsFiles : sharedDuringMeetingsFiles;

/** Brings changed files into the list in which they belong by now: they were thrown away, restored, or are new. */
export function followFiles(files: readonly DriveFileRecord[]): void {
  const moves = new Map<DriveList, DriveFileRecord[]>();
  const leaves = new Map<DriveList, DriveFileRecord[]>();
  const note = (map: typeof moves, list: DriveList, file: DriveFileRecord) => {
    const noted = map.get(list);
    if (noted) noted.push(file);
    else map.set(list, [file]);
  };
  for (const file of files) {
    const home = homeOf(file);
    const [from, to] = file.added_to_trash_at ? [home, trashFiles] : [trashFiles, home];
    const hasMoved = from.holds(file.id);
    if (hasMoved) note(leaves, from, file);
    // New recordings and library files are only announced to their owner: they have come from elsewhere.
    const isNew = file.uploaded && (file.content_library || file.recording_id);
    if ((hasMoved || (isNew && to.isRead()(sliceStore.getState()))) && !to.holds(file.id))
      note(moves, to, file);
  }
  for (const [list, gone] of leaves) sliceStore.dispatch(list.deleteRecords(gone));
  for (const [list, come] of moves) sliceStore.dispatch(list.addRecordsBeforeLoaded(come));
}
