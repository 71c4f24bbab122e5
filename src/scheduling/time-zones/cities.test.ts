/*
 * Checks that a city's key leads back to its own entry when two share a name, and that a plain
 * name works too.
 */
import { expect, it } from 'vitest';
import { CITY_TIMEZONES, cityKey, rememberedCity } from './cities';

it('remembers which of two cities of one name was meant', () => {
  const sydneys = CITY_TIMEZONES.filter(({ name }) => name === 'Sydney');
  expect(sydneys.map((city) => rememberedCity(cityKey(city))?.tz)).toEqual([
    'America/Halifax',
    'Australia/Sydney',
  ]);
  expect(rememberedCity('Lisbon')?.tz).toBe('Europe/Lisbon');
});
