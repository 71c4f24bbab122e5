import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { PhoneNumberUtils } from '@/core/phone';
import { Avatar } from '@/ui/avatar/Avatar';
import { About } from '@/ui/button/About';
import { Marked } from '@/ui/text';
import { type ContactDetails, phoneOf } from '../contacts/Contact';
import './contact-row.css';

type Props = {
  contact: ContactDetails & { readonly picture_url?: string | null };
  /** What was searched for. */
  found?: string | undefined;
  /** The letter with which the rows from here on begin. */
  letter?: string | undefined;
  /** In place of the face. */
  start?: ReactNode;
  /** Where a press on the row leads. */
  to?: string | undefined;
  /** What the place it leads to gets to know: from where people came. */
  toState?: object;
  /** Whether the contact is open beside the list. */
  current?: boolean;
  /** What can be done with the contact. */
  children?: ReactNode;
};

/** How people reach a contact: by mail, else by phone. */
export function reachOf({ email, ...phones }: Props['contact']): string {
  const phone = phoneOf({ ...phones });
  return email || PhoneNumberUtils.formatInternationalPhoneNumber(phone) || '';
}

/** One person of an address book, in a `Book`. Whoever has no name goes by their number. */
export function ContactRow({ contact, found, letter, start, to, toState, current, children }: Props) {
  const reach = reachOf(contact);
  const words = (nameId: string) => (
    <>
      <span className="entry__name" id={nameId}>
        <Marked text={contact.name || reach} found={found} />
      </span>
      {contact.name && (
        <span className="small quiet">
          <Marked text={reach} found={found} />
        </span>
      )}
    </>
  );
  return (
    <About>
      {(nameId) => (
        <div className="entry contact fs-exclude" aria-current={current || undefined}>
          {letter !== undefined && (
            <span className="contact__letter title" aria-hidden="true">
              {letter}
            </span>
          )}
          <div className="entry__line">
            {start ?? <Avatar name={contact.name || reach} src={contact.picture_url} />}
            {to === undefined ? (
              <span className="entry__main">{words(nameId)}</span>
            ) : (
              <Link className="entry__main" to={to} state={toState}>
                {words(nameId)}
              </Link>
            )}
            {children && <span className="entry__actions">{children}</span>}
          </div>
        </div>
      )}
    </About>
  );
}
