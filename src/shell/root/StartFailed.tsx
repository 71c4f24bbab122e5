import { useEffect } from 'react';
import { OutOfReach } from '@/ui/error/OutOfReach';

const startAnew = () => location.reload();

/** The client has nothing to start with. */
export function StartFailed() {
  useEffect(() => {
    // A newer release may be the cure.
    import('../inside').then(({ watchReleases }) => watchReleases()).catch(() => undefined);
  }, []);
  return <OutOfReach goOn={startAnew} />;
}
