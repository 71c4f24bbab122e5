import { Alert } from '../alert/Alert';
import { Text } from '../text';
import { useWhenOnline } from '../useWhenOnline';

/**
 * What a part of the page needs didn't come. It is fetched again when the line is back. Without a way to fetch just that,
 * the page starts anew, once somebody says so.
 */
export function FetchFailed({ onRetry }: { onRetry?: () => void }) {
  useWhenOnline(onRetry);
  return (
    <Alert
      open
      type="error"
      message={<Text id="errors.fetch" />}
      button={<Text id="buttons.retry" />}
      onButtonClick={onRetry ?? (() => window.location.reload())}
    />
  );
}
