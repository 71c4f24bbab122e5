import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';

/** Whoever can't be reached by network can still call. */
export const NetworkWarning = ({ isLate }: { isLate: boolean }) => (
  <Alert open={isLate} type="warning" message={<Text id="errors.u_a_not_connected" />} />
);
