/*
 * Validates a requested meeting mode, writes it into the running meeting, brings the participants'
 * mute state in line and then pushes the result to the clients. Moderators keep their mute state.
 */
import { z } from 'zod';
import { ChatMode } from '../../../src/core/constants/chats';
import { ConferenceMode } from '../../../src/core/constants/meetings';
import type { Service } from '../../ground/service';
import type { Meeting } from './Meeting';
import { isModerator } from './Participant';
import { pushMeeting, pushParticipants, tell } from './pushes';

/**
 * A left out chat or entry_chime keeps the meeting's value, but a left out mute flag counts as
 * false and so turns that flag off.
 */
export const Mode = z.object({
  conference_mode: z.enum(ConferenceMode),
  chat: z.enum(ChatMode).optional(),
  auto_mute: z.boolean().default(false),
  soft_auto_mute: z.boolean().default(false),
  entry_chime: z.boolean().optional(),
});

/** Changes how the running meeting goes. Where it mutes people, they are muted from now on. */
export function changeMode(service: Service, meeting: Meeting, mode: z.infer<typeof Mode>): void {
  const { conference_mode, chat = meeting.chat, entry_chime = meeting.entry_chime } = mode;
  const { auto_mute: muted, soft_auto_mute: soft_muted } = mode;
  Object.assign(meeting, { conference_mode, chat, entry_chime, muted, soft_muted });
  const others = meeting.participants.filter((one) => !isModerator(one));
  const changed = others.filter((one) => {
    // Ending a full mute leaves people at 1, not 0: with both flags off, 2 becomes 1, while 0 and
    // 1 stay.
    const next = muted ? 2 : soft_muted || one.muted === 2 ? 1 : one.muted;
    if (next === one.muted) return false;
    one.muted = next;
    return true;
  });
  pushMeeting(service, meeting);
  tell(service, meeting, 'update_conference_mode', { conference_mode });
  pushParticipants(service, meeting, changed);
}
