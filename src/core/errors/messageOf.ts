/** What an error says, whatever was thrown; nothing where it says nothing. */
export const messageOf = (error: unknown): string =>
  typeof error === 'string' ? error : String((error as { message?: unknown } | null)?.message ?? '');
