/*
 * Loads the plan's minutes once after mounting, through a module fetched on demand, and gives an
 * empty object until they arrive or if loading fails.
 */
import { useEffect, useState } from 'react';
import type { PremiumMinutes } from './DialInNumberRow';

export function usePlanMinutes(): PremiumMinutes {
  const [minutes, setMinutes] = useState<PremiumMinutes>({});
  useEffect(() => {
    let isOpen = true;
    // without an answer every number stands with its price
    import('./loadPlanMinutes')
      .then(({ loadPlanMinutes }) => loadPlanMinutes())
      .then((loaded) => isOpen && setMinutes(loaded))
      .catch(() => undefined);
    // An answer that comes after unmounting is dropped.
    return () => {
      isOpen = false;
    };
  }, []);
  return minutes;
}
