/*
 * Lays out a failed test for the sections: the problem, the help they pass as children, a note on
 * going on, and the buttons.
 */
import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { OpenTestFrame } from './OpenTestFrame';

interface Props {
  readonly title: MessageId;
  readonly header: MessageId;
  readonly children: ReactNode;
  /** Goes on with the next test. */
  readonly onContinue: () => void;
  /**
   * Left out where a retry is not offered. Continue is then the only button and becomes primary;
   * with a retry it steps back to tertiary, so that one main button remains in either case.
   */
  readonly onRetry?: () => void;
}

/** A test that failed: what may help, and the ways on. */
export const FailedTestFrame = ({ title, header, children, onContinue, onRetry }: Props) => (
  <OpenTestFrame
    title={title}
    actions={
      <>
        {onRetry && (
          <Button size="large" onClick={onRetry}>
            <Text id="retry_test" />
          </Button>
        )}
        <Button size="large" look={onRetry ? 'tertiary' : 'primary'} onClick={onContinue}>
          <Text id="continue" />
        </Button>
      </>
    }
  >
    <h3 className="title test__problem">
      <Icon name="circle-alert" />
      <Text id={header} />
    </h3>
    {children}
    <p className="small quiet">
      <Text id="continue_with_tests" />
    </p>
  </OpenTestFrame>
);
