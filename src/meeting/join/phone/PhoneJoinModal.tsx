import { type OnJoinChoice, VIEW_ONLY } from '../JoinChoice';
import { DialInModal } from './DialInModal';

type Props = { closeConferenceDetails: () => void; onConnectMethodClick: OnJoinChoice };

/** Speak and listen on the phone, watch here. */
export const PhoneJoinModal = ({ closeConferenceDetails, onConnectMethodClick }: Props) => (
  <DialInModal onGoBack={closeConferenceDetails} onClose={() => onConnectMethodClick(VIEW_ONLY)} />
);
