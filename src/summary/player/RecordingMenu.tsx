/*
 * Offers a menu with the meeting's exports and the deletion of its recording. The caller decides
 * which exports there are; whether deleting is offered is settled here. An export leads the
 * browser to its address, while a deletion asks first and then tells by a toast how it went.
 */
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { type Recording, RecordingAPI } from '@/recordings/list';
import { IconButton } from '@/ui/button/IconButton';
import { askFirst } from '@/ui/form/askFirst';
import { Menu, MenuItem } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover/PopoverAnchor';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

type Props = {
  /**
   * Undefined when none is selected; the exports can still be offered then.
   */
  recording: Recording | undefined;
  isOrganizer: boolean;
  /** Where those who manage the meeting get its lists. */
  exports: readonly (readonly [text: MessageId, address: string])[];
};

async function remove({ id }: Recording): Promise<void> {
  const isSure = await askFirst({
    size: 'medium',
    title: <Text id="recordings.delete_recording" />,
    children: <Text id="recordings.delete_recording_body" />,
    confirm: <Text id="buttons.delete" />,
    confirmType: 'error',
    cancel: <Text id="buttons.cancel" />,
  });
  // Whoever declines hears nothing more: no request and no toast.
  if (!isSure) return;
  const { error } = await RecordingAPI.deleteRecording(id);
  // The failure is read from the answer, so success is told only after the request has come back
  // without an error.
  if (error) Toasts.error(<Text id="errors.generic_error" />);
  else Toasts.success(<Text id="recordings.delete_success" />);
}

/** What else can be done with a recording and its meeting. */
export function RecordingMenu({ recording, isOrganizer, exports }: Props) {
  const say = useMessage();
  // One that still runs is stopped first, in the meeting.
  const mayDelete = isOrganizer && recording?.end_time;
  // A button that opens an empty menu is not drawn at all.
  if (!mayDelete && exports.length === 0) return null;
  return (
    <PopoverAnchor>
      <IconButton icon="ellipsis-h" label={say('aria-label.popover.open_menu')} />
      <Menu>
        {exports.map(([text, address]) => (
          <MenuItem
            key={text}
            icon="download"
            onAction={() => location.assign(RequestHelper.prefixApiUrl(address))}
          >
            {say(text)}
          </MenuItem>
        ))}
        {mayDelete && (
          <MenuItem icon="trash" danger onAction={() => void remove(recording)}>
            {say('recordings.delete_recording')}
          </MenuItem>
        )}
      </Menu>
    </PopoverAnchor>
  );
}
