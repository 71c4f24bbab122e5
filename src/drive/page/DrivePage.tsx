/*
 * Lays out the page of the drive and lets the path decide which list is shown. The type found in
 * the path picks the slice for DriveFileList, and tabs change it by navigating. Files dropped on
 * the page, picked with the button or dropped into the empty library all pass through one upload
 * function. The page also asks for the storage figures that StorageUse reads.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { Navigate, useLocation, useNavigate } from 'react-router';
import { useChannelSubscription } from '@/core/channels';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { Organization, productName } from '@/session/organization';
import { Button } from '@/ui/button/Button';
import { useAccount } from '@/ui/contexts';
import { FileDrop } from '@/ui/drop/FileDrop';
import { FileInput } from '@/ui/drop/FileInput';
import { Page } from '@/ui/frames/Page';
import { Text, useMessage } from '@/ui/text';
import { DriveFileType } from '../DriveFile';
import { DriveFilesChannel } from '../DriveFilesChannel';
import {
  contentLibraryFiles,
  type DriveList,
  recordingsFiles,
  sharedDuringMeetingsFiles,
  trashFiles,
} from '../driveFiles';
import { StorageSizeResource } from '../storage';
import { DriveFileList } from './DriveFileList';
import { refreshStorage, uploadToLibrary } from './driveActions';
import { StorageUse } from './StorageUse';
import './drive.css';

/**
 * The Record type demands an entry for each DriveFileType, so a new type doesn't compile until it
 * has a list here.
 */
const LISTS: Readonly<Record<DriveFileType, DriveList>> = {
  recordings: recordingsFiles,
  content_library: contentLibraryFiles,
  shared_during_meetings: sharedDuringMeetingsFiles,
  trash: trashFiles,
};
const TYPES = Object.values(DriveFileType);

/** The files that this page knows of: when one arrives, or is gone, the room is asked for anew. */
const known = (state: ReturnType<typeof sliceStore.getState>) =>
  Object.values(LISTS).map((list) => list.getArrived()(state));

/** Everything that somebody has recorded, brought and shared. */
export function DrivePage(): ReactNode {
  const say = useMessage();
  const { token } = useAccount();
  const domain = useStore(Organization, productName) ?? '';
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const input = useRef<HTMLInputElement>(null);
  useChannelSubscription(DriveFilesChannel, token ? { account_token: token } : null);

  // `known` builds a new array at each call. The shallow comparison keeps the old one until an
  // entry differs; without it the effect below would run far more often.
  const files = useShallowEqualSelector(known);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is known only says when to ask
  useEffect(refreshStorage, [files]);
  // Nothing but a cleanup: the figures are cleared when the page unmounts.
  useEffect(() => () => void sliceStore.dispatch(StorageSizeResource.clear()), []);

  // One trailing slash is forgiven, but the rest must match in full: `/trash/` finds the trash,
  // `/trash/5` finds nothing and is redirected.
  const fileType = TYPES.find((type) => pathname.replace(/\/$/, '') === `${Paths.DRIVE}/${type}`);
  // Has to stay below the hooks, which must run in the same order at every render. `replace` keeps
  // the unknown address out of the history.
  if (!fileType) return <Navigate replace to={`${Paths.DRIVE}/${DriveFileType.RECORDINGS}`} />;

  const upload = (files: readonly File[]) => {
    // Uploads belong to the library, so the page turns there first; the upload doesn't wait for
    // the navigation.
    if (fileType !== DriveFileType.CONTENT_LIBRARY)
      void navigate(`${Paths.DRIVE}/${DriveFileType.CONTENT_LIBRARY}`);
    void uploadToLibrary(files);
  };
  // The key gives each type its own DriveFileList, so that search, selection and scroll position
  // aren't carried from one tab to the next.
  return (
    <FileDrop onFilesDropped={upload}>
      <Page kind="full" className="drive">
        <title>{say('drive.heading', { domain })}</title>
        <header className="drive__head">
          <h1 className="display">
            <Text id="drive.heading" values={{ domain }} />
          </h1>
          <StorageUse />
          <Button size="large" className="drive__upload" onClick={() => input.current?.click()}>
            <Text id="drive.upload" />
          </Button>
          <FileInput ref={input} multiple onFiles={upload} />
        </header>
        <DriveFileList
          key={fileType}
          fileType={fileType}
          fileTypeSlice={LISTS[fileType]}
          choose={(type) => void navigate(`${Paths.DRIVE}/${type}`)}
          upload={upload}
        />
      </Page>
    </FileDrop>
  );
}
