/*
 * Shows the address from SignUpStore between a sign for its state and the site's domain. The input
 * keeps no value of its own: what is typed goes to onChange, and shows once the parent has stored
 * it and useStore has drawn the field anew. The verdict comes from the parent too, so nothing here
 * asks the service.
 */
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { useSite } from '@/ui/contexts';
import { Field } from '@/ui/form/Field';
import { InputGroup } from '@/ui/form/InputGroup';
import { Icon } from '@/ui/icon/Icon';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { SignUpStore } from './SignUpStore';

/**
 * 'typing' is the pause before a check, 'checking' the request itself: both draw the same loading
 * sign, but only 'checking' disables the form's button. 'taken' also follows a failed request.
 */
export type SubdomainState = 'typing' | 'checking' | 'free' | 'taken';

type Props = {
  state: SubdomainState;
  /**
   * Set while an address is proposed or the company is made, so the value can't change meanwhile.
   */
  readOnly: boolean;
  /**
   * Gets the text trimmed and in lower case: ' Acme' arrives as 'acme'.
   */
  onChange: (subdomain: string) => void;
};

/** The company's name within the site's domain, with a sign whether it can have it. */
export function SubdomainField({ state, readOnly, onChange }: Props) {
  const say = useMessage();
  const { domain } = useSite();
  const subdomain = useStore(SignUpStore, () => SignUpStore.get('subdomain'));
  return (
    <Field
      id="url"
      label={<span className="unseen">{say('sign_up.url.header')}</span>}
      note={<Text id="sign_up.url.note" />}
    >
      {(control) => (
        <InputGroup>
          <span className="input-group__addon">
            {state === 'free' && <Icon name="check" size="small" color="success" />}
            {state === 'taken' && <Icon name="remove" size="small" color="error" />}
            {(state === 'typing' || state === 'checking') && (
              <Loading wrapper={false} size="small" style="simple" />
            )}
          </span>
          <input
            className="field__input"
            name="url"
            placeholder={say('sign_up.url.placeholder.url')}
            autoComplete="off"
            autoCapitalize="none"
            autoCorrect="off"
            spellCheck={false}
            required
            readOnly={readOnly}
            // biome-ignore lint/a11y/noAutofocus: the step is for this field
            autoFocus={Platform.isAutoFocusAllowed()}
            value={subdomain}
            onChange={({ target }) => onChange(target.value.trim().toLowerCase())}
            {...control}
          />
          <span className="input-group__addon">.{domain}</span>
        </InputGroup>
      )}
    </Field>
  );
}
