import { randomBytes } from 'node:crypto';

/** Long enough for a redirect. */
const GOOD_FOR_MS = 60_000;

/** Takes a sign-in along to another company's host, where this one's cookie doesn't reach. */
export class Handovers {
  readonly #waiting = new Map<string, { accountId: number; end: number }>();

  /** A token that opens the account once, within a minute. */
  issue(accountId: number): string {
    for (const [token, { end }] of this.#waiting) if (end < Date.now()) this.#waiting.delete(token);
    const token = randomBytes(32).toString('base64url');
    this.#waiting.set(token, { accountId, end: Date.now() + GOOD_FOR_MS });
    return token;
  }

  redeem(token: string): number | undefined {
    const found = this.#waiting.get(token);
    this.#waiting.delete(token);
    return found && found.end > Date.now() ? found.accountId : undefined;
  }
}
