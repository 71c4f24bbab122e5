import type { MessageId } from '@/locales';
import { Button } from '../button/Button';
import { Text } from '../text';
import { ErrorPage } from './ErrorPage';

type Props = {
  reloadMsgId?: MessageId;
  /** Stands in a page that keeps its menu. */
  isPart?: boolean;
};

/** Fills the page when it could not be drawn, and offers to load it again. */
export function ErrorScreen({ reloadMsgId = 'error_page.reload', isPart = false }: Props) {
  return (
    <ErrorPage
      {...(!isPart && { className: 'error-page--screen' })}
      buttons={
        <Button onClick={() => location.reload()}>
          <Text id={reloadMsgId} />
        </Button>
      }
    />
  );
}
