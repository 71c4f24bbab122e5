import type { ReactNode } from 'react';
import { Text } from '../text';
import { Field } from './Field';
import './color.css';

type Props = {
  label: ReactNode;
  /** As "#0b7a45"; nothing while the default is in use. */
  color?: string | null;
  /** What is in use without a choice. */
  defaultColor: string;
  onColorChange: (change: { color: string }) => void;
  onResetColorClick?: () => void;
  note?: ReactNode;
  id?: string;
};

/** A colour, chosen with the device's own means. */
export function ColorField({
  label,
  color,
  defaultColor,
  onColorChange,
  onResetColorClick,
  note,
  id,
}: Props) {
  const shown = color || defaultColor;
  return (
    <Field label={label} note={note} id={id}>
      {(control) => (
        <span className="color">
          <input
            {...control}
            type="color"
            className="color__well"
            value={shown}
            onChange={(event) => onColorChange({ color: event.target.value })}
          />
          <span>{shown}</span>
          {color && onResetColorClick && (
            <button type="button" className="link small" onClick={onResetColorClick}>
              <Text id="design.button.reset" />
            </button>
          )}
        </span>
      )}
    </Field>
  );
}
