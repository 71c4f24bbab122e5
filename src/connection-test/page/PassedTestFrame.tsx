/*
 * Lays out a passed test, with the result as children, and waits for a click before the next test.
 */
import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { OpenTestFrame } from './OpenTestFrame';

interface Props {
  readonly title: MessageId;
  readonly children: ReactNode;
  /**
   * The main button here, while a failed test with a retry puts the retry first: after a success
   * there is little reason to repeat.
   */
  readonly onContinue: () => void;
  readonly onRetry: () => void;
}

/** A test that has found out by itself that all is well. */
export const PassedTestFrame = ({ title, children, onContinue, onRetry }: Props) => (
  <OpenTestFrame
    title={title}
    actions={
      <>
        <Button size="large" onClick={onContinue}>
          <Text id="continue" />
        </Button>
        <Button size="large" look="tertiary" onClick={onRetry}>
          <Text id="retry_test" />
        </Button>
      </>
    }
  >
    {children}
  </OpenTestFrame>
);
