/*
 * Lets the viewer pick one file and hands it to presentFile on confirmation. Files come from two
 * tabs that share one selection: those brought into the meeting, which can also be dropped here
 * and uploaded, and those of the library. On the first tab the choice is worked out on each render
 * from the slice's files, so an upload becomes the choice by itself once it is ready.
 */
import { useEffect, useState } from 'react';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { type DriveFile, fittingFiles, participantFiles } from '@/drive';
import { ContentLibraryPanel, FileChoice } from '@/drive/library';
import { errorText } from '@/locales';
import { ConferenceCall } from '@/meeting/state';
import { DropZone } from '@/ui/drop/DropZone';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Tab, Tabs } from '@/ui/tabs';
import { Text } from '@/ui/text';
import { presentFile } from './presentFile';
import './documents.css';

/**
 * Nothing is uploaded when no file fits. Callers don't wait for this: the new files and a failed
 * upload reach the tab through the participantFiles slice.
 */
async function bring(files: readonly File[]): Promise<void> {
  const fitting = await fittingFiles(files);
  if (fitting.length === 0) return;
  const createParams = {
    content_library: false,
    participant_id: ConferenceCall.getParticipantId(),
    conference_call_id: ConferenceCall.get('id'),
  };
  await sliceStore.dispatch(participantFiles.uploadFiles({ files: fitting, createParams }));
}

/**
 * A file is on its way while it uploads and, after that, while its status is 'processing'. A
 * failed upload never is, so it can't hold back the files behind it.
 */
const isComing = ({ uploaded, uploadFailed, presentation_status: status }: DriveFile) =>
  !uploadFailed && (!uploaded || status === 'processing');

/** What was brought last is what people want to show: until it can be, no older one is shown in its place. */
function lastBrought(files: readonly DriveFile[]): DriveFile | undefined {
  // Takes the first match, so it relies on the newest file standing first in the list. With a
  // processing file before a ready one, the result is undefined, not the ready one.
  const last = files.find((file) => FileChoice.isReady(file) || isComing(file));
  return last && FileChoice.isReady(last) ? last : undefined;
}

type FromProps = {
  selectedFileID: number | null;
  onSelected: (file?: DriveFile) => void;
};

/** What the viewer has brought into this meeting, and a place to bring more. */
function PresentFromComputerTab({ selectedFileID, onSelected }: FromProps) {
  const files = useShallowEqualSelector(participantFiles.getAll());
  const failure = useShallowEqualSelector(participantFiles.getRequestErrorMessage('uploadFiles'));
  useEffect(() => {
    const participant_id = ConferenceCall.getParticipantId();
    void sliceStore.dispatch(participantFiles.fetch({ participant_id }));
    return () => void sliceStore.dispatch(participantFiles.clearRequests());
  }, []);
  return (
    <>
      <DropZone
        multiple
        icon="file-picture"
        title={<Text id="drive.drag_files" />}
        note={<Text id="present_file_modal.kinds" />}
        browse={<Text id="drive.browse_computer" />}
        onDrop={(dropped) => {
          // Called without a file, this drops the earlier choice, so that the modal falls back to
          // the file brought last.
          onSelected();
          void bring(dropped);
        }}
      />
      {failure && (
        <p className="small" role="alert">
          <Text id={errorText(failure.id)} />
        </p>
      )}
      {files.length > 0 && (
        <fieldset className="present-file__list fs-exclude">
          <legend className="unseen">
            <Text id="present_file_modal.files" />
          </legend>
          {files.map((file) => (
            <FileChoice
              key={file.id}
              file={file}
              isChosen={file.id === selectedFileID}
              onSelected={onSelected}
            />
          ))}
        </fieldset>
      )}
    </>
  );
}

/** Asks which file to show to all: one that the viewer has brought into this meeting, or one of their library. */
export function PresentFileModal() {
  const [tab, setTab] = useState('from_computer');
  const [selected, select] = useState<DriveFile>();
  const brought = useShallowEqualSelector(participantFiles.getAll());
  // The selection is looked up by its id, so the current record is used and not the one kept from
  // the click. If it is gone or not ready, the file brought last takes its place. A library file
  // is used as it was selected.
  const chosen =
    tab === 'from_computer'
      ? (brought.find((file) => file.id === selected?.id && FileChoice.isReady(file)) ?? lastBrought(brought))
      : selected;
  const from = { selectedFileID: chosen?.id ?? null, onSelected: select };
  return (
    <ConfirmModal
      title={<Text id="present_file_modal.title" />}
      onCancel={ModalActions.hide}
      confirm={<Text id="present_file_modal.present" />}
      disabledConfirm={!chosen}
      onConfirm={() => {
        ModalActions.hide();
        if (chosen) presentFile(chosen);
      }}
    >
      <div className="stack">
        <Tabs
          initialTab={tab}
          className="tabs--fill"
          onChange={(name) => {
            // A choice left over from the computer tab would otherwise stay confirmable under the
            // library tab, where it is used without a lookup.
            select(undefined);
            setTab(name);
          }}
        >
          <Tab name="from_computer">
            <Text id="present_file_modal.tabs.from_computer" />
          </Tab>
          <Tab name="from_content_library">
            <Text id="present_file_modal.tabs.from_content_library" />
          </Tab>
        </Tabs>
        {tab === 'from_computer' ? <PresentFromComputerTab {...from} /> : <ContentLibraryPanel {...from} />}
      </div>
    </ConfirmModal>
  );
}
