import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { useMessage } from '@/ui/text';
import { FilePickerButton } from './FilePickerButton';

/** Lets people choose files to share, where the brand has it. */
export function ChatUploadButton({ onFiles }: { onFiles: (files: readonly File[]) => void }) {
  const say = useMessage();
  return (
    <UiMapElement id={UI_MAP_IDS.CHAT__UPLOAD_FILE_BUTTON}>
      <FilePickerButton icon="attach" label={say('chat.upload_file')} multiple onFiles={onFiles} />
    </UiMapElement>
  );
}
