import { parseTime, type Time } from '@internationalized/date';
import { I18nProvider } from 'react-aria-components/I18nProvider';
import { TimeField as AriaTimeField, DateInput, DateSegment } from 'react-aria-components/TimeField';
import { useAccount } from '@/ui/contexts';
import { classes } from '../classes';
import { useIntl } from '../text';
import './date-field.css';

interface Props {
  /** A time of day as "14:30". */
  value: string | null | undefined;
  /** Called with a whole time, or with null when it is emptied. */
  onChange: (value: string | null) => void;
  disabled?: boolean;
  className?: string;
  'aria-label'?: string;
  'aria-labelledby'?: string;
  'aria-describedby'?: string;
  'aria-invalid'?: boolean;
}

const readTime = (value: string | null | undefined): Time | null => {
  const [time] = /^([01]\d|2[0-3]):[0-5]\d/.exec(value ?? '') ?? [];
  return time ? parseTime(time) : null;
};

/** A time of day, typed part by part, by the clock of 12 or 24 hours that the account prefers. */
export function TimeField({
  value,
  onChange,
  disabled,
  className,
  'aria-invalid': isInvalid,
  ...labels
}: Props) {
  const { locale } = useIntl();
  const clock = useAccount().time_format_settings?.time_24hr;
  return (
    <I18nProvider locale={locale}>
      <AriaTimeField
        className={classes('date-field', className)}
        value={readTime(value)}
        onChange={(time) => onChange(time?.toString().slice(0, 5) ?? null)}
        hourCycle={clock === undefined ? undefined : clock ? 24 : 12}
        shouldForceLeadingZeros
        isDisabled={disabled}
        isInvalid={isInvalid || undefined}
        {...labels}
      >
        <DateInput className="field__input date-field__box date-field__parts">
          {(segment) => <DateSegment className="date-field__part" segment={segment} />}
        </DateInput>
      </AriaTimeField>
    </I18nProvider>
  );
}
