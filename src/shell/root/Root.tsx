import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { AppRoutes } from '../routes/AppRoutes';
import { AppRouter } from './AppRouter';
import { Beginning } from './Beginning';
import { Contexts } from './Contexts';
import { StartFailed } from './StartFailed';

/** Waits for what the client can't start without, then shows the screen of the address. */
export function Root({ error = false }: { /** The phone shell isn't ready. */ error?: boolean }) {
  const phase = useStore(Beginning, Beginning.phase);
  useEffect(() => {
    if (!error) Beginning.start();
  }, [error]);
  if (error || phase === 'failed') return <StartFailed />;
  if (phase !== 'ready') return <LoadingScreen />;
  return (
    <Contexts>
      <AppRouter>
        <AppRoutes />
      </AppRouter>
    </Contexts>
  );
}
