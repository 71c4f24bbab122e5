/*
 * Shows a channel's description and members in a dialog, with a button to join. Everything drawn
 * comes from the channel that was passed in; the dialog fetches nothing and holds no state.
 */
import { Person } from '@/ui/avatar/Person';
import { Button } from '@/ui/button/Button';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { ChatActions } from '../../actions/ChatActions';
import type { ChatRoom } from '../../rooms/ChatRoom';

/** What a channel is about and who is in it, for those who aren't: only members change it. */
export function ChannelModal({ channel: { id, slug, description, accounts } }: { channel: ChatRoom }) {
  // The dialog closes right after the request is sent, without waiting for an outcome, so a
  // failure can't be shown in it.
  const join = () => {
    ChatActions.joinChannel(id);
    ModalActions.hide();
  };
  // Closing by the frame and by the cancel button do the same and leave the membership as it is.
  // The description is left out when it is empty or null.
  return (
    <Modal size="small" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle># {slug}</ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        {description && <p>{description}</p>}
        <h3 className="strong">
          <Text id="dashboard.chat.channels.members" values={{ count: accounts.length }} />
        </h3>
        <ul className="stack stack--tight fs-exclude">
          {accounts.map((one) => (
            <li key={one.id}>
              <Person name={one.name} src={one.picture_url} />
            </li>
          ))}
        </ul>
      </ModalBody>
      <ModalFooter>
        <Button look="tertiary" onClick={ModalActions.hide}>
          <Text id="buttons.cancel" />
        </Button>
        <Button onClick={join}>
          <Text id="chat.button.join_channel" />
        </Button>
      </ModalFooter>
    </Modal>
  );
}
