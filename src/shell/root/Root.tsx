import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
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

/** Waits for what the client can't start without, then shows the screen of the address. */
export function Root({ error = false }: { /** The phone shell isn't ready. */ error?: boolean }) {
  const phase = useStore(Beginning, Beginning.phase);
  const isSomebodyElse = useStore(Session, () => Session.loaded() && Boolean(Session.get('administrator')));
  useEffect(() => {
    if (!error) Beginning.start();
  }, [error]);
  if (error || phase === 'failed') return <StartFailed />;
  if (phase !== 'ready') return <LoadingScreen />;
  return (
    <Contexts>
      <AppRouter>
        {isSomebodyElse && <SignedInAsBar />}
        <AppRoutes />
        <Companions />
      </AppRouter>
    </Contexts>
  );
}
