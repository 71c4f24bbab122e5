import { type KeyboardEvent, useMemo, useState } from 'react';
import type { DriveFile } from '../DriveFile';

/** The files that are chosen together, and from where on a choice reaches further. */
export function useSelection(files: readonly DriveFile[]) {
  const [ids, setIds] = useState<ReadonlySet<number>>(new Set());
  const [anchor, setAnchor] = useState(0);
  const chosen = useMemo(() => (ids.size ? files.filter(({ id }) => ids.has(id)) : []), [files, ids]);
  // What is gone from the list isn't chosen any more, also when it comes back.
  if (chosen.length < ids.size) setIds(new Set(chosen.map(({ id }) => id)));

  const choose = (from: number, to: number, isOn: boolean) => {
    const next = new Set(chosen.map(({ id }) => id));
    for (const { id } of files.slice(Math.min(from, to), Math.max(from, to) + 1))
      isOn ? next.add(id) : next.delete(id);
    setIds(next);
  };
  return {
    chosen,
    has: (id: number) => ids.has(id),
    /** One more or one less; with `reaches` all from the last one to here. */
    toggle(index: number, reaches = false) {
      if (reaches) return choose(anchor, index, true);
      setAnchor(index);
      choose(index, index, !ids.has(files[index]!.id));
    },
    /** From one row on to the next. */
    extend(from: number, to: number) {
      const begin = chosen.length > 0 ? anchor : from;
      setAnchor(begin);
      choose(begin, to, true);
    },
    all: () => setIds(new Set(files.map(({ id }) => id))),
    none: () => setIds(new Set()),
  };
}
export type Selection = ReturnType<typeof useSelection>;

interface Keys {
  readonly count: number;
  readonly selection: Selection;
  readonly focusRow: (index: number) => void;
  readonly remove: (index: number) => void;
}

/** Arrows walk through the rows, with shift they choose; space chooses one, delete throws away what is chosen. */
export const rowKeys =
  ({ count, selection, focusRow, remove }: Keys) =>
  (event: KeyboardEvent<HTMLElement>) => {
    const row = (event.target as HTMLElement).closest<HTMLElement>('[data-row]');
    const index = Number(row?.dataset.row);
    const { key, shiftKey, ctrlKey, metaKey } = event;
    const step = { ArrowDown: 1, ArrowUp: -1, Home: -count, End: count }[key];
    if (step !== undefined && row) {
      const next = Math.min(count - 1, Math.max(0, index + step));
      if (shiftKey) selection.extend(index, next);
      focusRow(next);
    } else if (key === ' ' && row && !(event.target instanceof HTMLInputElement))
      selection.toggle(index, shiftKey);
    else if (key === 'a' && (ctrlKey || metaKey)) selection.all();
    else if (key === 'Escape' && selection.chosen.length > 0) selection.none();
    else if (key === 'Delete' && row) remove(index);
    else return;
    event.preventDefault();
  };
