import type { ComponentType } from 'react';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';
import { PanelFailed } from './PanelFailed';

/** A text, or one of several, by what is switched on. */
export type PanelText = MessageId | (() => MessageId);

/**
 * One place of the settings. To add one: write its component in a folder of its family, beside this file (copy
 * `security/TwoFactorSettings`: a form, saved by a button; or `room/WaitingRoomSettings`: a switch that works at once),
 * and put an entry into its group below. The page around it draws the heading, names the window, says when the code
 * doesn't come, and reads the conditions again when features or the account change.
 */
export interface SettingsPanel {
  /** The last part of the address. */
  readonly segment: string;
  /** What the list of places calls it, and what stands above the panel. */
  readonly label: PanelText;
  readonly title: PanelText;
  /** Whether the list names it, and whether its address shows it: always, unless a condition says otherwise. */
  readonly isListed?: () => boolean;
  readonly isThere?: () => boolean;
  readonly Panel: ComponentType;
}

const panel = (load: () => Promise<ComponentType>) =>
  late(load, { meanwhile: <Loading />, failed: <PanelFailed /> });

const hasOwnLogin = () => !Account.get('no_login');

/** Their order is the list's; the first of each group gives the group its name. */
export const SETTINGS_PANELS: readonly (readonly SettingsPanel[])[] = [
  [
    {
      segment: 'two_factor_authentication',
      label: 'settings.sidebar.two_factor_authentication',
      title: 'settings.two_factor_authentication.title',
      isListed: () => Account.otpSettingAvailable() && hasOwnLogin(),
      isThere: () => Account.otpSettingAvailable() && hasOwnLogin(),
      Panel: panel(async () => (await import('./security/TwoFactorSettings')).TwoFactorSettings),
    },
  ],
  [
    {
      segment: 'waiting_room',
      label: 'settings.sidebar.waiting_room',
      title: 'settings.waiting_room.title',
      Panel: panel(async () => (await import('./room/WaitingRoomSettings')).WaitingRoomSettings),
    },
  ],
];
