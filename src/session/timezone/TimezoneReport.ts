import { dispatch, type Nothing } from '@/core/dispatcher';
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

/** Tells the service in which time zone the device is, once for each zone. */
export class TimezoneReport {
  #reported: string | undefined;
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
    if (zone !== this.#reported) {
      const isOther = this.#reported !== undefined;
      this.#reported = zone;
      this.#latest = this.#report(zone).then(() => {
        if (isOther) dispatch({ type: 'TIMEZONE_CHANGED' });
      });
    }
    return this.#latest;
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
