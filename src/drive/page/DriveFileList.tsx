/*
 * Draws one list of the drive: tabs, search and sorting, uploads under way, a virtualized list of
 * rows and a panel beside it. useDriveFiles supplies the files and the ways to search, sort and
 * read on, and useSelection keeps the chosen rows over that same array. The opened file is held in
 * the `file` query parameter rather than in state. Rows, keyboard and panels all send removals
 * through one function, which tells the trash from the other lists.
 */
import { useCallback, useRef } from 'react';
import { useSearchParams } from 'react-router';
import { Virtuoso, type VirtuosoHandle } from 'react-virtuoso';
import { Button } from '@/ui/button/Button';
import { useContentContainer } from '@/ui/contexts';
import { DropZone } from '@/ui/drop/DropZone';
import { Empty } from '@/ui/empty/Empty';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { SearchInput } from '@/ui/form/SearchInput';
import { Beside } from '@/ui/frames/Beside';
import { Book } from '@/ui/frames/Book';
import { useWideLayout } from '@/ui/layout/useWideLayout';
import { Loading } from '@/ui/loading/Loading';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { type DriveFile, DriveFileType, TRASH_DELETE_ALL } from '../DriveFile';
import type { DriveList, DriveOrder } from '../driveFiles';
import { useDriveFiles, useSelected } from '../library';
import { askToDelete, moveToTrash } from './driveActions';
import { FilePanel } from './FilePanel';
import { dateOf, FileRow } from './FileRow';
import { SelectionPanel } from './SelectionPanel';
import { Uploads } from './Uploads';
import { rowKeys, useSelection } from './useSelection';

/** How many files before its end the list is read on. */
const AHEAD = 120;

/** In pixels from one frame to the next. */
const SCROLL_SEEK = {
  // The two limits lie apart so that the list doesn't flicker between rows and placeholders. At a
  // velocity of 500 nothing changes: rows stay rows, and placeholders stay until it falls below
  // 200.
  enter: (velocity: number) => Math.abs(velocity) > 1_000,
  exit: (velocity: number) => Math.abs(velocity) < 200,
};
/**
 * Stands outside the component so that Virtuoso gets the same component type at each render; a new
 * function each time would make React mount the placeholders again.
 */
const ROW_PARTS = {
  // The placeholder takes the height that Virtuoso hands it, which keeps the scroll length steady
  // while rows are swapped out.
  ScrollSeekPlaceholder: ({ height }: { height: number }) => (
    <div className="drive-row drive-row--passing" style={{ height }} />
  ),
};

type Props = {
  /**
   * Has to belong to `fileType`: files are read from this list and moved to the trash through it,
   * while `fileType` decides what removal means.
   */
  fileTypeSlice: DriveList;
  fileType: DriveFileType;
  choose: (type: DriveFileType) => void;
  upload: (files: readonly File[]) => void;
};

/** Why a list is empty, and what would change that. */
function Nothing({ fileType, isSearch, upload }: Pick<Props, 'fileType' | 'upload'> & { isSearch: boolean }) {
  // Comes first, since a search without results doesn't mean that the list is empty: even the
  // library then shows no drop zone.
  if (isSearch) return <Empty icon="search" title={<Text id="drive.search.nothing" />} />;
  if (fileType === DriveFileType.CONTENT_LIBRARY)
    return (
      <DropZone
        multiple
        icon="upload"
        className="drive__drop"
        title={<Text id="drive.dropzone" />}
        note={<Text id="drive.library.empty" />}
        browse={<Text id="drive.browse_computer" />}
        onDrop={upload}
      />
    );
  if (fileType === DriveFileType.RECORDINGS)
    return <Empty icon="play" title={<Text id="drive.recordings.empty" />} />;
  if (fileType === DriveFileType.TRASH) return <Empty icon="trash" title={<Text id="drive.trash.empty" />} />;
  // Only the files shared during meetings are left by now.
  return <Empty icon="files" title={<Text id="shared_during_meetings.no_files" />} />;
}

/** One list of the drive: found, sorted, chosen from, thrown away and taken back. */
export function DriveFileList({ fileTypeSlice: list, fileType, choose, upload }: Props) {
  const say = useMessage();
  const inTrash = fileType === DriveFileType.TRASH;
  const view = useDriveFiles(list, fileType);
  const { files, isRead, failure, order, search, readOn, find } = view;
  const hasUploads = useSelected(list.hasUploads);
  const selection = useSelection(files);
  const { chosen } = selection;
  const [query, setQuery] = useSearchParams();
  // A missing parameter gives 0 and a word gives NaN; both become undefined, so neither counts as
  // an opened file.
  const openedId = Number(query.get('file')) || undefined;
  // Looks only among the files read so far. An id from further down the list shows no panel until
  // the page that holds it has arrived.
  const opened = openedId === undefined ? undefined : files.find(({ id }) => id === openedId);

  // The first file opened adds a history entry, later ones replace it. From the list to file 5 and
  // on to file 8, Back leads to the list and not to file 5. The whole query is set anew, so other
  // parameters don't survive.
  const open = (id?: number) =>
    setQuery(id === undefined ? {} : { file: String(id) }, { replace: Boolean(openedId) });
  // In the trash this leads to the question about deleting for good, elsewhere to the trash.
  const remove = (wanted: readonly DriveFile[]) =>
    void (inTrash ? askToDelete(wanted) : moveToTrash(list, wanted));

  const virtuoso = useRef<VirtuosoHandle>(null);
  const rows = useRef<HTMLDivElement>(null);
  // A virtualized row may not be in the document yet, so the focus has to wait for `done`, after
  // the scrolling. The selector relies on FileRow: its `data-row` holds the index, and its first
  // button is the one that opens the file.
  const focusRow = (index: number) =>
    virtuoso.current?.scrollIntoView({
      index,
      done: () => rows.current?.querySelector<HTMLElement>(`[data-row="${index}"] button`)?.focus(),
    });
  const keys = rowKeys({
    count: files.length,
    selection,
    focusRow,
    // A selection goes before the row in focus. Without one, slice gives an array of that single
    // file, or an empty one if the index is past the end.
    remove: (index) => remove(chosen.length > 0 ? chosen : files.slice(index, index + 1)),
  });

  // The rows keep their handlers: what hasn't changed isn't drawn again while files arrive.
  const latest = useRef({ selection, open, openedId });
  // Written at every render, so that the callbacks below, which are made only once, still read the
  // current selection and opened file.
  latest.current = { selection, open, openedId };
  // The empty dependencies keep this function the same for good; a new one at each render would
  // defeat the memo around FileRow.
  const toggle = useCallback(
    (index: number, reaches: boolean) => latest.current.selection.toggle(index, reaches),
    [],
  );
  // Pressing the file that is already open closes it: with `file=7` in the address, a press on
  // file 7 passes undefined and clears the query.
  const openFile = useCallback(({ id }: DriveFile) => {
    const { openedId: held, open: change } = latest.current;
    change(held === id ? undefined : id);
  }, []);

  const container = useContentContainer();
  const isWide = useWideLayout();
  // Chosen files take the place of the opened one, but its id stays in the address, so its panel
  // returns once the selection is emptied. The key mounts FilePanel afresh for each file.
  const panel =
    chosen.length > 0 ? (
      <SelectionPanel
        chosen={chosen}
        inTrash={inTrash}
        onAll={selection.all}
        onNone={selection.none}
        onRemove={() => remove(chosen)}
      />
    ) : (
      opened && (
        <FilePanel key={opened.id} file={opened} onClose={() => open()} onRemove={() => remove([opened])} />
      )
    );
  // The states are tested in order: failure, still reading, empty, rows. An empty list stays
  // silent while there are uploads, as those are drawn above it. Reading on starts before the end:
  // with 300 files, as soon as the range reaches past index 180. The content container scrolls the
  // rows only in the wide layout and once it exists; otherwise the window does.
  return (
    <>
      <Tabs
        initialTab={fileType}
        onChange={(name) => choose(name as DriveFileType)}
        aria-label={say('drive.files')}
        end={
          <div className="drive__find">
            <SearchInput
              value={view.typed}
              onChange={view.type}
              onSubmit={find}
              placeholder={say('drive.search')}
              autoComplete="off"
            />
            <NativeSelect
              aria-label={say('drive_file.sort_by')}
              value={order}
              onChange={({ target }) => view.sortBy(target.value as DriveOrder)}
            >
              <option value="date">{say('drive_file.sort_by.date')}</option>
              <option value="size">{say('drive_file.sort_by.size')}</option>
            </NativeSelect>
          </div>
        }
      >
        {Object.values(DriveFileType).map((type) => (
          <Tab key={type} name={type} tooltipMessage={`drive.tabs.tooltip.${type}`}>
            <Text id={`drive.tabs.${type}`} />
          </Tab>
        ))}
      </Tabs>
      <Beside opened={panel}>
        <Book className="drive__book">
          {inTrash && files.length > 0 && (
            <div className="drive__note small quiet">
              <Text id="drive_file.trash.message" />
              <Button look="clear" size="small" onClick={() => void askToDelete(TRASH_DELETE_ALL)}>
                <Text id="drive_file.delete_all" />
              </Button>
            </div>
          )}
          <Uploads list={list} />
          {failure ? (
            <FetchFailed onRetry={view.retry} />
          ) : !isRead ? (
            <Loading centered delay={300} />
          ) : files.length === 0 ? (
            !hasUploads && <Nothing fileType={fileType} isSearch={search !== ''} upload={upload} />
          ) : (
            // biome-ignore lint/a11y/noStaticElementInteractions: the rows in it take the focus
            <div ref={rows} onKeyDown={keys}>
              <Virtuoso
                ref={virtuoso}
                aria-label={say('drive.files')}
                {...(isWide && container ? { customScrollParent: container } : { useWindowScroll: true })}
                totalCount={files.length}
                endReached={readOn}
                // the next page comes before people have scrolled to it
                rangeChanged={({ endIndex }) => endIndex > files.length - AHEAD && readOn()}
                increaseViewportBy={600}
                // so fast nobody reads: the rows come when they slow down
                scrollSeekConfiguration={SCROLL_SEEK}
                components={ROW_PARTS}
                defaultItemHeight={53}
                itemContent={(index) => {
                  const file = files[index];
                  // Covers an index that the current array no longer has, for instance after the
                  // list has become shorter.
                  if (!file) return null;
                  // For index 0 this is undefined, so the first row starts a day when sorted by
                  // date. Sorted by size, neighbours share no order of days and no row gets one.
                  const before = files[index - 1];
                  return (
                    <FileRow
                      file={file}
                      index={index}
                      startsDay={
                        order === 'date' &&
                        (!before || dateOf(before).toDateString() !== dateOf(file).toDateString())
                      }
                      isChosen={selection.has(file.id)}
                      isOpen={chosen.length === 0 && file === opened}
                      onToggle={toggle}
                      onOpen={openFile}
                    />
                  );
                }}
              />
            </div>
          )}
        </Book>
      </Beside>
    </>
  );
}
