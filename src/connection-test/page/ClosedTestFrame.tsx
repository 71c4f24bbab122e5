/*
 * Draws one line for a test that is not the current one, with an outcome only if there is one. A
 * test with neither outcome is drawn quiet.
 */
import type { MessageId } from '@/locales';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';

interface Props {
  /**
   * If both flags were set, failed would win: it picks the icon, the text and the class.
   */
  readonly title: MessageId;
  readonly failed: boolean;
  readonly successful: boolean;
}

/** A test that isn't on: its name, and what it has come to. */
export const ClosedTestFrame = ({ title, failed, successful }: Props) => (
  <section className={classes('test', !failed && !successful && 'quiet')}>
    <h2 className="test__name">
      <Text id={title} />
    </h2>
    {(failed || successful) && (
      <p className={classes('test__outcome', failed && 'test__outcome--failed')}>
        <Icon name={failed ? 'remove' : 'check'} size="small" />
        <Text id={failed ? 'connection_test.failed' : 'connection_test.passed'} />
      </p>
    )}
  </section>
);
