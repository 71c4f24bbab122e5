/*
 * Draws a dialog with two tabs over a single form: one for the channel's slug and description, one
 * for its members. Edits stay in local state until the form is submitted; save then sends them in
 * one chatRooms.update, closes the dialog when data comes back and shows a notice when an error
 * does. Leaving the channel is a separate action that bypasses the form.
 */
import { useId, useState } from 'react';
import { ChannelEditTab } from '@/core/constants';
import { changesIn } from '@/core/records';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { Button } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Field } from '@/ui/form/Field';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Tab, Tabs } from '@/ui/tabs';
import { Text } from '@/ui/text';
import { ChatActions } from '../../actions/ChatActions';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { chatRooms } from '../../rooms/chatRooms';
import { allColleagues } from '../colleagues';
import { type Member, MemberSelect } from '../MemberSelect';
import { ChannelFields } from './ChannelFields';
import { failureText } from './failureText';

const TABS = [
  [ChannelEditTab.EDIT_CHANNEL, 'chat.tab.edit_channel'],
  [ChannelEditTab.EDIT_MEMBERS, 'chat.tab.edit_members'],
] as const;

/** A channel's name, what it is about, and who is in it. */
export function EditChannelModal({ channel }: { channel: ChatRoom }) {
  const { id, accounts } = channel;
  // Ties the save button in the footer to the form in the body, since the button stands outside
  // that form.
  const form = useId();
  const colleagues = useShallowEqualSelector(allColleagues);
  const [tab, setTab] = useState<string>(ChannelEditTab.EDIT_CHANNEL);
  // Without a setter this stays as it was on the first render, so a later channel prop doesn't
  // shift the baseline that save compares the texts with.
  const [held] = useState({ slug: channel.slug ?? '', description: channel.description ?? '' });
  const [texts, setTexts] = useState(held);
  /** Who was in it when it was opened: the service keeps whoever others add meanwhile. */
  const [seen] = useState(accounts);
  /** The members are the room's own: whoever isn't among the colleagues, or not yet, stays in. */
  const [changed, setChanged] = useState<readonly Member[]>();
  const of = (accountId: number) => colleagues.find(({ account_id }) => account_id === accountId);
  // Until the choice is edited, the list is derived from seen: the colleague's record where one is
  // found, otherwise an entry built from the room's own data.
  const members =
    changed ??
    seen.map((one) => of(one.id) ?? { account_id: one.id, name: one.name, picture_url: one.picture_url });
  const [notice, setNotice] = useState<FormNotice>();
  const [isBusy, setBusy] = useState(false);

  const save = async () => {
    if (isBusy) return;
    // Obtained before the request goes out and not when its answer arrives, by which time another
    // dialog may be up.
    const close = ModalActions.closer();
    setBusy(true);
    // Member ids go along only if the choice was edited. If 1 and 2 were in it and 2 was swapped
    // for 3, account_ids is [1, 3] and known_account_ids is [1, 2].
    const outcome = await sliceStore.dispatch(
      chatRooms.update({
        id,
        ...changesIn(held, texts),
        ...(changed && {
          account_ids: changed.map((one) => one.account_id),
          known_account_ids: seen.map((one) => one.id),
        }),
      }),
    );
    setBusy(false);
    if (outcome?.data) return close();
    // With neither data nor an error the dialog stays open, keeps the edits and shows no new
    // notice.
    if (!outcome?.error) return;
    // What is wrong with the name is said there.
    setTab(ChannelEditTab.EDIT_CHANNEL);
    setNotice({ content: failureText(outcome.error) });
  };
  // Hides the dialog without waiting for the outcome; unsaved edits aren't sent.
  const leave = () => {
    ChatActions.leaveChannel(id);
    ModalActions.hide();
  };
  return (
    <Modal size="small" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle># {channel.slug}</ModalTitle>
      </ModalHeader>
      <ModalBody>
        <GuidedForm id={form} notice={notice} onNotice={setNotice} onSubmit={() => void save()}>
          <Tabs initialTab={tab} onChange={setTab}>
            {TABS.map(([name, label]) => (
              <Tab key={name} name={name}>
                <Text id={label} />
              </Tab>
            ))}
          </Tabs>
          {tab === ChannelEditTab.EDIT_CHANNEL ? (
            <ChannelFields channel={texts} onChange={(change) => setTexts({ ...texts, ...change })} />
          ) : (
            <>
              <Field label={<Text id="dashboard.chat.create_channel_modal.members" />}>
                {(control) => (
                  <MemberSelect
                    {...control}
                    people={colleagues}
                    chosen={members}
                    onChange={setChanged}
                    isClearable={false}
                  />
                )}
              </Field>
              <p>
                <Button look="error" size="small" onClick={leave}>
                  <Text id="chat.button.leave_channel" />
                </Button>
              </p>
            </>
          )}
        </GuidedForm>
      </ModalBody>
      <ModalFooter>
        <Button look="tertiary" onClick={ModalActions.hide}>
          <Text id="buttons.cancel" />
        </Button>
        <LoadingButton form={form} loading={isBusy} text={<Text id="buttons.save" />} />
      </ModalFooter>
    </Modal>
  );
}
