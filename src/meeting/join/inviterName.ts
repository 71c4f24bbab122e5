import { SessionKeys } from '@/core/constants';
import { Platform } from '@/core/platform';
import { ConferenceCall } from '@/meeting/state';

/** A key for this meeting alone: the next one in the same tab is no call of theirs. */
const key = () => `${SessionKeys.INVITER_NAME}_${ConferenceCall.isLoaded() ? ConferenceCall.get('id') : ''}`;

/** Keeps who has called the viewer into the meeting, also for when its page is loaded anew. */
export const keepInviterName = (name: string) => Platform.setSessionValue(key(), name);
export const readInviterName = (): string | undefined => Platform.getSessionValue(key()) || undefined;
