import { Platform } from '@/core/platform';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';

/** In a conversation everybody draws, otherwise only moderators. The service decides it again. */
export const mayDraw = (): boolean =>
  ParticipantStore.isCurrentModerator() || ConferenceCall.isConversationMode();

/** A phone's screen is too small to draw on: it looks on. */
export const canDrawHere = (): boolean => !Platform.isMobile() && !Platform.isPhoneShell();
