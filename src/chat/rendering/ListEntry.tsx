import type { HTMLAttributes } from 'react';

/** One thing in the list of a room. Days lie between the list and its entries, which real list elements don't allow. */
export const ListEntry = (props: HTMLAttributes<HTMLDivElement>) => (
  // biome-ignore lint/a11y/useSemanticElements: see above
  <div role="listitem" {...props} />
);
