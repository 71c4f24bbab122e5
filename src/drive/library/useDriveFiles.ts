import { useCallback, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import type { DriveFile, DriveFileType } from '../DriveFile';
import type { DriveList, DriveOrder } from '../driveFiles';

/** Files of one answer. With fewer, thousands would take hundreds of answers. */
const PAGE_SIZE = 200;
/** While fewer are there, the next ones come without anybody scrolling. */
const FEW = 40;

const wordsOf = (text: string) => text.toLowerCase().split(/\s+/).filter(Boolean);

export interface DriveFilesView {
  /** Those that have arrived and fit the search, in order. */
  readonly files: readonly DriveFile[];
  /** Those on their way to the service, or stuck there. */
  readonly uploads: readonly DriveFile[];
  readonly isRead: boolean;
  readonly failure: string | undefined;
  readonly order: DriveOrder;
  readonly search: string;
  readonly readOn: () => void;
  readonly retry: () => void;
  readonly sortBy: (order: DriveOrder) => void;
  readonly find: (text: string) => void;
}

/** One list of the drive, read page by page: what was searched for, not what is being typed, asks for the next one. */
export function useDriveFiles(list: DriveList, fileType: DriveFileType): DriveFilesView {
  const [order, setOrder] = useState<DriveOrder>('date');
  const [search, setSearch] = useState('');
  // the list itself is compared, not its thousands of files
  const all = useSyncExternalStore(sliceStore.subscribe, () => list.getAll()(sliceStore.getState()));
  const isRead = useShallowEqualSelector(list.isRead());
  const failure = useShallowEqualSelector(list.getRequestErrorMessage('fetch'))?.id;
  const [files, uploads] = useMemo(() => {
    const words = wordsOf(search);
    const fits = ({ filename }: DriveFile) => words.every((word) => filename.toLowerCase().includes(word));
    return [
      all.filter((file) => file.uploaded !== false && fits(file)),
      all.filter(({ uploaded }) => uploaded === false),
    ];
  }, [all, search]);

  const readOn = useCallback(() => {
    const state = sliceStore.getState();
    const page = list.getNextPage()(state);
    if (page === undefined || list.getRequestErrorMessage('fetch')(state)) return;
    const asked = { file_type: fileType, filename: search, page, per_page: PAGE_SIZE, order_by: order };
    void sliceStore.dispatch(list.fetch(asked));
  }, [list, fileType, search, order]);
  useEffect(() => {
    if (!isRead || files.length < FEW) readOn();
  }, [readOn, isRead, files.length]);

  const startAnew = (change: () => void) => {
    sliceStore.dispatch(list.clear());
    change();
  };
  // whoever comes back finds the whole list again
  const found = useRef(search);
  found.current = search;
  useEffect(
    () => () => {
      sliceStore.dispatch(found.current || list.order !== 'date' ? list.clear() : list.clearRequests());
      list.order = 'date';
    },
    [list],
  );
  return {
    files,
    uploads,
    isRead,
    failure,
    order,
    search,
    readOn,
    retry: () => {
      sliceStore.dispatch(list.clearRequest('fetch'));
      readOn();
    },
    sortBy: (next) =>
      startAnew(() => {
        list.order = next;
        setOrder(next);
      }),
    find: (text) => text.trim() !== search && startAnew(() => setSearch(text.trim())),
  };
}
