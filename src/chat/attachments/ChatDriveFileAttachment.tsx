/*
 * Shows a file that hangs from a message in one of three states: failed, on its way, or ready with
 * a preview and its actions. What the reader may do is worked out once, from ownership, the role
 * in the meeting and the kind of file, and serves both the line in the message and the preview
 * dialog. A click on the picture opens that dialog through usePreview, which hands the chat's
 * context on to it.
 */
import { useEffect, useState } from 'react';
import { sliceStore } from '@/core/slices';
import type { DriveFile } from '@/drive';
import { DocFilePreview, DriveFilePreviewModal } from '@/drive/preview';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { chatFiles } from '../files/chatFiles';
import { ChatContext, useChatContext } from '../room/ChatContext';
import { AttachmentActions } from './AttachmentActions';
import { RemoveAttachmentButton } from './RemoveAttachmentButton';
import { UploadProgress } from './UploadProgress';
import './chat-file.css';

type Props = {
  driveFile: DriveFile;
  /** The message that carries it is the reader's own. */
  isOwner: boolean;
  canShareMedia?: boolean;
  canPresentDocs?: boolean;
  showActions?: boolean;
};

/** The dialogs of the page stand outside the chat: what surrounds it is handed on. */
function usePreview(driveFile: DriveFile, canPresent: boolean, canDelete: boolean) {
  const context = useChatContext();
  const [isOpen, setOpen] = useState(false);
  // While the dialog is open, a change of the file or of the rights shows it again with the new
  // values; otherwise it would keep those it was opened with. Closing has to reset isOpen, or the
  // next such change would bring the dialog back.
  useEffect(() => {
    if (!isOpen) return;
    ModalActions.show(
      <ChatContext value={context}>
        <DriveFilePreviewModal driveFile={driveFile} onClose={() => setOpen(false)}>
          <AttachmentActions
            driveFile={driveFile}
            previewModal
            label
            showPresentButton={canPresent}
            showDeleteButton={canDelete}
          />
        </DriveFilePreviewModal>
      </ChatContext>,
    );
  }, [isOpen, context, driveFile, canPresent, canDelete]);
  return () => setOpen(true);
}

/** A file in a message: on its way, or with all that can be done with it. */
export function ChatDriveFileAttachment({
  driveFile,
  isOwner,
  canShareMedia = false,
  canPresentDocs = false,
  showActions = true,
}: Props) {
  const { currentParticipant } = useChatContext();
  const { id, uploaded, uploadFailed, presentation_status, filename, icon, isAVFile, isPresentable } =
    driveFile;
  // All conditions must hold. A moderator may present somebody else's presentable document, but a
  // video only if canShareMedia is set as well; another participant may present only files of
  // their own.
  const canPresent =
    showActions &&
    canPresentDocs &&
    (isOwner || Boolean(currentParticipant?.isModerator)) &&
    isPresentable &&
    (!isAVFile || canShareMedia);
  // Being a moderator isn't enough here: only the owner gets the button.
  const canDelete = isOwner && showActions;
  // Stands before the early returns below, because React needs the same hooks in the same order at
  // every render.
  const openPreview = usePreview(driveFile, canPresent, canDelete);

  // Asked first: a failed file that was never uploaded would otherwise be shown as still on its
  // way.
  if (uploadFailed)
    return (
      <div className="chat-message-drive-file">
        <p className="small drive-file__failure">
          <Icon name="warning" size="small" /> <b className="drive-file__name">{filename}</b>
          {canDelete && <RemoveAttachmentButton driveFile={driveFile} />}
        </p>
        {chatFiles.canUploadAgain(id) ? (
          <p className="item__failure">
            <Text id="chat.not_sent" />
            <Link onClick={() => sliceStore.dispatch(chatFiles.uploadAgain(id))}>
              <Text id="chat.send_again" />
            </Link>
          </p>
        ) : (
          <p className="small quiet">
            <Text id={isOwner ? 'drive_file.failed' : 'drive.uploading_file.status.rejected'} />
          </p>
        )}
      </div>
    );
  // Sound and pictures in motion play without having been prepared.
  if (!uploaded || (presentation_status === 'processing' && !isAVFile))
    return (
      <div className="chat-message-drive-file">
        <UploadProgress driveFile={driveFile} isOwner={isOwner} />
      </div>
    );
  // With a picture, the name stands in the line and the preview below it. Without one, as for a
  // document whose presentation is neither ready nor processing, the preview itself takes the
  // place of the name in the line.
  const hasPicture = isAVFile || presentation_status === 'ready';
  return (
    <div className="chat-message-drive-file">
      <div className="chat-file__line">
        {hasPicture ? (
          <>
            <Icon name={icon} size="small" />
            <span className="drive-file__name">{filename}</span>
          </>
        ) : (
          <DocFilePreview driveFile={driveFile} onClick={openPreview} />
        )}
        <span className="chat-file__actions">
          <AttachmentActions
            driveFile={driveFile}
            showPresentButton={canPresent}
            showDeleteButton={canDelete}
          />
        </span>
      </div>
      {hasPicture && <DocFilePreview driveFile={driveFile} onClick={openPreview} />}
    </div>
  );
}
