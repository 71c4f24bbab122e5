import timeZones from 'timezones.json/timezones.json' with { type: 'json' };

/** The world's time zones by their display names (`value`), with the zone ids (`utc`) that each covers. */
export { timeZones };

let names: Map<string, string> | undefined;

/** The display name of a zone id; the id itself where none covers it. */
export function getTimezoneName(zoneId: string): string {
  if (!names) {
    names = new Map();
    for (const { value, utc } of timeZones) for (const id of utc) if (!names.has(id)) names.set(id, value);
  }
  return names.get(zoneId) ?? zoneId;
}
