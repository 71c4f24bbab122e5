/*
 * Offers three themes in a menu, under a button that shows the one in force. No theme is kept
 * here: it is read from the override in the theme store, and a choice is written back by switching
 * that override on or off. The button therefore changes only when the store does.
 */
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { THEME_USER_OVERRIDE, ThemeActions, ThemeStore } from '@/session/theme';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { Menu, MenuItem, MenuSection } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';

type Theme = 'auto' | 'light' | 'dark';
/**
 * The Record type demands an entry for each theme. A new one also has to be added to the list that
 * the menu draws, which the compiler does not check.
 */
const looks: Readonly<Record<Theme, { icon: IconName; tooltip: MessageId; name: MessageId }>> = {
  auto: { icon: 'adjust', tooltip: 'button_bar.theme_tooltip_auto', name: 'button_bar.theme_auto' },
  light: { icon: 'sun-alt', tooltip: 'button_bar.theme_tooltip_light', name: 'button_bar.theme_light' },
  dark: { icon: 'moon', tooltip: 'button_bar.theme_tooltip_dark', name: 'button_bar.theme_dark' },
};

/**
 * Makes one of three names out of two flags. Without an override the answer is auto, whatever
 * darkTheme says.
 */
function readTheme(): Theme {
  const { userOverride, darkTheme } = ThemeStore.getUserThemeOptions();
  if (!userOverride) return 'auto';
  return darkTheme ? 'dark' : 'light';
}

/**
 * The reverse of readTheme. For auto the override is removed, not stored with a value: a stored
 * darkTheme of false would mean light, even on a device that is set to dark.
 */
function choose(theme: Theme): void {
  if (theme === 'auto') ThemeActions.disable(THEME_USER_OVERRIDE);
  else ThemeActions.enable(THEME_USER_OVERRIDE, { userOverride: true, darkTheme: theme === 'dark' });
}

/** Light, dark, or as the device has it, on all pages. */
export function ThemeToggle() {
  const say = useMessage();
  const theme = useStore(ThemeStore, readTheme);
  const { icon, tooltip } = looks[theme];
  // The same words name the button, the menu and its section, while the tooltip tells which theme
  // is chosen.
  const label = say('aria-label.theme-toggle');
  return (
    <PopoverAnchor placement="bottom">
      <button type="button" className="room__fact" title={say(tooltip)} aria-label={label}>
        <Icon name={icon} size="small" />
      </button>
      <Menu aria-label={label}>
        <MenuSection aria-label={label} chosen={[theme]} onChoose={([chosen]) => choose(chosen as Theme)}>
          {(['auto', 'light', 'dark'] as const).map((one) => (
            <MenuItem key={one} id={one} textValue={say(looks[one].name)}>
              <Text id={looks[one].name} />
            </MenuItem>
          ))}
        </MenuSection>
      </Menu>
    </PopoverAnchor>
  );
}
