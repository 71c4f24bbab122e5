/*
 * Describes the access code entry of the wizard: it is listed for meetings other than webinars if
 * the feature is on, and it shows which code will count.
 */
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const security: Setting = {
  id: 'security',
  label: 'schedule.security.access_code',
  isListed: () => !Form.get('isWebinar') && Features.enabled('FEATURE_FLAG_ONE_TIME_ACCESS_CODE'),
  value(say) {
    // An existing meeting shows the code it was made with, whatever the form says about one-time
    // codes.
    if (Form.isEditing()) return Form.get('originalConferenceCall')?.access_code ?? '';
    return Form.get('oneTimeAccessCodeChecked')
      ? say('schedule.security.new_code')
      : (Account.getAccessCode() ?? '');
  },
  Edit: late(async () => (await import('./SecuritySetting')).SecuritySetting),
};
