/** The first of next month, on which the next payment is due. */
export function nextMonth(from = new Date(), months = 1): string {
  return new Date(Date.UTC(from.getUTCFullYear(), from.getUTCMonth() + months, 1)).toISOString();
}
