import { rawTimeZones } from '@vvo/tzdb';
import { timeZones } from '@/core/formats';

export interface CityEntry {
  readonly name: string;
  readonly country?: string;
  /** Zones that stand for no city have one. */
  readonly abbr?: string;
  readonly tz: string;
}

/** Cities of the world by name, then the zones by theirs. */
function allCities(): readonly CityEntry[] {
  const { compare } = new Intl.Collator();
  const cities = rawTimeZones
    .flatMap(({ name: tz, countryName: country, mainCities }) =>
      mainCities.map((name) => ({ name, country, tz })),
    )
    .sort((a, b) => compare(a.name, b.name));
  const zones = timeZones.flatMap(({ value: name, abbr, utc }) => {
    const tz = utc.find((id) => !id.includes('Etc/')) ?? utc[0];
    return tz ? { name, abbr, tz } : [];
  });
  return [...cities, ...zones];
}
export const CITY_TIMEZONES = allCities();

/** The entry by its name or its zone: of several, the one after which the zone is called. */
export function findCity(field: 'name' | 'tz', value: string): CityEntry | undefined {
  const found = CITY_TIMEZONES.filter((entry) => entry[field] === value);
  const words = value.replaceAll('_', ' ');
  const place = words.split('/').at(-1) ?? words;
  return found.find(({ name }) => words.includes(name) || name.startsWith(place)) ?? found[0];
}

export const cityLabel = ({ abbr, name, country }: CityEntry) =>
  `${abbr ? `${abbr} - ` : ''}${name}${country ? `, ${country}` : ''}`;
