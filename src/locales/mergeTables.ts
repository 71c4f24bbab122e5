import type { MessageTable } from './MessageCatalogue';

/** Lays each table over the ones before it. An empty text never hides another. */
export function mergeTables(...tables: readonly MessageTable[]): MessageTable {
  const merged: Record<string, MessageTable[string]> = {};
  for (const table of tables) for (const id in table) if (table[id]?.length) merged[id] = table[id];
  return merged;
}
