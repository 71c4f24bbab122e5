/*
 * Switches between the welcome and the list of tests as TestsStore says, and lays the top bar and
 * the brand's support chat around them. It also ends what the tests began: leaving the view resets
 * them, and leaving the document stops the video engine.
 */
import { type ComponentType, useEffect } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Button } from '@/ui/button/Button';
import { Page } from '@/ui/frames/Page';
import { TopBar } from '@/ui/frames/TopBar';
import { Text, useMessage } from '@/ui/text';
import { TestsActions } from '../state/TestsActions';
import { TestsStore } from '../state/TestsStore';
import { TestVideoEngine } from '../video';
import { TestList } from './TestList';
import { WelcomeSection } from './WelcomeSection';
import './connection-test.css';

/**
 * All are left undefined for guests, so a chat has to cope without them.
 */
export interface SupportChatProps {
  email?: string | undefined;
  name?: string | undefined;
  accountId?: number | undefined;
}

/** The whole page: what it is for, then the tests one below the other. */
export function ConnectionTestView({ SupportChat }: { SupportChat?: ComponentType<SupportChatProps> }) {
  const say = useMessage();
  const isTesting = useStore(TestsStore, TestsStore.isTesting);
  const isOver = useStore(TestsStore, () => TestsStore.isCurrent('COMPLETE'));
  const isGuest = useStore(Account, Account.isGuest);
  // For guests the empty list makes all three undefined. The store is asked inside the selector,
  // so the values follow when the account changes.
  const [email, name, accountId] = useStore(Account, () =>
    Account.isGuest() ? [] : [Account.getPersonEmail(), Account.getPersonName(), Account.get('id')],
  );

  // React runs no cleanup when the tab is closed or reloaded, so pagehide stops the engine then.
  // Moving on within the app fires no pagehide; there the cleanup resets the tests.
  useEffect(() => {
    // Nobody can wait for the promise while the page goes away, so it is dropped.
    const release = () => void TestVideoEngine.stop();
    page.addEventListener('pagehide', release);
    return () => {
      page.removeEventListener('pagehide', release);
      TestsActions.resetTests();
    };
  }, []);

  // One button for two places: large beside the start button of the welcome, of normal size below
  // the tests. It goes once the verdict is there, which has its own way out.
  const cancel = (
    <Button
      id="dashboardButton"
      size={isTesting ? undefined : 'large'}
      look="tertiary"
      onClick={() => RequestHelper.navigate(isGuest ? Paths.START : Paths.DASHBOARD)}
    >
      <Text id="buttons.cancel_test" />
    </Button>
  );
  return (
    <>
      <title>{say('welcome.heading')}</title>
      <TopBar brand={<BrandLogo />} />
      <Page kind="full" className="connection-test">
        {isTesting ? <TestList /> : <WelcomeSection>{cancel}</WelcomeSection>}
        {isTesting && !isOver && cancel}
      </Page>
      {SupportChat && <SupportChat email={email} name={name} accountId={accountId} />}
    </>
  );
}
