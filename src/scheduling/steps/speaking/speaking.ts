/*
 * Describes the entry for who may speak, which webinars don't list, and puts the chosen conference
 * mode into words.
 */
import { ConferenceMode } from '@/core/constants';
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

/**
 * The chosen mode is looked up here directly, so each mode that the form can hold needs a line.
 */
const SPEAKERS = {
  [ConferenceMode.CONVERSATION_MODE]: 'schedule.speaking.everyone',
  [ConferenceMode.Q_AND_A_MODE]: 'schedule.speaking.who_unmutes',
  [ConferenceMode.PRESENTATION_MODE]: 'schedule.speaking.moderators',
  [ConferenceMode.FOCUS_MODE]: 'schedule.speaking.focus',
} as const;

export const speaking: Setting = {
  id: 'moderator_controls',
  label: 'schedule.speaking.title',
  isListed: () => !Form.get('isWebinar'),
  // A form without a mode counts as a conversation and reads as "everyone"; the panel falls back
  // to the same mode.
  value: (say) => say(SPEAKERS[Form.get('conference_mode') ?? ConferenceMode.CONVERSATION_MODE]),
  Edit: late(async () => (await import('./SpeakingSetting')).SpeakingSetting),
};
