import type { FastifyReply, FastifyRequest } from 'fastify';
import { Refusal } from './Refusal';

/** The most bytes that one person, or all strangers at one address, may have there at a time. */
const MOST = 100 * 1024 * 1024;

/** What requests bring is held in memory until they are answered: a few who send slowly could fill it. */
export class HeldBodies {
  private readonly held = new Map<string, number>();
  /** What a request may bring that doesn't say how much it is. */
  private readonly unsaid: number;

  constructor(unsaid: number) {
    this.unsaid = unsaid;
  }

  take({ headers, session, ip }: FastifyRequest, { raw }: FastifyReply): void {
    const hasBody = headers['content-length'] !== undefined || headers['transfer-encoding'] !== undefined;
    const bytes = hasBody ? Number(headers['content-length'] ?? this.unsaid) : 0;
    if (bytes === 0) return;
    const sender = session.accountId === undefined ? ip : `account ${session.accountId}`;
    const sum = (this.held.get(sender) ?? 0) + bytes;
    if (sum > MOST) throw new Refusal(429, 'Too many attempts, please try again later.');
    this.held.set(sender, sum);
    raw.once('close', () => {
      const rest = this.held.get(sender)! - bytes;
      if (rest > 0) this.held.set(sender, rest);
      else this.held.delete(sender);
    });
  }
}
