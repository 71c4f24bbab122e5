import { Paths } from '@/core/constants';
import type { FormNotice } from '@/ui/form/GuidedForm';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

/** Leads to a new link where the service has just refused the mailed one. What the form itself says is a text's id. */
export function AnotherLink({ notice }: { notice: FormNotice | undefined }) {
  const content = notice?.content;
  if (typeof content !== 'string' || !content.includes(' ')) return null;
  return (
    <Link to={Paths.LOGIN_RESET_PASSWORD}>
      <Text id="login_form.forgot_password" />
    </Link>
  );
}
