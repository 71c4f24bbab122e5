import type { ReactNode } from 'react';
import { Unavailable } from '@/ui/error/Unavailable';
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';
import { Modal } from '@/ui/modal';
import '../connect-method/connect-method.css';

const ConferenceDetails = late(async () => (await import('@/meeting/access')).ConferenceDetails, {
  meanwhile: <Loading />,
  failed: <Unavailable />,
});

type FrameProps = { onClose: () => void; children: ReactNode };

/** A dialog about the telephone. */
export const PhoneModal = ({ onClose, children }: FrameProps) => (
  <Modal id="conference-details-modal" size="small" className="join-dialog" onClose={onClose}>
    {children}
  </Modal>
);

type Props = {
  onGoBack: () => void;
  /** Goes on to the meeting's screen while the sound is on the phone. */
  onClose?: () => void;
  /** Other ways to use the telephone, above. */
  addTabs?: () => ReactNode;
};

/** How to call in. */
export const DialInModal = ({ onGoBack, onClose, addTabs }: Props) => (
  <PhoneModal onClose={onClose ?? onGoBack}>
    <ConferenceDetails
      hideAccount
      phoneHint={onClose && 'join_settings.phone_audio'}
      onGoBack={onGoBack}
      onClose={onClose}
      closeText="conference_details.view_meeting_room"
      showDialOut={Boolean(addTabs)}
      addTabs={addTabs}
    />
  </PhoneModal>
);
