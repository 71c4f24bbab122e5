/*
 * Tells that an address has nothing to show, or nothing for this person, and offers the way to the
 * start page.
 */
import { Paths } from '@/core/constants';
import { buttonClasses } from '@/ui/button/Button';
import { DoorPage } from '@/ui/frames/DoorPage';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

/**
 * Goes into the message ids: `not_allowed` reads `error_page.not_allowed.heading` and its
 * `.description`, so a new reason needs both texts.
 */
type Props = { why?: 'not_found' | 'not_allowed' };

/** An address that has nothing to show, or nothing for this person. */
export const NotFoundPage = ({ why = 'not_found' }: Props) => (
  <DoorPage
    title={<Text id={`error_page.${why}.heading`} />}
    description={<Text id={`error_page.${why}.description`} />}
  >
    <Link to={Paths.START} className={buttonClasses({ size: 'large' })}>
      <Text id="error_page.start_page" />
    </Link>
  </DoorPage>
);
