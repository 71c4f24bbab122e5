import { useOrganization, useSite } from '@/ui/contexts';
import { AlertModal } from '@/ui/modal';
import { Text } from '@/ui/text';

/** The media are lost. It goes by itself as soon as they are back. */
export function VideoFailedModal() {
  const { name } = useOrganization();
  const { display_name } = useSite();
  return (
    <AlertModal
      style="error"
      title={<Text id="video_failed_modal.title" />}
      message={<Text id="video_failed_modal.body" values={{ service: name || display_name }} />}
      confirm={<Text id="buttons.reload" />}
      onConfirm={() => location.reload()}
    />
  );
}
