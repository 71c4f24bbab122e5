/*
 * Draws a row of one-character boxes and keeps their contents in one array, where an empty string
 * stands for an empty box. Typing, Backspace, pasting and clearing each work out a new array and
 * pass it through `report`, which stores it and tells the parent the joined code. The focus is
 * moved directly on the elements that the boxes leave in a ref. The parent can't set the
 * characters: it hears of them through `onChange` and can focus or clear the row through its own
 * ref.
 */
import {
  type ClipboardEvent,
  type InputHTMLAttributes,
  type KeyboardEvent,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { classes } from '@/ui/classes';
import { useMessage } from '@/ui/text';
import './one-time-code-input.css';

/**
 * Each pattern has two uses: as an attribute of the box and, in `fits`, as the test of a single
 * character.
 */
const KINDS = {
  alpha: { type: 'text', inputMode: 'text', pattern: '[a-zA-Z]{1}' },
  alphanumeric: { type: 'text', inputMode: 'text', pattern: '[a-zA-Z0-9]{1}' },
  numeric: { type: 'tel', inputMode: 'numeric', pattern: '[0-9]{1}', min: '0', max: '9' },
} as const satisfies Record<string, InputHTMLAttributes<HTMLInputElement>>;

export interface CodeRow {
  /** Goes to the first box. */
  focus(): void;
  /** Empties the boxes and goes to the first. */
  clear(): void;
}

type Props = {
  length?: number;
  allowedCharacters?: keyof typeof KINDS;
  /** After each change. `complete`: the last character has just come. */
  onChange?: (code: string, complete: boolean) => void;
  autoFocus?: boolean;
  isPassword?: boolean;
  /** How each box's name begins for those who listen. */
  ariaLabel?: string;
  disabled?: boolean;
  placeholder?: string;
  inputClassName?: string;
  containerClassName?: string;
  ref?: Ref<CodeRow>;
};

/** A code of fixed length, one box for each character. A pasted or filled-in code spreads over the boxes. */
export function OneTimeCodeInput({
  length = 6,
  allowedCharacters = 'alphanumeric',
  onChange,
  autoFocus = true,
  isPassword = false,
  ariaLabel,
  disabled,
  placeholder,
  inputClassName,
  containerClassName,
  ref,
}: Props) {
  // Written as a negation so that NaN is refused too; `length < 1` would let it through.
  if (!(length >= 1)) throw new Error('Length should be a number and greater than 0');
  const kind = KINDS[allowedCharacters];
  if (!kind) throw new Error('Invalid value for allowedCharacters. Use alpha, numeric, or alphanumeric');

  const say = useMessage();
  const boxes = useRef<(HTMLInputElement | null)[]>([]);
  const [characters, setCharacters] = useState<readonly string[]>(() => Array(length).fill(''));
  // The anchors let exactly one character through. An empty string fails, so `change` handles an
  // emptied box like a wrong character.
  const fits = (text: string) => new RegExp(`^${kind.pattern}$`).test(text);
  // An index past the last box does nothing, so `change` may ask for the next box even from the
  // last one.
  const goTo = (index: number) => boxes.current[index]?.focus();

  // Joining drops the gaps: 1, empty, 3 gives "13". The code therefore reaches the full length
  // only when no box is empty. Callers that take characters away leave `mayComplete` false.
  const report = (next: readonly string[], mayComplete = false) => {
    setCharacters(next);
    const code = next.join('');
    onChange?.(code, mayComplete && code.length === length);
  };
  // Goes through `report`, so the parent's `onChange` also runs, with an empty code.
  const clear = () => {
    report(Array(length).fill(''));
    goTo(0);
  };
  // Without a dependency list the handle is renewed after each render, so `clear` calls the
  // current `onChange`.
  useImperativeHandle(ref, () => ({ focus: () => goTo(0), clear }));
  useEffect(() => {
    if (autoFocus) boxes.current[0]?.focus();
  }, [autoFocus]);

  /** A whole code takes the place of what is there; fewer characters fill what is empty. */
  const spread = (text: string) => {
    // Separators fall out here: "12 34 56" leaves six digits, which count as a whole code.
    const fitting = [...text].filter(fits);
    const next: string[] = fitting.length >= length ? Array(length).fill('') : [...characters];
    let at = 0;
    // Past the last box `next[at]` is undefined and not empty, so surplus characters are dropped:
    // six boxes given 12345678 hold 123456.
    for (const character of fitting) if (next[at] === '') next[at++] = character;
    // After a whole code of six `at` is 6, and the focus goes to box 5, the last.
    goTo(Math.min(at, length - 1));
    report(next, true);
  };
  const change = (index: number, text: string) => {
    // The browser puts a code from a message into the first box.
    if (text.length >= length && length > 1) return spread(text);
    const character = text.slice(0, 1);
    const isFitting = fits(character);
    if (isFitting) goTo(index + 1);
    // A wrong character empties its box. Completion is tied to the last box, so correcting the
    // second digit of a full code doesn't announce it again.
    report(characters.with(index, isFitting ? character : ''), index === length - 1);
  };
  const press = (index: number, event: KeyboardEvent) => {
    // A box with a character is left to the browser, whose deletion arrives in `change`. An empty
    // one steps back and empties its neighbour with the same key press.
    if (event.key !== 'Backspace' || characters[index] || index === 0) return;
    event.preventDefault();
    goTo(index - 1);
    report(characters.with(index - 1, ''));
  };
  const paste = (event: ClipboardEvent) => {
    // Otherwise the browser would insert the text itself, cut to the one character that most boxes
    // allow.
    event.preventDefault();
    spread(event.clipboardData.getData('text'));
  };

  return (
    <div className={classes('one-time-code', containerClassName)}>
      {characters.map((character, index) => (
        <input
          // biome-ignore lint/suspicious/noArrayIndexKey: a box is its place
          key={index}
          ref={(box) => {
            boxes.current[index] = box;
          }}
          {...kind}
          type={isPassword ? 'password' : kind.type}
          className={classes('field__input one-time-code__box', inputClassName)}
          maxLength={index === 0 ? length : 1}
          autoComplete={index === 0 ? 'one-time-code' : 'off'}
          aria-label={`${ariaLabel ? `${ariaLabel}. ` : ''}${say('aria-label.one_time_code.character', { position: index + 1 })}`}
          disabled={disabled}
          placeholder={placeholder}
          value={character}
          onChange={({ target }) => change(index, target.value)}
          onKeyDown={(event) => press(index, event)}
          onPaste={paste}
          onFocus={({ target }) => target.select()}
        />
      ))}
    </div>
  );
}
