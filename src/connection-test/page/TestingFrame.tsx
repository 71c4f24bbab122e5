import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { OpenTestFrame } from './OpenTestFrame';

interface Props {
  readonly title: MessageId;
  readonly children: ReactNode;
  /** What people answer; a test that finds out by itself asks nothing. */
  readonly yes?: () => void;
  readonly no?: () => void;
}

/** A test that is under way. */
export const TestingFrame = ({ title, children, yes, no }: Props) => (
  <OpenTestFrame
    title={title}
    actions={
      yes && (
        <>
          <Button size="large" onClick={yes}>
            <Text id="yes" />
          </Button>
          <Button size="large" look="tertiary" onClick={no}>
            <Text id="no" />
          </Button>
        </>
      )
    }
  >
    {children}
  </OpenTestFrame>
);
