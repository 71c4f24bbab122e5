import type { ReactNode } from 'react';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { TestsActions } from '../state/TestsActions';

function start(): void {
  TestsActions.startTesting();
  TestsActions.showMicrophoneTest();
}

/** Says what the test is for, and begins it. The children are other ways on. */
export const WelcomeSection = ({ children }: { readonly children: ReactNode }) => (
  <section className="connection-test__welcome">
    <h1 className="poster">
      <Text id="welcome.heading" />
    </h1>
    <p className="lead">
      <Text id="welcome.description" />
    </p>
    <div className="line line--wrap">
      <Button size="large" onClick={start}>
        <Text id="welcome.start_test" />
      </Button>
      {children}
    </div>
  </section>
);
