import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { type LocaleEntry, TranslationStore } from '@/session/translations';
import { classes } from '../classes';
import { useMessage } from '../text';
import { ResponsiveSelect } from './ResponsiveSelect';
import './language-selection.css';

interface Props {
  /** Called with the chosen language: when it changes, and once at the start. */
  onChange: (locale: string) => void;
  /** The interface's languages, or those that captions are made from. */
  type?: 'ui' | 'transcription';
  /** Begins with this one, which was chosen before but isn't in use yet. */
  initialValue?: string | undefined;
  /** Shows this one, and lets nobody change it. */
  forcedValue?: string | null;
  className?: string;
  'aria-label'?: string;
}

function Language({ locale, displayName, disabled, beta }: LocaleEntry) {
  return (
    <span className="language-selection__row" lang={locale}>
      {locale.includes('-') && <span className="language-selection__variant">—</span>}
      <span>{displayName}</span>
      {beta && !disabled && <span className="language-selection__beta">beta</span>}
    </span>
  );
}

/** Chooses a language by its own name for itself. */
export function LanguageSelection({
  onChange,
  type = 'ui',
  initialValue,
  forcedValue,
  className,
  ...rest
}: Props) {
  const say = useMessage();
  const current = useStore(TranslationStore, () => TranslationStore.getLocale());
  const languages = useStore(TranslationStore, () =>
    type === 'ui' ? TranslationStore.getSupportedLocales() : TranslationStore.getTranscriptionLanguages(),
  );
  const shown = forcedValue || current;
  const [chosen, setChosen] = useState(forcedValue || initialValue || current);
  const [followed, setFollowed] = useState(shown);
  if (followed !== shown) {
    setFollowed(shown);
    setChosen(shown);
  }

  const report = useRef(onChange);
  report.current = onChange;
  useEffect(() => report.current(chosen), [chosen]);

  return (
    <div className={classes('language-selection', className)}>
      <ResponsiveSelect
        name="language-selection"
        aria-label={rest['aria-label'] ?? say('select_devices_modal.app_language')}
        value={chosen}
        disabled={Boolean(forcedValue)}
        options={languages.map((language) => ({
          value: language.locale,
          label: language.displayName,
          disabled: language.disabled,
          markup: <Language {...language} />,
        }))}
        onChange={({ value, altered }) => altered && !forcedValue && setChosen(String(value))}
      />
    </div>
  );
}
