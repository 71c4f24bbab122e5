import type { ReactNode } from 'react';
import { linkAddress } from '@/core/validation';
import { ExternalLink } from '@/ui/link/ExternalLink';

type Props = {
  href?: string | undefined;
  title?: string | undefined;
  children?: ReactNode;
};

const PICTURE = /\.(gif|jpg|bmp|jpeg|png)$/i;

/**
 * Only our own pictures are shown in place: others would tell their owner who reads the message, and the page's
 * policy lets none in.
 */
const isOwnPicture = (address: string) =>
  PICTURE.test(address) && new URL(address).origin === location.origin;

/** A link in a message. It never takes over the page, and runs nothing. */
export function MessageLink({ href = '', title, children }: Props) {
  const address = linkAddress(href);
  if (!address) return children;
  return (
    <ExternalLink href={address} title={title} target="_blank">
      {isOwnPicture(address) ? <img className="wall_image" src={address} alt={title ?? ''} /> : children}
    </ExternalLink>
  );
}
