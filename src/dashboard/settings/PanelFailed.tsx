import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';

/** What a panel needs didn't come. Without a way to fetch just that again, the page starts anew. */
export const PanelFailed = ({ onRetry = () => window.location.reload() }: { onRetry?: () => void }) => (
  <Alert
    open
    type="error"
    message={<Text id="errors.fetch" />}
    button={<Text id="buttons.retry" />}
    onButtonClick={onRetry}
  />
);
