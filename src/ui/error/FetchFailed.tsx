import { Alert } from '../alert/Alert';
import { Text } from '../text';

/** What a part of the page needs didn't come. Without a way to fetch just that again, the page starts anew. */
export const FetchFailed = ({ onRetry = () => window.location.reload() }: { onRetry?: () => void }) => (
  <Alert
    open
    type="error"
    message={<Text id="errors.fetch" />}
    button={<Text id="buttons.retry" />}
    onButtonClick={onRetry}
  />
);
