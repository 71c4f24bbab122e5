/*
 * Sums up the chosen files and acts on all of them together. `inTrash` switches between restoring
 * and downloading and sets the label for removal. The selection itself belongs to the owner:
 * choosing all, clearing and removing are callbacks, and closing the panel clears the selection.
 */
import { delay } from 'es-toolkit';
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { formatBytes } from '@/ui/formats/files';
import { Panel } from '@/ui/frames/Panel';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import type { DriveFile } from '../DriveFile';
import { restore } from './driveActions';

/** Browsers take one file after the other. */
async function download(files: readonly DriveFile[]): Promise<void> {
  for (const { download_link = '', filename } of files) {
    // A truthy result means that the helper has dealt with the file; otherwise a link is clicked
    // instead. Awaiting it keeps the files in sequence.
    if (await RequestHelper.downloadFile(download_link, filename)) continue;
    const link = document.createElement('a');
    Object.assign(link, { href: download_link, download: filename });
    link.click();
    // A click returns at once and doesn't tell when the download has begun, so the pause keeps two
    // such clicks at least 300 ms apart.
    await delay(300);
  }
}

type Props = {
  chosen: readonly DriveFile[];
  inTrash: boolean;
  onAll: () => void;
  onNone: () => void;
  onRemove: () => void;
};

/** Several files, chosen together. */
export function SelectionPanel({ chosen, inTrash, onAll, onNone, onRemove }: Props) {
  // A file without a size counts as 0, because adding undefined would turn the sum into NaN: 2000,
  // none and 500 make 2500.
  const size = formatBytes(
    chosen.reduce((sum, file) => sum + (file.size ?? 0), 0),
    1,
  );
  // The summary stands here twice: the live region announces each change, and the paragraph is
  // hidden from screen readers so that it isn't read again.
  return (
    <Panel
      title={
        <span className="unseen" aria-live="polite">
          <Text id="drive.selection" values={{ count: chosen.length, size }} />
        </span>
      }
      onClose={onNone}
    >
      <div className="opened">
        <p className="title" aria-hidden="true">
          <Text id="drive.selection" values={{ count: chosen.length, size }} />
        </p>
        <div className="line line--wrap">
          {inTrash ? (
            <Button look="tertiary" onClick={() => void restore(chosen)}>
              <Text id="drive_file.tooltip.restore" />
            </Button>
          ) : (
            <Button look="tertiary" onClick={() => void download(chosen)}>
              <Text id="drive_file.tooltip.download" />
            </Button>
          )}
          <Button look="clear" icon="trash" onClick={onRemove}>
            <Text id={inTrash ? 'drive_file.delete' : 'drive_file.move_to_trash'} />
          </Button>
          <Link className="small" onClick={onAll}>
            <Text id="drive_file.select_all" />
          </Link>
        </div>
      </div>
    </Panel>
  );
}
