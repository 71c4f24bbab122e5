/*
 * Describes the dial-in numbers as a setting whose value is their count.
 */
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const dialInNumbers: Setting = {
  id: 'dial_in_numbers',
  label: 'schedule.dialins.label',
  isListed: () => !Form.get('skipDialInNumber'),
  // A count of 0 is falsy, so the text for none takes its place.
  value: (say) => String(Form.getSelectedDialInIDs().length || say('schedule.none')),
  Edit: late(async () => (await import('./DialInNumbersSetting')).DialInNumbersSetting),
};
