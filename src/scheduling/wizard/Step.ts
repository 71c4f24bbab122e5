import type { ComponentType } from 'react';
import type { Message, MessageId } from '@/locales';
import type { Say } from '@/ui/text';

export type QuestionId = 'date' | 'participants' | 'registration' | 'summary';
export type SettingId =
  | 'recurring'
  | 'moderator_controls'
  | 'security'
  | 'dial_in_numbers'
  | 'recording'
  | 'broadcast_stream'
  | 'poll'
  | 'agenda'
  | 'webinar'
  | 'add_contact'
  | 'upload_csv'
  | 'upload_vcard';

export interface AskProps {
  /** "Next" was pressed while something was missing: what it is now says so in its place. */
  wasPressed: boolean;
  /** Opens a setting beside the question. */
  open: (setting: SettingId) => void;
}

/**
 * One question of the way to a meeting. What was answered stands above it in a line, what comes waits below.
 * Everything is read from `SchedulingDetailsStore`, and changed by `SchedulingDetailsActions`.
 */
export interface Question {
  id: QuestionId;
  title: () => Message;
  /** False: it is left out of this meeting's way. */
  isAsked?: () => boolean;
  /** False keeps people at the question. */
  isAnswered: () => boolean;
  /** The question, loaded late: `late(async () => (await import('./ParticipantsStep')).ParticipantsStep)`. */
  Ask: ComponentType<AskProps> & { fetch?: () => Promise<unknown> };
  /** The answer in one line, with "Change" behind it. */
  Answer?: ComponentType;
  /** In place of "Next". */
  Button?: ComponentType;
}

/** What is already set, and can be changed beside the questions at any time. `Edit` stands in a `SettingPanel`. */
export interface Setting {
  id: SettingId;
  label: MessageId;
  /** False: it isn't in the list, and only a step opens it. */
  isListed: () => boolean;
  value: (say: Say) => string;
  Edit: ComponentType<{ close: () => void }>;
}
