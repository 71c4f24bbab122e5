import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** Back to the brand that this one lies below. */
export const leaveChildDomain = () =>
  Platform.isPhoneShell()
    ? RequestHelper.navigate(Paths.LOGIN_CHILD_DOMAIN_LOGOUT)
    : RequestHelper.goToUrl(Paths.LOGIN_CHILD_DOMAIN_LOGOUT);
