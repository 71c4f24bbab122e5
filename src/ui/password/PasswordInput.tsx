import { type InputHTMLAttributes, type ReactNode, type Ref, useState } from 'react';
import { IconButton } from '../button/IconButton';
import { classes } from '../classes';
import { Field } from '../form/Field';
import { InputGroup } from '../form/InputGroup';
import { useMessage } from '../text';

type Props = Omit<InputHTMLAttributes<HTMLInputElement>, 'type' | 'placeholder'> & {
  /** The label; it stands above the field. */
  placeholder: ReactNode;
  /** Help under the field: the rules, where a new password is chosen. */
  note?: ReactNode;
  ref?: Ref<HTMLInputElement>;
};

/** A line for a password, which its owner may look at. */
export function PasswordInput({ placeholder, note, id, 'aria-describedby': description, ...input }: Props) {
  const [isShown, setShown] = useState(false);
  const say = useMessage();
  return (
    <Field label={placeholder} note={note} id={id}>
      {(control) => (
        <InputGroup>
          <input
            className="field__input"
            type={isShown ? 'text' : 'password'}
            autoCapitalize="none"
            autoCorrect="off"
            spellCheck={false}
            {...input}
            {...control}
            aria-describedby={classes(description, control['aria-describedby'])}
          />
          <span className="input-group__addon">
            <IconButton
              icon={isShown ? 'eye-slash' : 'eye'}
              label={say(isShown ? 'login_form.hide_password' : 'login_form.show_password')}
              onClick={() => setShown(!isShown)}
            />
          </span>
        </InputGroup>
      )}
    </Field>
  );
}
