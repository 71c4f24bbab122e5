import { Empty } from '../empty/Empty';
import { Text, useMessage } from '../text';
import { useTimedFlag } from '../useTimedFlag';

/** What somebody has is asked for anew after a sign-in and after a meeting: until then nobody is turned away. */
const ANSWER_MS = 700;

/** In place of a page that has no link for this person: whoever comes by its address is told why it is empty. */
export function NotOffered() {
  const say = useMessage();
  const [isEarly] = useTimedFlag(ANSWER_MS, true);
  if (isEarly) return null;
  return (
    <>
      <title>{say('error_page.not_offered.heading')}</title>
      <Empty
        isPage
        icon="lock"
        title={<Text id="error_page.not_offered.heading" />}
        note={<Text id="error_page.not_offered.description" />}
      />
    </>
  );
}
