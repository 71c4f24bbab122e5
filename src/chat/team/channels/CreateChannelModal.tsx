import { type FormEvent, useId, useState } from 'react';
import { ChatRoomType } from '@/core/constants';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import type { Message } from '@/locales';
import { Button } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Field } from '@/ui/form/Field';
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
  const form = useId();
  const isLoaded = useShallowEqualSelector(colleaguesLoaded);
  const people = useShallowEqualSelector(allColleagues);
  const [channel, setChannel] = useState({ slug: '', description: '' });
  /** The channel's members: its author is one, until they take themselves out. */
  const [chosen, setChosen] = useState<readonly Member[]>();
  const members = chosen ?? people.filter(({ account_id }) => account_id === accountId);
  const [error, setError] = useState<Message>();
  const [isBusy, setBusy] = useState(false);

  const create = async (event: FormEvent) => {
    event.preventDefault();
    if (isBusy) return;
    const close = ModalActions.closer();
    const isStillHere = rememberPlace();
    setBusy(true);
    setError(undefined);
    const account_ids = members.map(({ account_id }) => account_id);
    const outcome = await sliceStore.dispatch(
      chatRooms.create({ ...channel, room_type: ChatRoomType.MAIN, account_ids }),
    );
    setBusy(false);
    if (outcome?.error) setError(failureText(outcome.error));
    if (!outcome?.data) return;
    close();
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
          <form id={form} className="stack" onSubmit={(event) => void create(event)}>
            <ChannelFields
              channel={channel}
              error={error}
              onChange={(change) => setChannel({ ...channel, ...change })}
            />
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
          </form>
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
