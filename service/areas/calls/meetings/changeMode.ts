import { z } from 'zod';
import { ChatMode } from '../../../../src/core/constants/chats';
import { ConferenceMode } from '../../../../src/core/constants/meetings';
import type { Service } from '../../../ground/service';
import { checkScreens } from '../signalling';
import { mediaRoom } from './attendance';
import { type Meeting, silenceOf } from './Meeting';
import { isModerator, onlyLooksOn } from './Participant';
import { pushMeeting, pushParticipants, tell } from './pushes';

export const Mode = z.object({
  conference_mode: z.enum(ConferenceMode),
  chat: z.enum(ChatMode).optional(),
  entry_chime: z.boolean().optional(),
});

/** Who may write when a meeting changes to this mode, unless the moderator says so too. */
const chatIn = (mode: ConferenceMode) =>
  mode === ConferenceMode.CONVERSATION_MODE ? ChatMode.CHAT_OPEN_AND_PRIVATE_CHAT : ChatMode.CHAT_MODERATOR;

/**
 * Changes how the running meeting goes: the one way to do it, for modes as for "Mute all" and "Unmute all". Where it
 * mutes people, they are muted from now on; `unmute` lets everybody be heard at once.
 */
export function changeMode(
  service: Service,
  meeting: Meeting,
  { conference_mode, chat, entry_chime = meeting.entry_chime }: z.infer<typeof Mode>,
  { unmute = false } = {},
): void {
  const isNew = conference_mode !== meeting.conference_mode;
  const silence = silenceOf(conference_mode);
  // a chat that the host has closed stays closed
  const isChosenAnew = isNew && meeting.chat !== ChatMode.CHAT_CLOSED;
  const allowed = chat ?? (isChosenAnew ? chatIn(conference_mode) : meeting.chat);
  Object.assign(meeting, { conference_mode, chat: allowed, entry_chime, ...silence });
  const { muted, soft_muted } = silence;
  const others = meeting.participants.filter((one) => !isModerator(one));
  const changed = others.filter((one) => {
    const open = unmute && !onlyLooksOn(one) ? 0 : one.muted === 2 ? 1 : one.muted;
    const next = muted ? 2 : soft_muted ? 1 : open;
    if (next === one.muted) return false;
    one.muted = next;
    return true;
  });
  pushMeeting(service, meeting);
  if (isNew) tell(service, meeting, 'update_conference_mode', { conference_mode });
  pushParticipants(service, meeting, changed);
  checkScreens(service, mediaRoom(meeting));
}
