/*
 * Builds the command that opens a private chat with one participant. `canWriteTo` holds all the
 * conditions and, as a type guard, lets `look` read the name without a further check.
 */
import { ChatActions } from '@/chat';
import { ChatMode } from '@/core/constants';
import { Features } from '@/core/features';
import { ConferenceCall, type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { isHere, isWaiting } from './rights';

/** Telephones can't read, and nobody writes to themselves. Moderators answer whoever waits at the door. */
function canWriteTo(one: ParticipantRecord | undefined): one is ParticipantRecord {
  if (!isHere(one) || one.isCurrent || one.isPhone || one.isStreaming) return false;
  const leads = ParticipantStore.isCurrentModerator();
  // Decided before the checks below, so for those waiting neither `activeHuman` nor the chat mode
  // counts.
  if (isWaiting(one)) return leads;
  if (!one.activeHuman) return false;
  // In the open-and-private mode anybody may write; in other modes it takes a moderator and the
  // feature flag.
  return (
    ConferenceCall.getChatMode() === ChatMode.CHAT_OPEN_AND_PRIVATE_CHAT ||
    (leads && Features.enabled('FEATURE_FLAG_PRIVATE_CHAT'))
  );
}

/** Opens the chat for two. */
export const writeToParticipant = new Command<number>({
  follows: [ParticipantStore, ConferenceCall, Features],
  look(id) {
    const one = ParticipantStore.get(id);
    if (!canWriteTo(one)) return undefined;
    return {
      icon: 'comment',
      label: 'participant_list.message',
      tooltip: { id: 'participants.private_chat_selectable', values: { name: one.name } },
      isPossible: true,
    };
  },
  // The spread hands the chat a shallow copy, not the store's own record.
  run: (id) => ChatActions.onPrivateChatParticipantSelected({ ...ParticipantStore.get(id)! }),
});
