/*
 * Lists the files shared in a meeting, with a link to download and a button to remove where these
 * are possible. Removing goes through a question first, then a request, and ends in a toast if it
 * failed. The list comes in as a prop and isn't changed here, so a removed file disappears once
 * the caller passes a new list. The meeting that the request needs is taken from the store.
 */
import { useState } from 'react';
import { TIME_ONLY } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Platform } from '@/core/platform';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { useAccount } from '@/ui/contexts';
import { Empty } from '@/ui/empty/Empty';
import { askFirst } from '@/ui/form/askFirst';
import { getIconForFile } from '@/ui/formats';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { CallSummaryStore, DocumentFileActions, type SummaryDocument } from '../state';

/**
 * Opens the question anew at each call, and `remove` waits for its answer before it does anything.
 */
const mayRemove = () =>
  askFirst({
    size: 'medium',
    title: <Text id="document_removal_confirmation_modal.title" />,
    children: <Text id="document_removal_confirmation_modal.message" />,
    confirm: <Text id="docshare.button.remove" />,
    confirmType: 'error',
    cancel: <Text id="buttons.cancel" />,
  });

/** What was shared in the meeting. */
export function SummaryDocuments({ documents }: { documents: readonly SummaryDocument[] }) {
  const say = useMessage();
  const { time_format_settings: settings } = useAccount();
  // The documents don't carry the id of their meeting, but the request for removal needs it next
  // to the file's own.
  const meeting = useStore(CallSummaryStore, () => CallSummaryStore.get('id'));
  // One flag for the whole list: while a file is being removed, the buttons of the others are
  // disabled too, so requests from here don't overlap.
  const [isDeleting, setDeleting] = useState(false);
  const remove = async (doctalk_id: number) => {
    // Ends without a request or a message if the reader declines or the meeting's id isn't known.
    if (!(await mayRemove()) || meeting === undefined) return;
    // Set after the answer, not before, so that a declined question leaves nothing to undo.
    setDeleting(true);
    const { error } = await DocumentFileActions.removeFile(meeting, doctalk_id);
    // Reset before the error is looked at, so after a failure the buttons work again and the
    // reader can retry.
    setDeleting(false);
    if (error) Toasts.error(<Text id="errors.generic_error" />);
  };
  if (documents.length === 0)
    return <Empty icon="file" title={<Text id="call_summary.documents.no_documents" />} />;
  // What a row offers depends on the file: the download needs a link and is left out in the phone
  // shell, and the removal needs a `doctalk_id`. That id is compared with undefined, so a 0 would
  // still get its button.
  return (
    <ul className="fs-exclude">
      {documents.map(({ id, filename, created_at, download_link, doctalk_id }) => (
        <li key={id} className="item summary__document">
          <Icon name={getIconForFile(filename)} />
          <span className="summary__filename">
            <span title={filename}>{filename}</span>
            <time className="small quiet" dateTime={created_at}>
              {getTime(created_at, TIME_ONLY, null, settings)}
            </time>
          </span>
          {download_link && !Platform.isPhoneShell() && (
            <ExternalLink
              className={`${buttonClasses({ look: 'clear' })} button--icon`}
              href={download_link}
              aria-label={`${say('call_summary.documents.download')}: ${filename}`}
              title={say('call_summary.documents.download')}
            >
              <Icon name="download" />
            </ExternalLink>
          )}
          {doctalk_id !== undefined && (
            <IconButton
              icon="trash"
              label={say('docshare.button.remove')}
              disabled={isDeleting}
              onClick={() => void remove(doctalk_id)}
            />
          )}
        </li>
      ))}
    </ul>
  );
}
