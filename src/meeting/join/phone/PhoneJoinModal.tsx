/*
 * Offers up to two ways to have the sound on the phone: being called, or calling in. The chosen
 * tab is kept here, while the tabs are drawn inside the panel that is open, through `addTabs`.
 * Closing either dialog goes on to the meeting with VIEW_ONLY, and going back calls
 * `closeConferenceDetails`.
 */
import { useState } from 'react';
import { Features } from '@/core/features';
import { Unavailable } from '@/ui/error/Unavailable';
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { type OnJoinChoice, VIEW_ONLY } from '../JoinChoice';
import { DialInModal, PhoneModal } from './DialInModal';

/** Whether people can have themselves called. A deployment builds the client with it when its service calls out. */
const canDialOut = import.meta.env?.VITE_CALL_ME === 'true';

const DialOutJoinPanel = late(async () => (await import('./DialOutJoinPanel')).DialOutJoinPanel, {
  meanwhile: <Loading />,
  failed: <Unavailable />,
});

type TabName = 'DIAL_OUT_TAB' | 'DIAL_IN_TAB';
type Props = { closeConferenceDetails: () => void; onConnectMethodClick: OnJoinChoice };

/** Speak and listen on the phone, watch here. */
export function PhoneJoinModal({ closeConferenceDetails, onConnectMethodClick }: Props) {
  const say = useMessage();
  // Needs both the build setting and the feature. Read once, so the tabs can't vanish while the
  // dialog is open.
  const [showDialOut] = useState(() => canDialOut && Features.enabled('FEATURE_FLAG_DIALOUT'));
  const [tab, setTab] = useState<TabName>(showDialOut ? 'DIAL_OUT_TAB' : 'DIAL_IN_TAB');
  const watch = () => onConnectMethodClick(VIEW_ONLY);
  // A change of tab replaces the whole dialog and mounts the tabs anew, so `initialTab` has to
  // carry the present choice.
  const addTabs = () => (
    <Tabs
      className="tabs--bordered tabs--fill"
      initialTab={tab}
      onChange={(name) => setTab(name as TabName)}
      aria-label={say('phone_join_modal.header.title')}
    >
      <Tab name="DIAL_OUT_TAB" id="dialOutTab">
        <Text id="phone_join_modal.tab.dial_out" />
      </Tab>
      <Tab name="DIAL_IN_TAB" id="dialInTab">
        <Text id="phone_join_modal.tab.dial_in" />
      </Tab>
    </Tabs>
  );
  // Where nobody can be called, `tab` begins here and stays, since no tabs are handed on to change
  // it.
  if (tab === 'DIAL_IN_TAB')
    return (
      <DialInModal
        onGoBack={closeConferenceDetails}
        onClose={watch}
        addTabs={showDialOut ? addTabs : undefined}
      />
    );
  return (
    <PhoneModal onClose={watch}>
      <DialOutJoinPanel onClose={watch} onGoBack={closeConferenceDetails} showDialOut addTabs={addTabs} />
    </PhoneModal>
  );
}
