import { Paths } from '@/core/constants';
import type { MessageId } from '@/locales';
import { buttonClasses } from '../button/Button';
import { Link } from '../link/Link';
import { Text } from '../text';
import { ErrorPage } from './ErrorPage';

/** An address inside the menu that has nothing to show: says why, and leads home. Outside of it is a `NoSuchPage`. */
export const NoScreen = ({ heading = 'error_page.not_found.heading' }: { heading?: MessageId }) => (
  <ErrorPage
    containsIcon={false}
    heading={heading}
    description="error_page.not_found.description"
    buttons={
      <Link to={Paths.START} className={buttonClasses({})}>
        <Text id="error_page.start_page" />
      </Link>
    }
  />
);
