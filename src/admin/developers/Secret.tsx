import { useState } from 'react';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

/** A key that stands on the screen only when somebody wants to see it. */
export function Secret({ children, of }: { children: string; of: string }) {
  const [isShown, setShown] = useState(false);
  if (isShown) return <code className="developers__secret">{children}</code>;
  return (
    <Link onClick={() => setShown(true)}>
      <Text id="developers.reveal" /> <span className="unseen">{of}</span>
    </Link>
  );
}
