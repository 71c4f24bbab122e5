/*
 * Shows a search box whose text belongs to the owner: typing and the clear button report through
 * `onChange`, while Enter and the "go" button hand the current `value` to `onSubmit`. Other props
 * are spread last onto the input, so an `aria-label` or `onKeyDown` given by the owner replaces
 * the one set here.
 */
import { type InputHTMLAttributes, type Ref, useImperativeHandle, useRef } from 'react';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { useMessage } from '../text';
import './field.css';
import './search-input.css';

type Props = Omit<InputHTMLAttributes<HTMLInputElement>, 'type' | 'value' | 'onChange' | 'onSubmit'> & {
  value: string;
  onChange: (value: string) => void;
  /** Called on Enter. */
  onSubmit?: (value: string) => void;
  /** What was typed hasn't been asked yet: a press does it, like Enter. */
  isUnasked?: boolean;
  ref?: Ref<HTMLInputElement>;
};

/** Where to type what is looked for. Its placeholder names it, unless an `aria-label` does. */
export function SearchInput({
  value,
  onChange,
  onSubmit,
  isUnasked = false,
  className,
  ref,
  ...rest
}: Props) {
  const say = useMessage();
  const input = useRef<HTMLInputElement>(null);
  // Clearing needs the element here as well, so the owner's `ref` is handed the same input instead
  // of being attached to it.
  useImperativeHandle(ref, () => input.current as HTMLInputElement, []);
  return (
    <span className={classes('search', className)}>
      <Icon name="search" size="small" />
      <input
        ref={input}
        type="search"
        className="field__input"
        aria-label={rest.placeholder}
        value={value}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={(event) => {
          // Enter that confirms a word in an input method must not search. Without `onSubmit`, it
          // keeps its default action.
          if (event.key !== 'Enter' || event.nativeEvent.isComposing || !onSubmit) return;
          event.preventDefault();
          onSubmit(value);
        }}
        {...rest}
      />
      {isUnasked && (
        <IconButton
          className="search__go"
          icon="enter"
          label={say('select.search')}
          onClick={() => onSubmit?.(value)}
        />
      )}
      {value && (
        <IconButton
          className="search__clear"
          icon="remove"
          label={say('buttons.clear')}
          onClick={() => {
            onChange('');
            // This button goes away once `value` is empty, and the focus would be lost with it.
            input.current?.focus();
          }}
        />
      )}
    </span>
  );
}
