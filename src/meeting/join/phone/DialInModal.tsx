import { lazy, Suspense } from 'react';
import { Loading } from '@/ui/loading/Loading';
import { Modal } from '@/ui/modal';
import '../connect-method/connect-method.css';

const ConferenceDetails = lazy(async () => ({
  default: (await import('@/dashboard/meeting-access')).ConferenceDetails,
}));

type Props = {
  onGoBack: () => void;
  /** Goes on to the meeting's screen while the sound is on the phone. */
  onClose?: () => void;
};

/** How to call in. */
export const DialInModal = ({ onGoBack, onClose }: Props) => (
  <Modal id="conference-details-modal" size="small" className="join-dialog" onClose={onClose ?? onGoBack}>
    <Suspense fallback={<Loading />}>
      <ConferenceDetails
        hideAccount
        onGoBack={onGoBack}
        onClose={onClose}
        closeText="conference_details.view_meeting_room"
      />
    </Suspense>
  </Modal>
);
