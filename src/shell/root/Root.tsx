/*
 * Holds the client at a failure or loading screen until the start has come through, then mounts
 * the contexts, the router and the routes. The effect sets the start going once the first render
 * is done, and the phase in the `Beginning` store brings each later switch of screen.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Session } from '@/session/session';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { late } from '@/ui/loading/late';
import { AppRoutes } from '../routes/AppRoutes';
import { AppRouter } from './AppRouter';
import { Beginning } from './Beginning';
import { Contexts } from './Contexts';
import { StartFailed } from './StartFailed';

const Companions = late(async () => (await import('../inside')).Companions, { failed: null });
const SignedInAsBar = late(async () => (await import('../signed-in-as/SignedInAsBar')).SignedInAsBar, {
  failed: null,
});
const ChildDomainBar = late(async () => (await import('../signed-in-as/ChildDomainBar')).ChildDomainBar, {
  failed: null,
});

/** Waits for what the client can't start without, then shows the screen of the address. */
export function Root({ error = false }: { /** The phone shell isn't ready. */ error?: boolean }) {
  const phase = useStore(Beginning, Beginning.phase);
  // `loaded()` is asked first, so nothing is read from a session that hasn't arrived; until then
  // the bar stays away.
  const isSomebodyElse = useStore(Session, () => Session.loaded() && Boolean(Session.get('administrator')));
  const isFromAbove = useStore(
    Account,
    () => Account.isLoaded() && Boolean(Account.get('child_domain_admin')),
  );
  // Runs again when `error` changes, so a shell that becomes ready late still gets its start.
  useEffect(() => {
    if (!error) Beginning.start();
  }, [error]);
  if (error || phase === 'failed') return <StartFailed />;
  if (phase !== 'ready') return <LoadingScreen />;
  return (
    <Contexts>
      <AppRouter>
        {isSomebodyElse && <SignedInAsBar />}
        {isFromAbove && <ChildDomainBar />}
        <AppRoutes />
        <Companions />
      </AppRouter>
    </Contexts>
  );
}
