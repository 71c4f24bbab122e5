import type { TimeFormatSettings } from '@/core/constants';

let own: Partial<TimeFormatSettings> | undefined;

/** Says how the reader writes times, where that isn't how their language does. */
export function setOwnTimeFormat(settings: Partial<TimeFormatSettings> | undefined): void {
  own = settings;
}

/** For the texts of times: lists and stores have no account at hand. */
export const ownTimeFormat = () => own;
