import { useEffect } from 'react';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { errorText } from '@/locales';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { chatFiles } from '../files/chatFiles';

const place = { position: 'bottom-right' } as const;

/** Says what became of a file that was to be shared or removed. */
export function ChatFileNotifier() {
  const removal = useShallowEqualSelector(chatFiles.getRequestStatus('delete'));
  const refusal = useShallowEqualSelector(chatFiles.getRequestErrorMessage('uploadFiles'));
  useEffect(() => {
    if (removal === 'fulfilled') Toasts.success(<Text id="drive_file.delete.success" />, place);
    if (removal === 'rejected') Toasts.error(<Text id="drive_file.delete.error" />, place);
  }, [removal]);
  useEffect(() => {
    // what was lost on its way stands in the chat as not sent
    if (refusal && refusal.id !== 'errors.generic_error')
      Toasts.error(<Text id={errorText(refusal.id)} />, place);
  }, [refusal]);
  useEffect(
    () => () => {
      sliceStore.dispatch(chatFiles.clearRequest('delete'));
      sliceStore.dispatch(chatFiles.clearRequest('uploadFiles'));
    },
    [],
  );
  return null;
}
