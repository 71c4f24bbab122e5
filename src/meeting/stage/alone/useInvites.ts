import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { ConferenceCall } from '@/meeting/state';

/** Whether others are invited to this meeting: not to a breakout room, nor to a call between two contacts. */
export function useInvites(): boolean {
  const [isCallForTwo] = useState(() => Boolean(RequestHelper.getQueryStringValue('one_on_one_contact_id')));
  const isBreakout = useStore(ConferenceCall, () => Boolean(ConferenceCall.get('is_breakout')));
  const isHidden = useStore(Features, () => Features.enabled('FEATURE_FLAG_HIDE_MEETING_INFORMATION_CARD'));
  return !isCallForTwo && !isBreakout && !isHidden;
}
