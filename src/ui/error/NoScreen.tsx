import { Paths } from '@/core/constants';
import type { MessageId } from '@/locales';
import { buttonClasses } from '../button/Button';
import { Link } from '../link/Link';
import { Text } from '../text';
import { ErrorPage } from './ErrorPage';

/** An address inside a page that has nothing to show: says why, and leads home. */
export function NoScreen(reason: { heading: MessageId; description: MessageId }) {
  return (
    <ErrorPage
      {...reason}
      buttons={
        <Link to={Paths.START} className={buttonClasses({})}>
          <Text id="error_page.start_page" />
        </Link>
      }
    />
  );
}
