import { useStore } from '@/core/dispatcher';
import { SchedulingDetailsStore } from './SchedulingDetailsStore';

/** The form, for a screen that is drawn again with each change: all its getters can be read there. */
export function useSchedulingForm() {
  useStore(SchedulingDetailsStore, SchedulingDetailsStore.getState);
  return SchedulingDetailsStore;
}
