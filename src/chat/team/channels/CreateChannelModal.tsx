/*
 * Asks for a new channel's name, description and members, creates it through the `chatRooms` slice
 * and opens it. The form appears once the colleagues are loaded, because the members are chosen
 * from them. A failed request leaves the dialog open with a notice in the form; a successful one
 * closes it and leads to the channel if the person is still in the same place.
 */
import { useId, useState } from 'react';
import { ChatRoomType } from '@/core/constants';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { Button } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Field } from '@/ui/form/Field';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { Loading } from '@/ui/loading/Loading';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { rememberPlace } from '@/ui/navigation/rememberPlace';
import { Text } from '@/ui/text';
import type { ChatRoom } from '../../rooms/ChatRoom';
import { chatRooms } from '../../rooms/chatRooms';
import { allColleagues, colleaguesLoaded } from '../colleagues';
import { type Member, MemberSelect } from '../MemberSelect';
import { openRoom } from '../roomAddress';
import { ChannelFields } from './ChannelFields';
import { failureText } from './failureText';

type Props = { accountId: number | undefined };

export function CreateChannelModal({ accountId }: Props) {
  // Ties the submit button in the footer to the form, which lies outside it in the body.
  const form = useId();
  const isLoaded = useShallowEqualSelector(colleaguesLoaded);
  const people = useShallowEqualSelector(allColleagues);
  const [channel, setChannel] = useState({ slug: '', description: '' });
  /** The channel's members: its author is one, until they take themselves out. */
  const [chosen, setChosen] = useState<readonly Member[]>();
  // Undefined means that nobody has touched the choice yet, so the author is looked up on each
  // render and appears as soon as the colleagues are there. An empty array is a choice too: it
  // stays empty and doesn't bring the author back.
  const members = chosen ?? people.filter(({ account_id }) => account_id === accountId);
  const [notice, setNotice] = useState<FormNotice>();
  const [isBusy, setBusy] = useState(false);

  const create = async () => {
    // A second submit during the request would ask for the same channel twice.
    if (isBusy) return;
    // This and the place below are taken before the wait, while this dialog and page are still the
    // current ones; afterwards the person may have moved on.
    const close = ModalActions.closer();
    const isStillHere = rememberPlace();
    setBusy(true);
    const account_ids = members.map(({ account_id }) => account_id);
    const outcome = await sliceStore.dispatch(
      chatRooms.create({ ...channel, room_type: ChatRoomType.MAIN, account_ids }),
    );
    // Comes before the outcome is looked at, so the button is free for another try after a
    // failure.
    setBusy(false);
    if (outcome?.error) setNotice({ content: failureText(outcome.error) });
    // Without data the dialog stays open and keeps what was entered.
    if (!outcome?.data) return;
    close();
    // Takes a single record as well as a list: `{ id: 7 }` and `[{ id: 7 }]` both give the room
    // with id 7, and an empty list gives undefined.
    const [made] = [outcome.data].flat() as ChatRoom[];
    if (made && isStillHere()) openRoom(made);
  };
  return (
    <Modal size="small" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id="dashboard.chat.create_channel_modal.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        {isLoaded ? (
          <GuidedForm id={form} notice={notice} onNotice={setNotice} onSubmit={() => void create()}>
            <ChannelFields channel={channel} onChange={(change) => setChannel({ ...channel, ...change })} />
            <Field label={<Text id="dashboard.chat.create_channel_modal.members" />}>
              {(control) => (
                <MemberSelect
                  {...control}
                  people={people}
                  chosen={members}
                  onChange={setChosen}
                  isClearable={false}
                />
              )}
            </Field>
          </GuidedForm>
        ) : (
          <Loading />
        )}
      </ModalBody>
      <ModalFooter>
        <Button look="tertiary" onClick={ModalActions.hide}>
          <Text id="dashboard.chat.create_channel_modal.cancel" />
        </Button>
        <LoadingButton
          form={form}
          loading={isBusy}
          disabled={!isLoaded}
          text={<Text id="dashboard.chat.create_channel_modal.create" />}
        />
      </ModalFooter>
    </Modal>
  );
}
