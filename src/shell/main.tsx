import { useEffect, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { CableChannel } from '@/core/channels';
import { applyDefaultFeatureFlags, FeatureActions, Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';

const reloadChannel = new CableChannel('ReloadChannel');

/** Shows that the client has reached the service by each of its roads. */
function Reached() {
  const [reached, setReached] = useState({ token: false, features: false, cable: false });
  useEffect(() => {
    const reach = (road: keyof typeof reached) => () => setReached((old) => ({ ...old, [road]: true }));
    const connected = reach('cable');
    const received = () => Features.loaded() && reach('features')();
    Features.on('CHANGE', received);
    reloadChannel.on('CHANNEL_CONNECTED', connected);
    RequestHelper.loadCsrfToken().then(() => {
      reach('token')();
      applyDefaultFeatureFlags();
      FeatureActions.index();
      reloadChannel.subscribe();
    });
    return () => {
      Features.off('CHANGE', received);
      reloadChannel.off('CHANNEL_CONNECTED', connected);
      reloadChannel.unsubscribe();
    };
  }, []);
  const roads = { token: 'Token loaded', features: 'Features read', cable: 'Cable connected' };
  return (
    <main>
      <h1>Velmora</h1>
      <ul>
        {Object.entries(roads).map(([road, text]) => (
          <li key={road}>{reached[road as keyof typeof reached] ? text : '…'}</li>
        ))}
      </ul>
    </main>
  );
}

document.getElementById('preloader')?.remove();
createRoot(document.getElementById('app') as HTMLElement).render(<Reached />);
