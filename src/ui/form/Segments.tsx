import { type ReactNode, useId } from 'react';
import { classes } from '../classes';
import { Icon, type IconName } from '../icon/Icon';
import './segments.css';

type Props<V extends string> = {
  /** What is being chosen, for those who listen. */
  label: string;
  value: V;
  onChange: (value: V) => void;
  options: readonly { value: V; label: ReactNode; icon?: IconName; disabled?: boolean }[];
  className?: string;
};

/** One of a few, all in sight. For more than four, or long words, use a select. */
export function Segments<V extends string>({ label, value, onChange, options, className }: Props<V>) {
  const name = useId();
  return (
    <fieldset className={classes('segments', className)} aria-label={label}>
      {options.map((option) => (
        <label key={option.value} className="segments__item">
          <input
            type="radio"
            name={name}
            value={option.value}
            checked={option.value === value}
            disabled={option.disabled}
            onChange={() => onChange(option.value)}
          />
          {option.icon && <Icon name={option.icon} size="small" />}
          {option.label}
        </label>
      ))}
    </fieldset>
  );
}
