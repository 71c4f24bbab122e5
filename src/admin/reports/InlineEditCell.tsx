import { type FormEvent, useState } from 'react';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Text, useMessage } from '@/ui/text';
import './reports.css';

type Props = {
  /** The row that it belongs to, for `onSave`. */
  referenceId: number;
  value: string;
  /** What stands there as long as there is no value. */
  defaultValue: string;
  /** What is being edited, for those who can't see the column. */
  label: string;
  /** Gives what may stand there of what was typed. */
  onChange?: (typed: string) => string;
  onSave: (referenceId: number, value: string) => Promise<unknown>;
};

/** A value that is changed in its own cell: pressed, typed, and kept with Enter. Escape leaves it as it was. */
export function InlineEditCell({
  referenceId,
  value,
  defaultValue,
  label,
  onChange = (typed) => typed,
  onSave,
}: Props) {
  const say = useMessage();
  const [typed, setTyped] = useState<string | undefined>();
  const [isSaving, setSaving] = useState(false);
  if (typed === undefined)
    return (
      <button
        type="button"
        className="link"
        aria-label={`${label}: ${value || defaultValue}`}
        onClick={() => setTyped(value)}
      >
        {value || defaultValue}
      </button>
    );
  async function save(event: FormEvent) {
    event.preventDefault();
    if (isSaving) return;
    const next = typed!.trim();
    if (next === value) return setTyped(undefined);
    setSaving(true);
    await onSave(referenceId, next);
    setSaving(false);
    setTyped(undefined);
  }
  return (
    <form className="report__edit" onSubmit={(event) => void save(event)}>
      <input
        // biome-ignore lint/a11y/noAutofocus: whoever has pressed the value wants to type
        autoFocus
        className="field__input"
        aria-label={label}
        value={typed}
        readOnly={isSaving}
        onChange={(event) => setTyped(onChange(event.target.value))}
        onKeyDown={({ key, nativeEvent }) =>
          key === 'Escape' && !nativeEvent.isComposing && setTyped(undefined)
        }
      />
      <Button type="submit" size="small" disabled={isSaving}>
        <Text id="buttons.save" />
      </Button>
      <IconButton
        icon="remove"
        size="small"
        label={say('buttons.cancel')}
        onClick={() => setTyped(undefined)}
      />
    </form>
  );
}
