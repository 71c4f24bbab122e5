import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Door } from '@/ui/frames/Door';
import { Text } from '@/ui/text';
import { type OnJoinChoice, VIEW_ONLY } from '../JoinChoice';
import { DialInDetails } from './DialInDetails';

type Props = { closeConferenceDetails: () => void; onConnectMethodClick: OnJoinChoice };

/** Speak and listen on the phone, watch here. */
export const PhoneJoinModal = ({ closeConferenceDetails, onConnectMethodClick }: Props) => (
  <Door brand={<BrandLogo />}>
    <h1 className="display">
      <Text id="connect_by_phone.heading" />
    </h1>
    <DialInDetails onGoBack={closeConferenceDetails} onClose={() => onConnectMethodClick(VIEW_ONLY)} />
  </Door>
);
