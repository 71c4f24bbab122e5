import { PASSWORD_RULES } from '@/core/validation';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { Text, useMessage } from '../text';
import './password-complexity.css';

type Props = {
  /** What has been typed so far. */
  password: string;
  /** Whether the field has had the focus; before that there is nothing to say. */
  passwordFocused: boolean;
};

/** The rules for a new password, ticked off while it is typed. */
export function PasswordComplexity({ password, passwordFocused }: Props) {
  const say = useMessage();
  if (!passwordFocused) return null;
  return (
    // biome-ignore lint/a11y/useSemanticElements: stands in the line under a field, where no block may
    <span className="password-complexity" role="list">
      {PASSWORD_RULES.map(([message, rule]) => {
        const isMet = rule.test(password);
        return (
          // biome-ignore lint/a11y/useSemanticElements: as above
          <span
            key={message}
            role="listitem"
            className={classes('password-complexity__rule', isMet && 'password-complexity__rule--met')}
          >
            <Icon
              name={isMet ? 'check' : 'circle-o'}
              size="small"
              title={isMet ? say('buttons.done') : undefined}
            />
            <Text id={message} />
          </span>
        );
      })}
    </span>
  );
}
