import { Dispatcher, dispatch, type Nothing } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { deviceZone } from '@/core/formats/deviceZone';
import { isRequestError, RequestHelper } from '@/core/requests';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The device is in another time zone than before, and the service knows: days begin at other hours. */
    TIMEZONE_CHANGED: Nothing;
  }
}

const send = (timezone: string) => RequestHelper.get('/conf/timezone', { timezone });

/** Tells the service in which time zone the device is, once for each zone and person. */
export class TimezoneReport {
  #reported: string | undefined;
  #isSomebodyNew = false;
  #latest: Promise<void> = Promise.resolve();
  readonly #zone: () => string;
  readonly #send: (zone: string) => Promise<unknown>;

  constructor(zone = deviceZone, sender: (zone: string) => Promise<unknown> = send) {
    this.#zone = zone;
    this.#send = sender;
  }

  /** Reports a new zone; ends with the answer to the latest report, and never fails. */
  check(): Promise<void> {
    const zone = this.#zone();
    const isOther = this.#reported !== undefined && zone !== this.#reported;
    if (isOther || this.#reported === undefined || this.#isSomebodyNew) {
      this.#reported = zone;
      this.#isSomebodyNew = false;
      this.#latest = this.#report(zone).then(() => {
        if (isOther) dispatch({ type: 'TIMEZONE_CHANGED' });
      });
    }
    return this.#latest;
  }

  /** The account of whoever has signed in may still have the zone of another place. */
  signedIn(): void {
    this.#isSomebodyNew = true;
  }

  async #report(zone: string): Promise<void> {
    try {
      await this.#send(zone);
    } catch (error) {
      const original =
        error instanceof Error && `${isRequestError(error) ? error.status : ''}: ${error.message}`;
      errorReporter.sendError('TimezoneProvider', error, original || undefined);
    }
  }
}

export const timezoneReport = new TimezoneReport();
Dispatcher.register(({ type }) => {
  if (type === 'ACCOUNT_SIGN_IN' || type === 'ACCOUNT_OTP_CONFIRM') timezoneReport.signedIn();
});
