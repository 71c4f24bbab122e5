import type { ReactNode } from 'react';
import { ExternalLink } from '@/ui/link/ExternalLink';

type Props = {
  /** In international form. */
  number: string | null | undefined;
  /** What the phone keys in after the call is answered. */
  pin?: string | null | undefined;
  className?: string;
  /** In place of the number itself. */
  children?: ReactNode;
};

const digits = (text: string) => text.replace(/[^\d+]/g, '');

/** A number that a phone dials, with the meeting's code after two pauses. */
export function PhoneNumberLink({ number, pin, className, children = number }: Props) {
  if (!number) return null;
  const code = digits(pin ?? '');
  return (
    <ExternalLink
      className={`nowrap ${className ?? ''}`}
      href={`tel:${digits(number)}${code && `,,${code}%23`}`}
    >
      {children}
    </ExternalLink>
  );
}
