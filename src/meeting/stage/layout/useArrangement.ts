/*
 * Runs arrange on the stores and the wishes, keeps the result's identity while its content is
 * equal, and tells ParticipantSection which page is on view.
 */
import { isEqual } from 'es-toolkit';
import { useLayoutEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { ParticipantSection } from '@/meeting/state';
import { type Arrangement, arrange, type Wishes } from './arrange';

/** Who is seen where. It stays the same object for as long as nobody moves. */
export function useArrangement(wishes: Wishes): Arrangement {
  const last = useRef<Arrangement | undefined>(undefined);
  const arrangement = useStore(ParticipantSection, () => {
    const next = arrange(wishes);
    // A fresh but equal object would count as a change and set off the effect below again.
    if (!last.current || !isEqual(last.current, next)) last.current = next;
    return last.current;
  });
  const { paging } = arrangement;
  // Shows the page at once and after each change of the store; views without pages skip this.
  useLayoutEffect(() => {
    if (!paging) return;
    const show = () => ParticipantSection.showPage(paging);
    show();
    return ParticipantSection.listen('CHANGE', show);
  }, [paging]);
  return arrangement;
}
