import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { type PanelText, SETTINGS_PANELS, type SettingsPanel } from './settingsPanels';

/** The panels that pass a test which asks for features and the account. */
export function usePanels(test: (panel: SettingsPanel) => boolean): readonly SettingsPanel[] {
  const find = () => SETTINGS_PANELS.flat().filter(test);
  useStore(Features, find);
  return useStore(Account, find);
}

export const usePanelText = (text: PanelText): MessageId =>
  useStore(Features, () => (typeof text === 'function' ? text() : text));
