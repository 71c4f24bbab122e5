import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** A route whose page is served apart: it leaves this client by a full page load. */
export function ForceRoute(): null {
  const { pathname, search, hash } = useLocation();
  const address = `${pathname}${search}${hash}`;
  useEffect(() => {
    if (Platform.isPhoneShell()) RequestHelper.openWindow(address, '_blank');
    else RequestHelper.goToUrl(address);
  }, [address]);
  return null;
}
