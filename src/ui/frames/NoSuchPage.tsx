import { Paths } from '@/core/constants';
import type { MessageId } from '@/locales';
import { buttonClasses } from '../button/Button';
import { Link } from '../link/Link';
import { Text, useMessage } from '../text';
import { DoorPage } from './DoorPage';

type Props = { heading?: MessageId; description?: MessageId };

/** An address outside of the menu that has nothing to show, or nothing for this person. Inside it is a `NoScreen`. */
export function NoSuchPage({
  heading = 'error_page.not_found.heading',
  description = 'error_page.not_found.description',
}: Props) {
  const say = useMessage();
  return (
    <DoorPage title={<Text id={heading} />} description={<Text id={description} />}>
      <title>{say(heading)}</title>
      <Link to={Paths.START} className={buttonClasses({ size: 'large' })}>
        <Text id="error_page.start_page" />
      </Link>
    </DoorPage>
  );
}
