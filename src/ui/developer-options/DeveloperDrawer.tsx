/*
 * Draws a side panel with two lists of switches, theme options and feature flags, plus a language
 * choice. It keeps no state of its own: what is on is read from the two stores, and a toggle only
 * sends an action, so a row changes once its store has. The filter and the closing belong to the
 * parent, which also handles the keys.
 */
import { FEATURE_FLAGS, THEME_OPTIONS } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { FeatureActions, Features } from '@/core/features';
import { messageFor, serverText } from '@/locales';
import { ThemeActions, ThemeStore } from '@/session/theme';
import { TranslationActions } from '@/session/translations';
import { IconButton } from '../button/IconButton';
import { LanguageSelection } from '../select/LanguageSelection';
import { Text, useMessage } from '../text';
import { OptionRows } from './OptionRows';
import './developer-options.css';

interface Props {
  /** In lower case; only rows that hold it are shown. */
  filter: string;
  onClose: () => void;
}

/** Switches every feature and theme option, and the language. It stands above dialogs, which leave it its keys. */
export function DeveloperDrawer({ filter, onClose }: Props) {
  const say = useMessage();
  // The rows come from the constant lists, not from the stores. A name that the store doesn't hold
  // still gets a row, shown as off, and a flag that only the store holds gets none.
  const flags = useStore(Features, () => Features.getAll());
  const theme = useStore(ThemeStore, () => ThemeStore.getAll());
  // The attribute `data-react-aria-top-layer` makes react-aria's overlays leave this element
  // alone: an open modal dialog neither hides it from screen readers nor takes a press here for
  // one outside itself.
  return (
    <aside
      className="developer-options"
      data-react-aria-top-layer="true"
      aria-label={say('developer_options.heading')}
    >
      <header className="developer-options__head">
        <h3 className="title">
          <Text id="developer_options.heading" />
        </h3>
        <LanguageSelection
          className="developer-options__language"
          onChange={(locale) => TranslationActions.setLocale(locale)}
        />
        <IconButton icon="remove" label={say('buttons.close')} onClick={onClose} />
      </header>
      {filter && <p className="developer-options__filter">{filter}</p>}
      <div className="developer-options__panels">
        <OptionRows
          heading="theme_options.heading"
          filter={filter}
          rows={THEME_OPTIONS.map(({ name }) => ({
            name,
            text: say(`theme_options.${name}`),
            active: theme[name]?.active ?? false,
          }))}
          onToggle={({ name, active }) => (active ? ThemeActions.disable(name) : ThemeActions.enable(name))}
        />
        <OptionRows
          heading="feature_flags.heading"
          filter={filter}
          rows={FEATURE_FLAGS.map((name) => ({
            name,
            text: say(messageFor('feature_flags.', name, serverText(name)), { param: flags[name]?.param }),
            active: flags[name]?.active ?? false,
          }))}
          onToggle={({ name }) => FeatureActions.toggle(name, true)}
        />
      </div>
    </aside>
  );
}
