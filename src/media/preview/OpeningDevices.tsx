import type { MessageId } from '@/locales';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { useTimedFlag } from '@/ui/useTimedFlag';

/** After this people want to know why they wait: the browser is probably asking them something. */
const ASKING_MS = 1_500;

type Props = {
  centered?: boolean;
  /** What it probably waits for, said when that takes long. */
  reason?: MessageId;
};

/** What shows until camera and microphone have opened, or have failed to. */
export function OpeningDevices({ centered = false, reason = 'call_permissions.browser_description' }: Props) {
  const [isEarly] = useTimedFlag(ASKING_MS, true);
  return <Loading centered={centered} text={!isEarly && <Text id={reason} />} />;
}
