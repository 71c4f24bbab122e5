import type { ReactNode } from 'react';
import { useHiddenElements } from '@/ui/contexts';
import type { UiMapId } from './UI_MAP_IDS';
import './ui-map-element.css';

/** A part of the interface that can be switched off by its number. */
export function UiMapElement({ id, children }: { id: UiMapId; children?: ReactNode }) {
  const { hiddenElements, showUiMap } = useHiddenElements();
  if (hiddenElements?.includes(id)) return null;
  return (
    <>
      {showUiMap && <span className="ui-map-label" data-id={id} aria-hidden="true" />}
      {children}
    </>
  );
}
