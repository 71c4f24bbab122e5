/*
 * Shows one file with its preview, actions and facts. Whether `added_to_trash_at` is set decides
 * the actions: a file in the trash can be restored, another one downloaded or its link copied.
 * Closing and removing are left to the owner through callbacks, while restoring, copying and the
 * larger preview are started here.
 */
import type { ReactNode } from 'react';
import { getTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { useAccount } from '@/ui/contexts';
import { useCopy } from '@/ui/copy';
import { formatBytes } from '@/ui/formats/files';
import { Panel } from '@/ui/frames/Panel';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import type { DriveFile } from '../DriveFile';
import { DocFilePreview, DownloadButton, DriveFilePreviewModal } from '../preview';
import { restore } from './driveActions';

const WHEN = { abbreviate: true, weekday: false, date: true, year: true, time: true, timeZone: false };

/**
 * The fragment leaves dt and dd as direct children of the dl, where HTML expects them; a span
 * around them would be invalid.
 */
const Fact = ({ name, children }: { name: ReactNode; children: ReactNode }) => (
  <>
    <dt>{name}</dt>
    <dd>{children}</dd>
  </>
);

/** The link to this one file: it opens for everybody who has it, until the file is thrown away. */
const linkTo = ({ key }: DriveFile) =>
  new URL(RequestHelper.getFullUrl(`/drive_files/shared/${key}`), window.location.href).href;

type Props = {
  file: DriveFile;
  /**
   * The owner has to take the file away in answer to this, as nothing in here hides the panel.
   */
  onClose: () => void;
  /** Into the trash, or out of the world. */
  onRemove: () => void;
};

/** A file beside the list: what it looks or sounds like, what can be done with it, and where it comes from. */
export function FilePanel({ file, onClose, onRemove }: Props) {
  const say = useMessage();
  const { time_format_settings } = useAccount();
  const [, copy] = useCopy();
  const { filename, size, created_at, page_count, participant, conference_call_id, added_to_trash_at } = file;
  // Videos can be enlarged at once, presentations only when they are ready; for one still
  // processing the button is missing. This holds in the trash too.
  const canLookCloser = file.isVideoFile || file.presentation_status === 'ready';
  // Facts without a value are left out. The test for pages gives a boolean, so null, 0 and 1 all
  // draw nothing, whereas a bare `page_count &&` would print a 0. The label of the trash button
  // follows the file itself, while what it does is up to `onRemove`.
  return (
    <Panel title={<span className="unseen">{filename}</span>} onClose={onClose}>
      <div className="opened fs-exclude">
        <DocFilePreview driveFile={file} previewModal />
        <h2 className="title drive-panel__name" dir="auto">
          {filename}
        </h2>
        <div className="line line--wrap">
          {added_to_trash_at ? (
            <Button look="tertiary" onClick={() => void restore([file])}>
              <Text id="drive_file.tooltip.restore" />
            </Button>
          ) : (
            <>
              <DownloadButton label downloadLink={file.download_link} fileName={filename} />
              <IconButton
                icon="link"
                label={say('drive_file.tooltip.copy_link')}
                onClick={async () => {
                  // The message waits for the clipboard, which works asynchronously and can
                  // refuse. The link is resolved against the page's own address, because a
                  // relative path would be of no use once pasted elsewhere; an address that is
                  // already absolute stays as it is.
                  if (await copy(linkTo(file)))
                    Toasts.success(<Text id="drive_file.toaster.copy_link.success" />);
                }}
              />
            </>
          )}
          {canLookCloser && (
            <IconButton
              icon="expand"
              label={say('buttons.preview')}
              onClick={() => ModalActions.show(<DriveFilePreviewModal driveFile={file} />)}
            />
          )}
          <IconButton
            icon="trash"
            label={say(added_to_trash_at ? 'drive_file.permanently_delete' : 'drive_file.move_to_trash')}
            onClick={onRemove}
          />
        </div>
      </div>
      <dl className="drive-facts small">
        <Fact name={<Text id="drive.details.size" />}>{formatBytes(size, 1)}</Fact>
        <Fact name={<Text id="drive.details.date" />}>
          {getTime(created_at, WHEN, undefined, time_format_settings)}
        </Fact>
        {(page_count ?? 0) > 1 && <Fact name={<Text id="drive.details.pages" />}>{page_count}</Fact>}
        {participant && <Fact name={<Text id="drive.details.by" />}>{participant.name}</Fact>}
        {conference_call_id && (
          <Fact name={<Text id="drive.details.meeting" />}>
            <ExternalLink href={`/summary/${conference_call_id}`} target="_blank">
              <Text id="drive.details.open_meeting" />
            </ExternalLink>
          </Fact>
        )}
      </dl>
    </Panel>
  );
}
