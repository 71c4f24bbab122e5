import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';

function PhoneNumber({ number }: { number: string }) {
  return useStore(PhoneNumberDisplay, () => PhoneNumberDisplay.formatInternationalPhoneNumber(number));
}

/** A number as people write it; `plainNumbers` undoes that in what they look for. */
export const phoneCell = ({ value }: { value: unknown }) =>
  value ? <PhoneNumber number={String(value)} /> : undefined;

/** The service knows numbers without blanks. */
export const plainNumbers =
  (...columns: readonly string[]) =>
  (query: Readonly<Record<string, unknown>>) =>
    Object.fromEntries(
      Object.entries(query).map(([name, value]) => [
        name,
        columns.includes(name) && typeof value === 'string' ? value.replaceAll(/[\s()-]/g, '') : value,
      ]),
    );
