import type { MessageId } from '@/locales';
import { Button } from '../button/Button';
import { Text } from '../text';
import { ErrorPage } from './ErrorPage';

/** Fills the page when it could not be drawn, and offers to load it again. */
export function ErrorScreen({ reloadMsgId = 'error_page.reload' }: { reloadMsgId?: MessageId }) {
  return (
    <ErrorPage
      className="error-page--screen"
      buttons={
        <Button onClick={() => location.reload()}>
          <Text id={reloadMsgId} />
        </Button>
      }
    />
  );
}
