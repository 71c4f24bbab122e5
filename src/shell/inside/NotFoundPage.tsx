/*
 * Draws a full page with a heading, an explanation and a way to the start, in one of two wordings
 * chosen by the caller.
 */
import { Paths } from '@/core/constants';
import { buttonClasses } from '@/ui/button/Button';
import { DoorPage } from '@/ui/frames/DoorPage';
import { Link } from '@/ui/link/Link';
import { Text, useMessage } from '@/ui/text';

/**
 * The keys are also the type of `why`, so a further reason needs just a row here. `as const` keeps
 * the pairs as exact message ids and not as loose strings.
 */
const WORDS = {
  notFound: ['error_page.not_found.heading', 'error_page.not_found.description'],
  notAllowed: ['error_page.not_allowed.heading', 'error_page.not_allowed.description'],
} as const;

/** An address that has nothing to show, or nothing for this person. */
export function NotFoundPage({ why = 'notFound' }: { why?: keyof typeof WORDS }) {
  // The document's title takes plain text, so it needs the string from `say`, while the visible
  // heading can be a Text element.
  const say = useMessage();
  const [heading, description] = WORDS[why];
  return (
    <DoorPage title={<Text id={heading} />} description={<Text id={description} />}>
      <title>{say(heading)}</title>
      <Link to={Paths.START} className={buttonClasses({ size: 'large' })}>
        <Text id="error_page.start_page" />
      </Link>
    </DoorPage>
  );
}
