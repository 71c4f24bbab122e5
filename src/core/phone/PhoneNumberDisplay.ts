import { Emitter } from '../dispatcher/Emitter';
import type { PhoneNumberUtils } from './PhoneNumberUtils';

interface Caller {
  readonly isPhone?: boolean;
  readonly name?: string | null;
  readonly e164_ani?: string | null;
}

/** A number with its last four digits hidden, as the service gives it to people who may not see all of it. */
export const hideNumber = (number: string): string => number.replace(/\d(?=(?:[^\d*]*[\d*]){0,3}$)/g, '*');

/**
 * How a caller's number is shown, everywhere at once. What the numbers of all countries look like (29 kB, gzipped)
 * comes with the first caller: until then a number stands as it was dialled. Read it with `useStore`, which draws anew.
 */
class Callers extends Emitter<{ CHANGE: [] }> {
  #numbers: typeof PhoneNumberUtils | undefined;
  #loading: Promise<void> | undefined;

  load = (): Promise<void> => {
    this.#loading ??= import('./PhoneNumberUtils').then(
      (numbers) => {
        this.#numbers = numbers.PhoneNumberUtils;
        this.emit('CHANGE');
      },
      // the next caller asks again
      () => {
        this.#loading = undefined;
      },
    );
    return this.#loading;
  };

  /** What hidden digits are doesn't matter: the country and the area stand before them. */
  parse = (number: string) => {
    if (!this.#numbers) void this.load();
    return this.#numbers?.parsePhoneNumber(number.replaceAll('*', '0'));
  };

  formatPhoneNumber = (e164: string): string => {
    const shown = this.parse(e164)?.formatNational();
    if (!shown) return e164;
    return e164.endsWith('*') ? hideNumber(shown) : shown;
  };

  formatInternationalPhoneNumber = (number: string, country?: string | null): string => {
    if (!this.#numbers) void this.load();
    return this.#numbers?.formatInternationalPhoneNumber(number, country) ?? number;
  };

  /** Callers without a name of their own go by their number, whole (`full`) for moderators only. */
  displayCallerIdByRole = ({ isPhone, name, e164_ani: number }: Caller, full: boolean): string => {
    if (!isPhone || !number || name !== number) return name ?? '';
    return this.formatPhoneNumber(full ? number : hideNumber(number));
  };
}

export const PhoneNumberDisplay = new Callers();
