import { useEffect, useRef } from 'react';
import { Alert } from '@/ui/alert/Alert';
import { useAccount } from '@/ui/contexts';
import { Empty } from '@/ui/empty/Empty';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Radio } from '@/ui/form/Radio';
import { SearchInput } from '@/ui/form/SearchInput';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { type DriveFile, DriveFileType } from '../DriveFile';
import { contentLibraryFiles } from '../driveFiles';
import { useDriveFiles } from './useDriveFiles';

const isReady = ({ uploaded, isPresentable }: DriveFile) => Boolean(uploaded) && isPresentable;

/** How far a file is, or why it can't be shown. */
function State({ file }: { file: DriveFile }) {
  const { uploaded, uploadFailed, uploadPercentage = 0, presentation_status } = file;
  if (uploadFailed) return <Text id="drive_file.failed" />;
  if (!uploaded && uploadPercentage < 100)
    return <Text id="drive_file.uploading_percentage" values={{ percent: uploadPercentage }} />;
  if (!uploaded || presentation_status === 'processing') return <Text id="drive_file.processing" />;
  return (
    <Text
      id={presentation_status === 'failed' ? 'docshare.processing.failed' : 'present_file_modal.unsupported'}
    />
  );
}

type ChoiceProps = {
  file: DriveFile;
  isChosen: boolean;
  onSelected: (file: DriveFile) => void;
};

/** One of the files that can be shown to all; what can't says why. */
export const FileChoice = ({ file, isChosen, onSelected }: ChoiceProps) => (
  <Radio
    name="presented-file"
    checked={isChosen}
    disabled={!isReady(file)}
    onChange={() => onSelected(file)}
    note={!isReady(file) && <State file={file} />}
  >
    {file.filename}
  </Radio>
);
FileChoice.isReady = isReady;

/** How many pixels before its end the list is read on. */
const AHEAD = 600;

type Props = {
  selectedFileID: number | null;
  /** Called with the first file that can be shown, until somebody chooses another one. */
  onSelected: (file: DriveFile | undefined) => void;
};

/** The viewer's own library, to choose one file from. */
export function ContentLibraryPanel(props: Props) {
  const { id } = useAccount();
  if (!id) return <Alert open type="warning" message={<Text id="drive.must_sign_in" />} />;
  return <Library {...props} />;
}

function Library({ selectedFileID, onSelected }: Props) {
  const say = useMessage();
  const { files, isRead, failure, search, readOn, retry, typed, type, find } = useDriveFiles(
    contentLibraryFiles,
    DriveFileType.CONTENT_LIBRARY,
  );
  const tell = useRef(onSelected);
  tell.current = onSelected;
  const chosen = files.find(({ id }) => id === selectedFileID) ?? files.find(isReady);
  const chosenId = chosen?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same file in a new state is the same choice
  useEffect(() => tell.current(chosen), [chosenId]);

  if (failure) return <FetchFailed onRetry={retry} />;
  if (!isRead && !search && !typed) return <Loading centered delay={300} />;
  if (files.length === 0 && !search && !typed)
    return <Empty icon="files" title={<Text id="drive.upload_instructions" />} />;
  return (
    <>
      <SearchInput value={typed} onChange={type} onSubmit={find} placeholder={say('drive.search')} />
      <fieldset
        className="present-file__list fs-exclude"
        onScroll={({ currentTarget: { scrollTop, clientHeight, scrollHeight } }) => {
          if (scrollTop + clientHeight > scrollHeight - AHEAD) readOn();
        }}
      >
        <legend className="unseen">
          <Text id="drive.tabs.tooltip.content_library" />
        </legend>
        {files.map((file) => (
          <FileChoice key={file.id} file={file} isChosen={file === chosen} onSelected={onSelected} />
        ))}
        {isRead && files.length === 0 && <Text id="drive.search.nothing" />}
      </fieldset>
    </>
  );
}
