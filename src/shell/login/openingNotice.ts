import { errorText, type MessageId } from '@/locales';
import type { FormNotice } from '@/ui/form/GuidedForm';

/** What other pages send people here with, the most telling first. */
const REASONS: readonly (readonly [key: string, text: MessageId])[] = [
  ['passwordLinkExpired', 'login_page.alert.password_link_expired'],
  ['createError', 'login_page.alert.create_error'],
  ['notFound', 'login_page.alert.not_found'],
  ['visitEnded', 'login_page.alert.visit_ended'],
];

/** Why somebody finds themselves at the sign-in form, as the address tells. */
export function openingNotice(search: string): FormNotice | undefined {
  const query = new URLSearchParams(search);
  const reason = REASONS.find(([key]) => query.get(key));
  if (reason) return { content: reason[1] };
  const errors = query.get('errors');
  if (errors) return { content: errorText(errors) };
  if (query.get('sessionExpired') || query.get('redirectTo'))
    return { content: 'login_page.alert.session_expired', type: 'warning' };
  return undefined;
}
