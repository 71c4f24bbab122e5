/*
 * Lets the host choose between joining a meeting that is already active and starting their own.
 * Active meetings come from the store as rows, and the footer's button stands for the host's room.
 * Both hand their access code to go, which closes the dialog and enters the meeting with the same
 * options.
 */
import { useStore } from '@/core/dispatcher';
import { Button } from '@/ui/button/Button';
import { Row } from '@/ui/list/Row';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { UpcomingConferencesStore } from '@/upcoming';
import { goToMeeting, type JoinOptions } from './startOptions';

type Props = {
  /** The host's own room. */
  accessCode: string | undefined;
  /** Whichever is chosen is watched without audio. */
  viewOnly?: boolean;
};

/** While a meeting of theirs goes on elsewhere, the host may have meant that one. */
export function StartOptionsModal({ accessCode, viewOnly = false }: Props) {
  // Subscribed, so the list follows the store while the dialog is open. If the last active meeting
  // ends, the whole list section goes, and the button for the host's own room remains.
  const conferences = useStore(UpcomingConferencesStore, UpcomingConferencesStore.getActiveUniqueConferences);
  // Chosen once for both kinds of target: viewOnly applies to the host's own room as much as to
  // the listed meetings.
  const options: JoinOptions = viewOnly ? { joinViewOnly: true } : { skipJoin: true };
  // The code may be undefined, as the account's can be; goToMeeting accepts that, so there is no
  // check here. The dialog is hidden first, so it doesn't remain over whatever the navigation
  // brings.
  const go = (code: string | undefined) => {
    ModalActions.hide();
    goToMeeting(code, options);
  };
  return (
    <Modal size="xsmall" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id="start_conference.start_options_modal.header" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        {conferences.length > 0 && (
          <div className="stack stack--tight">
            <p className="small quiet">
              <Text id="start_conference.start_options_modal.body.active_conferences" />
            </p>
            <div>
              {conferences.map(({ id, subject, organizer, access_code }) => (
                <Row
                  key={id}
                  className="fs-exclude"
                  title={subject}
                  note={organizer}
                  onClick={() => go(access_code)}
                />
              ))}
            </div>
          </div>
        )}
      </ModalBody>
      <ModalFooter toolbarStyle="block">
        <Button icon="video-camera" onClick={() => go(accessCode)}>
          <Text id="start_conference.start_options_modal.body.start_button" />
        </Button>
      </ModalFooter>
    </Modal>
  );
}
