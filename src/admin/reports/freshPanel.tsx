import { type ComponentType, createElement, useState } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { latePanel } from '@/ui/frames/places';

/** Changes whenever somebody goes to an address, and not when the page itself replaces its own. */
function useVisit(): number {
  const { key } = useLocation();
  const isOwn = useNavigationType() === 'REPLACE';
  const [seen, setSeen] = useState({ key, visit: 0 });
  if (seen.key !== key) setSeen({ key, visit: seen.visit + Number(!isOwn) });
  return seen.visit;
}

function Visited({ Report }: { Report: ComponentType }) {
  return <Report key={useVisit()} />;
}

/**
 * A report that begins anew each time: from the menu without the filters of before, and one step back with them.
 */
export function freshPanel(load: () => Promise<ComponentType>): ComponentType {
  const Report = latePanel(load);
  return () => createElement(Visited, { Report });
}
