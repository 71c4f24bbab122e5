/*
 * Shows a dialog with two tabs: the steps for calling in, and the table of dial-in numbers. The
 * chosen tab is state of `SupportModal`, changed by the tab bar and by the link inside the steps,
 * which gets its callback through `Connect`. Numbers and billing groups are requested when the
 * second tab is rendered, not when the dialog opens. Joining without audio leaves this dialog for
 * the meeting, or for another dialog that asks how to start.
 */
import { useEffect, useState } from 'react';
import { BillingGroupActions, SubscriptionBillingGroupsStore } from '@/billing/billing-groups';
import { SupportModalTab } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import {
  DialInNumberActions,
  DialInNumbersPricingPanel,
  DialInNumbersStore,
  DialInNumberTable,
} from '@/dial-in-numbers';
import { SupportPhoneControls } from '@/meeting/access';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { Modal, ModalActions, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { UpcomingConferencesStore } from '@/upcoming';
import { goToMeeting, StartOptionsModal } from '../join';
import { DialInInstructions } from './DialInInstructions';
import { Step } from './Step';

const { CONNECT, DIAL_INS } = SupportModalTab;

/** The host talks by phone, and sees the meeting here. */
function joinViewOnly() {
  // This dialog is hidden before the next step is chosen. `hide` doesn't name the dialog it
  // closes, so calling it after `show` could take away the start options that were just opened.
  const accessCode = Account.getAccessCode();
  ModalActions.hide();
  if (UpcomingConferencesStore.hasActiveUniqueConference())
    ModalActions.show(<StartOptionsModal accessCode={accessCode} viewOnly />);
  else goToMeeting(accessCode, { joinViewOnly: true });
}

/**
 * `showNumbers` is only passed on to the link in the first step; the tab itself is held by
 * `SupportModal`.
 */
function Connect({ showNumbers }: { showNumbers: () => void }) {
  return (
    <div className="calling">
      <div>
        <DialInInstructions showSupportDialInsTab={showNumbers} />
      </div>
      <div>
        <Step number={3} title="support_modal.body.enjoy_phone_meeting">
          <SupportPhoneControls />
        </Step>
      </div>
      <div className="calling__step">
        <h3 className="strong">
          <Text id="support_modal.body.manage_your_meeting" />
        </h3>
        <p className="quiet">
          <Text id="support_modal.body.use_phone_audio" />
        </p>
        <Button look="tertiary" icon="volume-mute" onClick={joinViewOnly}>
          <Text id="support_modal.body.join_view_only" />
        </Button>
      </div>
    </div>
  );
}

/**
 * Starts both requests side by side and waits for neither. The `void` drops their promises, so
 * whoever calls this learns of the results through the stores, as the events awaited in `Numbers`
 * show.
 */
function fetchNumbers() {
  void DialInNumberActions.getAccountNumbers();
  void BillingGroupActions.getAll();
}

/** Every number there is. A list that is known shows at once and is brought up to date meanwhile. */
function Numbers() {
  const hasPrices = useStore(Features, () => Features.enabled('FEATURE_FLAG_BILLING_UI'));
  // Asked once, when the tab is mounted, and then kept. If it were read at each render, the
  // arrival of the numbers would switch from `DataFetcher` to the bare table before the billing
  // groups are there, and the effect below would fetch everything again.
  const [isKnown] = useState(() => !DialInNumbersStore.isEmpty());
  // Only for a list that was already there at mount; otherwise fetching is left to `DataFetcher`,
  // so the two paths don't both ask.
  useEffect(() => {
    if (isKnown) fetchNumbers();
  }, [isKnown]);
  // One element for both branches below, so a known list and a freshly loaded one look the same.
  const table = hasPrices ? <DialInNumbersPricingPanel /> : <DialInNumberTable />;
  // The wait covers both requests of `fetchNumbers`, even where prices are off and the plain table
  // needs no pricing panel.
  return (
    <div className="calling__numbers">
      {isKnown ? (
        table
      ) : (
        <DataFetcher
          fetchAction={fetchNumbers}
          waitForEvents={[
            { store: DialInNumbersStore, event: 'INDEX' },
            { store: SubscriptionBillingGroupsStore, event: 'CHANGE' },
          ]}
        >
          {table}
        </DataFetcher>
      )}
    </div>
  );
}

/** Meeting by phone: how to call in to the host's own room, and every number there is. */
export function SupportModal({ tab: first = CONNECT }: { tab?: SupportModalTab }) {
  const say = useMessage();
  // The `tab` prop counts only for the first render; a later change of it doesn't move the dialog
  // to another tab.
  const [tab, setTab] = useState(first);
  // Both lengths of a name are rendered, and the classes decide which is seen. The short one is
  // found by adding to the id: `support_modal.tabs.connect` leads to
  // `support_modal.tabs.connect.short`, so a further tab needs both messages.
  const name = (long: 'support_modal.tabs.connect' | 'support_modal.tabs.dial_ins') => (
    <>
      <span className="on-desk">{say(long)}</span>
      <span className="on-phone">{say(`${long}.short`)}</span>
    </>
  );
  // Only the chosen tab's content is mounted. Going back to the numbers mounts `Numbers` anew,
  // which looks again whether the list is known and fetches once more. Any tab other than
  // `CONNECT` shows the numbers.
  return (
    <Modal size="large" className="support-modal" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id="support_modal.header.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <Tabs initialTab={tab} onChange={(chosen) => setTab(chosen as SupportModalTab)}>
          <Tab name={CONNECT}>{name('support_modal.tabs.connect')}</Tab>
          <Tab name={DIAL_INS}>{name('support_modal.tabs.dial_ins')}</Tab>
        </Tabs>
        {tab === CONNECT ? <Connect showNumbers={() => setTab(DIAL_INS)} /> : <Numbers />}
      </ModalBody>
    </Modal>
  );
}
