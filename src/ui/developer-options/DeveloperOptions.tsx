import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { FeatureActions, Features } from '@/core/features';
import { late } from '../loading/late';

const DeveloperDrawer = late(async () => (await import('./DeveloperDrawer')).DeveloperDrawer, {
  failed: null,
});
const FLAG = 'FEATURE_FLAG_DEVELOPER';

const toggle = () => FeatureActions.toggle(FLAG);
const close = () => FeatureActions.disable(FLAG);

/** What a key does to the filter of an open drawer; nothing for keys that aren't the drawer's. */
function filtered(filter: string, key: string): string | undefined {
  if (key === 'Backspace') return '';
  return /^[a-z]$/i.test(key) ? filter + key.toLowerCase() : undefined;
}

/** The developers' drawer: Ctrl, Shift and the backquote key open and close it anywhere in the page. */
export function DeveloperOptions() {
  const isShown = useStore(Features, () => Features.enabled(FLAG));
  const [filter, setFilter] = useState('');

  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      const { key, ctrlKey, shiftKey, altKey, metaKey } = event;
      if (event.repeat) return;
      if (ctrlKey && shiftKey && (key === '`' || key === '~')) {
        event.preventDefault();
        setFilter('');
        toggle();
        return;
      }
      if (!isShown || ctrlKey || altKey || metaKey) return;
      const next = filtered(filter, key);
      if (key !== 'Escape' && next === undefined) return;
      event.preventDefault();
      if (next === undefined) close();
      else setFilter(next);
    };
    window.addEventListener('keydown', press);
    return () => window.removeEventListener('keydown', press);
  }, [isShown, filter]);

  return isShown && <DeveloperDrawer filter={filter} onClose={close} />;
}
