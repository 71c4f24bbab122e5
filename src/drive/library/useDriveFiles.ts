import { useCallback, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import { type Selector, sliceStore, useShallowEqualSelector } from '@/core/slices';
import type { DriveFile, DriveFileType } from '../DriveFile';
import { DriveFilesChannel } from '../DriveFilesChannel';
import type { DriveList, DriveOrder } from '../driveFiles';

/** Files of one answer. With fewer, thousands would take hundreds of answers. */
const PAGE_SIZE = 200;
/** While fewer are there, the next ones come without anybody scrolling. */
const FEW = 40;
/** People have stopped typing. */
const PAUSE_MS = 350;

const wordsOf = (text: string) => text.toLowerCase().split(/\s+/).filter(Boolean);

export interface DriveFilesView {
  /** Files that have arrived and fit the search, in order. */
  readonly files: readonly DriveFile[];
  readonly isRead: boolean;
  readonly failure: string | undefined;
  readonly order: DriveOrder;
  readonly search: string;
  readonly readOn: () => void;
  readonly retry: () => void;
  readonly sortBy: (order: DriveOrder) => void;
  /** What stands in the search field. It is searched for by itself, a moment later. */
  readonly typed: string;
  readonly type: (text: string) => void;
  readonly find: (text: string) => void;
}

/** The selected list itself is compared, not its thousands of files. */
export const useSelected = <R>(select: Selector<R>): R =>
  useSyncExternalStore(sliceStore.subscribe, () => select(sliceStore.getState()));

/** One list of the drive, read page by page: what was searched for, not what is being typed, asks for the next one. */
export function useDriveFiles(list: DriveList, fileType: DriveFileType): DriveFilesView {
  const [order, setOrder] = useState<DriveOrder>('date');
  const [search, setSearch] = useState('');
  const [typed, type] = useState('');
  const arrived = useSelected(list.getArrived());
  const isRead = useShallowEqualSelector(list.isRead());
  const failure = useShallowEqualSelector(list.getRequestErrorMessage('fetch'))?.id;
  const files = useMemo(() => {
    const words = wordsOf(search);
    const fits = ({ filename }: DriveFile) => {
      const name = filename.toLowerCase();
      return words.every((word) => name.includes(word));
    };
    return words.length > 0 ? arrived.filter(fits) : arrived;
  }, [arrived, search]);

  const asked = useMemo(
    () => ({ file_type: fileType, filename: search, per_page: PAGE_SIZE, order_by: order }),
    [fileType, search, order],
  );
  const readOn = useCallback(() => {
    const state = sliceStore.getState();
    const page = list.getNextPage()(state);
    if (page === undefined || list.getRequestErrorMessage('fetch')(state)) return;
    void sliceStore.dispatch(list.fetch({ ...asked, page }));
  }, [list, asked]);
  // A list from an earlier visit, or from before an outage, is shown at once, and brought up to date.
  useEffect(() => {
    let isWanted = true;
    const readAgain = () => void list.readAgain(asked, () => isWanted);
    readAgain();
    const stop = DriveFilesChannel.listen('CHANNEL_RECONNECTED', readAgain);
    return () => {
      isWanted = false;
      stop();
    };
  }, [list, asked]);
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
  const find = (text: string) => {
    if (text.trim() !== search) startAnew(() => setSearch(text.trim()));
  };
  const findNow = useRef(find);
  findNow.current = find;
  useEffect(() => {
    const timer = setTimeout(() => findNow.current(typed), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [typed]);

  return {
    files,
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
    typed,
    type,
    find,
  };
}
