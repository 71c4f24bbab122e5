import { useEffect } from 'react';
import { useParams } from 'react-router';
import { SESSION_FLAG_VALUES, SessionKeys } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** Inside another site's page: lets that page steer the dashboard. It loads for nobody else. */
export function useSdkDashboard(): void {
  useEffect(() => {
    if (Platform.isSdkEnabled() && Platform.host.window)
      void import('@/sdk/Dashboard').then(({ enable }) => void enable(null, true));
  }, []);
}

/** The same for a meeting, and for telephone systems that take part through a page of ours. */
export function useSdkRoom(): void {
  const { pin, conferenceCallId } = useParams();
  const meeting = pin ?? conferenceCallId;
  useEffect(() => {
    if (!meeting) return undefined;
    const isGateway =
      Features.enabled('FEATURE_FLAG_RECORDER_MODE') &&
      Boolean(Platform.getSessionValue(SessionKeys.RECORDER_AS_SIPGW));
    if (!isGateway && !Platform.isSdkEnabled()) return undefined;
    const closes = RequestHelper.getQueryStringValue('auto_close') === SESSION_FLAG_VALUES.TRUE;
    if (closes && window.opener) Platform.setAutoClose(true);
    let isOpen = true;
    let disconnect: (() => void) | undefined;
    void import('@/sdk/Room').then(({ enable }) => {
      if (isOpen) disconnect = (isGateway ? enable('SIPGW') : enable(null, true)).disconnect;
    });
    return () => {
      isOpen = false;
      disconnect?.();
    };
  }, [meeting]);
}
