import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { useTimedFlag } from '@/ui/useTimedFlag';

/** After this the browser is probably asking the viewer something. */
const ASKING_MS = 1_500;

/** What shows until camera and microphone have opened, or have failed to. */
export function OpeningDevices({ centered = false }) {
  const [isEarly] = useTimedFlag(ASKING_MS, true);
  return (
    <Loading centered={centered} text={!isEarly && <Text id="call_permissions.browser_description" />} />
  );
}
