import { Empty } from '../empty/Empty';
import { Text, useMessage } from '../text';

/** In place of a page that has no link for this person: whoever comes by its address is told why it is empty. */
export function NotOffered() {
  const say = useMessage();
  return (
    <>
      <title>{say('error_page.not_offered.heading')}</title>
      <Empty
        icon="lock"
        title={<Text id="error_page.not_offered.heading" />}
        note={<Text id="error_page.not_offered.description" />}
      />
    </>
  );
}
