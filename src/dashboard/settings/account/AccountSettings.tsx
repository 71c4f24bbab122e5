/*
 * Edits the language, the type of dashboard and the way times and dates are written, and sends
 * them all in one update. Each value starts from the Account store and is then held by its own
 * useEdited, so the fields show choices that aren't saved yet. Choosing a language also resets the
 * four values for times and dates, which is why its picker comes first and the finer choices
 * follow. Nothing is sent until SavingForm calls save.
 */
import {
  DATE_FORMATS,
  DEFAULT_TIME_FORMAT_SETTINGS,
  TIME_ONLY,
  TIME_SEPARATORS,
  TimeDisplay,
  type TimeFormatSettings,
  usualTimeFormat,
  WEEKDAY_DATE_YEAR,
} from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getTime } from '@/core/formats';
import { Account, AccountActions } from '@/session/account';
import { TranslationStore } from '@/session/translations';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Radio } from '@/ui/form/Radio';
import { SavingForm } from '@/ui/form/SavingForm';
import { Toggle } from '@/ui/form/Toggle';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text, useMessage } from '@/ui/text';
import { ElapsedTime } from '@/ui/time/ElapsedTime';

const DASHBOARD_TYPES = ['video', 'audio'] as const;

/** The language, which home page opens, and how times and dates are written. */
export function AccountSettings() {
  const say = useMessage();
  const saving = useSaving('settings.account_settings.save_success');
  // The names match the list by position: type, time format, language.
  const [storedType, stored, storedLanguage] = useStore(Account, () => [
    Account.getDashboardType(),
    Account.get('time_format_settings'),
    Account.get('language'),
  ]);
  const languages = useStore(TranslationStore, () => TranslationStore.getSupportedLocales());
  // Only the first two letters count, so a stored "pt-BR" selects "pt". With no language stored it
  // is "en".
  const [language, setLanguage] = useEdited(storedLanguage?.slice(0, 2) ?? 'en');
  // Stored fields win because they are spread last; fields that were never stored keep their
  // defaults, also when nothing is stored at all.
  const format: TimeFormatSettings = { ...DEFAULT_TIME_FORMAT_SETTINGS, ...stored };
  // Any stored type other than "audio" is shown, and then saved, as "video".
  const [dashboard, setDashboard] = useEdited(storedType === 'audio' ? 'audio' : 'video');
  const [time_24hr, setHas24Hours] = useEdited(format.time_24hr);
  const [hm_separator, setSeparator] = useEdited(format.hm_separator);
  const [md_format, setOrder] = useEdited(format.md_format);
  const [md_y_comma, setComma] = useEdited(format.md_y_comma);

  /** Times follow a new language; whoever wants them otherwise says so below. */
  function chooseLanguage(chosen: string) {
    // All four values are replaced, including those changed by hand a moment ago, so a time format
    // has to be chosen after the language.
    const usual = usualTimeFormat(chosen);
    setLanguage(chosen);
    setHas24Hours(usual.time_24hr);
    setSeparator(usual.hm_separator);
    setOrder(usual.md_format);
    setComma(usual.md_y_comma);
  }

  // No other language puts the month first; who has chosen that sees it, and can change it.
  const dateFormats = DATE_FORMATS.filter(
    (style) => language === 'en' || style.md_format !== 'M D' || style.md_format === md_format,
  );

  // The 24-hour choice travels apart from the other three: it becomes time_display, while the
  // separator, the order and the comma go into time_format.
  const save = () =>
    AccountActions.update({
      language,
      conference_call_settings: {
        dashboard,
        time_format: { hm_separator, md_format, md_y_comma },
      },
      time_display: time_24hr ? TimeDisplay.TWENTY_FOUR_HOURS : TimeDisplay.TWELVE_HOURS,
    });
  // The language picker is left out when there is only one language to choose. Each separator has
  // a sample clock that also takes the unsaved 24-hour choice, so flipping the toggle changes the
  // samples at once. Dates are samples too, written in the style that their radio button stands
  // for.
  return (
    <SavingForm saving={saving} onSave={save}>
      {languages.length > 1 && (
        <Field label={<Text id="login_page.language" />} className="half">
          {(control) => (
            <NativeSelect
              {...control}
              value={language}
              onChange={({ target }) => chooseLanguage(target.value)}
            >
              {languages.map(({ locale, displayName, disabled }) => (
                <option key={locale} value={locale} lang={locale} disabled={disabled}>
                  {displayName}
                </option>
              ))}
            </NativeSelect>
          )}
        </Field>
      )}
      <Field label={<Text id="settings.account_settings.dashboard.type" />} className="half">
        {(control) => (
          <NativeSelect
            {...control}
            value={dashboard}
            onChange={({ target }) => setDashboard(target.value === 'audio' ? 'audio' : 'video')}
          >
            {DASHBOARD_TYPES.map((type) => (
              <option key={type} value={type}>
                {say(`settings.account_settings.dashboard.${type}`)}
              </option>
            ))}
          </NativeSelect>
        )}
      </Field>
      <fieldset className="stack stack--tight">
        <legend className="strong">
          <Text id="settings.account_settings.time_format" />
        </legend>
        <Toggle checked={time_24hr} onChange={() => setHas24Hours(!time_24hr)}>
          <Text id="settings.account_settings.24_hr" />
        </Toggle>
        {TIME_SEPARATORS.map((separator) => (
          <Radio
            key={separator}
            name="time"
            checked={separator === hm_separator}
            onChange={() => setSeparator(separator)}
          >
            <ElapsedTime
              format={TIME_ONLY}
              interval={2000}
              timeFormatSettings={{ hm_separator: separator, time_24hr }}
            />
          </Radio>
        ))}
      </fieldset>
      <fieldset className="stack stack--tight">
        <legend className="strong">
          <Text id="settings.account_settings.date_format" />
        </legend>
        {dateFormats.map((style) => (
          <Radio
            key={style.md_format}
            name="date"
            checked={style.md_format === md_format && style.md_y_comma === md_y_comma}
            onChange={() => {
              // Order and comma form one choice. The button counts as checked only if both match,
              // so setting just one of them could leave no button checked.
              setOrder(style.md_format);
              setComma(style.md_y_comma);
            }}
          >
            {getTime(null, WEEKDAY_DATE_YEAR, null, style)}
          </Radio>
        ))}
      </fieldset>
    </SavingForm>
  );
}
