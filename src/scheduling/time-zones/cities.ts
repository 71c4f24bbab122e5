import { rawTimeZones } from '@vvo/tzdb';
import { compareNames, timeZones } from '@/core/formats';

export interface CityEntry {
  readonly name: string;
  readonly country?: string;
  /** The country's two letters. */
  readonly code?: string;
  /** Zones that stand for no city have one. */
  readonly abbr?: string;
  readonly tz: string;
}

/** Cities of the world by name, then the zones by theirs. */
function allCities(): readonly CityEntry[] {
  const cities = rawTimeZones
    .flatMap(({ name: tz, countryName: country, countryCode: code, mainCities }) =>
      mainCities.map((name) => ({ name, country, code, tz })),
    )
    .sort((a, b) => compareNames(a.name, b.name));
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

/** The key by which a city is remembered: there are two Sydneys, with hours between them. */
export const cityKey = ({ name, country }: CityEntry): string =>
  country && CITY_TIMEZONES.filter((entry) => entry.name === name).length > 1 ? `${name}, ${country}` : name;
export const rememberedCity = (key: string): CityEntry | undefined =>
  findCity('name', key) ?? CITY_TIMEZONES.find((entry) => cityKey(entry) === key);

/** The cities as options of a select, with their countries as the language calls them. */
export function cityOptions(locale: string) {
  const names = locale.startsWith('en') ? undefined : new Intl.DisplayNames([locale], { type: 'region' });
  return CITY_TIMEZONES.map((entry) => {
    const { abbr, name, country, code } = entry;
    const place = (code && names?.of(code)) || country;
    return { value: name, label: `${abbr ? `${abbr} - ` : ''}${name}${place ? `, ${place}` : ''}`, entry };
  });
}
