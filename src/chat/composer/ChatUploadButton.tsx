import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { useMessage } from '@/ui/text';
import { type FilesPlace, shareFiles } from '../files/shareFiles';
import { FilePickerButton } from './FilePickerButton';

/** Shares files with the room. */
export function ChatUploadButton(place: FilesPlace) {
  const say = useMessage();
  return (
    <UiMapElement id={UI_MAP_IDS.CHAT__UPLOAD_FILE_BUTTON}>
      <FilePickerButton
        icon="attach"
        label={say('chat.upload_file')}
        multiple
        onFiles={(files) => void shareFiles(files, place)}
      />
    </UiMapElement>
  );
}
