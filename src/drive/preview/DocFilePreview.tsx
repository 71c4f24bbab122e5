import { useState } from 'react';
import { Icon } from '@/ui/icon/Icon';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import type { DriveFile } from '../DriveFile';
import { FileIconFallback } from './FileIconFallback';
import { PagePreview } from './PagePreview';
import './drive-file.css';

type Props = {
  driveFile: DriveFile;
  /** Opens the preview; there it has nothing to do. */
  onClick?: () => void;
  previewModal?: boolean;
};

/** What a file looks or sounds like, as far as that can be told. */
export function DocFilePreview({ driveFile, onClick, previewModal = false }: Props) {
  const say = useMessage();
  const { filename, isAudioFile, isVideoFile, presentation_status: status } = driveFile;
  // The service gives out new addresses every day: what plays keeps its own.
  const [source] = useState(driveFile.download_link);
  const media = { controls: true, src: source, preload: 'metadata', 'aria-label': filename } as const;
  if (isAudioFile) return <audio className="drive-file__media" {...media} />;
  if (isVideoFile) return <video className="drive-file__media" playsInline {...media} />;
  if (status === 'processing') return <Loading />;
  const content =
    status === 'ready' ? (
      <PagePreview driveFile={driveFile} previewModal={previewModal} />
    ) : (
      <FileIconFallback driveFile={driveFile} isLarge={previewModal} hasName={!previewModal} />
    );
  return (
    <>
      {previewModal ? (
        content
      ) : (
        <button
          type="button"
          className="drive-file-preview"
          aria-label={`${say('buttons.preview')} ${filename}`}
          onClick={onClick}
        >
          {content}
        </button>
      )}
      {status === 'failed' && (
        <p className="small drive-file__failure">
          <Icon name="warning" size="small" /> <Text id="docshare.processing.failed" />
        </p>
      )}
    </>
  );
}
