import { type ReactNode, useState } from 'react';
import { linkAddress } from '@/core/validation';
import { ExternalLink } from '@/ui/link/ExternalLink';

type Props = {
  href?: string | undefined;
  title?: string | undefined;
  children?: ReactNode;
};

/** Where the service keeps what people upload. */
const UPLOADED_PICTURE = /^\/files\/[\w-]+\.(gif|jpg|bmp|jpeg|png)$/i;

/**
 * Only uploaded pictures are shown in place. The browser fetches them by itself, with the reader's cookie: any other
 * address could make the reader do something, and one elsewhere would tell its owner who reads.
 */
function isUploadedPicture(address: string): boolean {
  const { origin, pathname, search } = new URL(address);
  return origin === location.origin && search === '' && UPLOADED_PICTURE.test(pathname);
}

/** A link in a message. It never takes over the page, and runs nothing. */
export function MessageLink({ href = '', title, children }: Props) {
  const [isMissing, setMissing] = useState(false);
  const address = linkAddress(href);
  if (!address) return children;
  return (
    <ExternalLink href={address} title={title} target="_blank">
      {isUploadedPicture(address) && !isMissing ? (
        <img className="wall_image" src={address} alt={title ?? address} onError={() => setMissing(true)} />
      ) : (
        children
      )}
    </ExternalLink>
  );
}
