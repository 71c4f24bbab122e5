const FORMS = [
  /^(?<year>\d{4})-(?<month>\d{1,2})-(?<day>\d{1,2})$/,
  /^(?<year>\d{4})\/(?<month>\d{1,2})\/(?<day>\d{1,2})$/,
  /^(?<month>\d{1,2})\/(?<day>\d{1,2})\/(?<year>\d{4})$/,
  /^(?<month>\d{1,2})\/(?<day>\d{1,2})\/(?<year>\d{2})$/,
];

/** The first or last moment of a day that somebody typed, on this device's clock; nothing when there is no such day. */
export function readSearchDate(text: string, edge: 'start' | 'end'): string | undefined {
  const found = FORMS.map((form) => form.exec(text)?.groups).find(Boolean);
  if (!found) return undefined;
  const [year, month, day] = [found.year, found.month, found.day].map(Number) as [number, number, number];
  const date = new Date(year < 100 ? 2000 + year : year, month - 1, day);
  // February 30 would become March 2.
  if (date.getMonth() !== month - 1 || date.getDate() !== day) return undefined;
  if (edge === 'end') date.setHours(23, 59, 59, 999);
  return date.toISOString();
}
