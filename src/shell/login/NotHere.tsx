import { Paths } from '@/core/constants';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

/** For addresses below "/login" that lead nowhere, and for pages that this edition goes without. */
export function NotHere() {
  return (
    <div className="stack">
      <h1 className="title">
        <Text id="error_page.not_found.heading" />
      </h1>
      <p>
        <Text id="error_page.not_found.description" />
      </p>
      <p>
        <Link to={Paths.LOGIN}>
          <Text id="reset_password_form.back_to_login" />
        </Link>
      </p>
    </div>
  );
}
