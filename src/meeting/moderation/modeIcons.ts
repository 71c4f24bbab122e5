/*
 * Gives each conference mode its icon; the `Record` type makes the compiler reject a mode without
 * one.
 */
import { ConferenceMode } from '@/core/constants';
import type { IconName } from '@/ui/icon/Icon';

export const modeIcons: Readonly<Record<ConferenceMode, IconName>> = {
  [ConferenceMode.CONVERSATION_MODE]: 'comments',
  [ConferenceMode.Q_AND_A_MODE]: 'hand',
  [ConferenceMode.PRESENTATION_MODE]: 'pie-chart',
  [ConferenceMode.FOCUS_MODE]: 'dart-board',
};
