import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import { Extensions } from '../../../ground/Extensions';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { nextId } from './Ledger';

declare module '../../../ground/area' {
  interface Tables {
    cardTokens: CardToken;
    cardOrders: CardOrder;
  }
}

/** What the card company remembers of a card: its number isn't among it. */
export interface CardToken {
  id: number;
  token: string;
  last4: string;
  exp_month: number;
  exp_year: number;
  habit: Habit;
}
type Habit = 'pays' | 'declines' | 'slow';

interface CardOrder {
  id: number;
  /** The intent's: an order that comes again is the same one. */
  key: string;
  kind: 'charge' | 'refund';
  token: string;
  amount: number;
  currency: string;
  state: 'waiting' | 'done' | 'declined';
  /** The card company's own number for it. */
  reference: string;
  answers_at: number;
}
export type Answer = Pick<CardOrder, 'key' | 'state' | 'reference'>;

/**
 * The card company tells of each order twice: to whoever waits for it, and here, however late. Whoever listens must
 * take both for one.
 */
export const cardAnswers = new Extensions<(answer: Answer) => void>();

const USUAL_MS = 150;
const SLOW_MS = 20_000;

/** Security codes by which the demo's cards behave: any other code pays at once. */
const HABITS: Readonly<Record<string, Habit>> = { '000': 'declines', '001': 'slow' };

const Typed = z.object({
  number: z.string().transform((text) => text.replace(/[ -]/g, '')),
  expires: z.string(),
  security_code: z.string().trim(),
});

/** The check digit that each card number ends in. */
function isCardNumber(number: string): boolean {
  if (!/^\d{12,19}$/.test(number)) return false;
  const digits = [...number].reverse().map((digit, place) => Number(digit) * (1 + (place % 2)));
  return digits.reduce((sum, digit) => sum + (digit > 9 ? digit - 9 : digit), 0) % 10 === 0;
}

/** The date on a card, "04 / 29" or "4/2029": good until that month is over. */
function readExpiry(text: string) {
  const [, month, year] = /^\s*(\d{1,2})\s*\/?\s*(\d{2}|\d{4})\s*$/.exec(text) ?? [];
  const [exp_month, exp_year] = [Number(month), (Number(year) % 100) + 2000];
  const isGood = exp_month >= 1 && exp_month <= 12 && Date.UTC(exp_year, exp_month, 1) > Date.now();
  return isGood ? { exp_month, exp_year } : undefined;
}

const newToken = (prefix: string) => `${prefix}_${randomBytes(12).toString('hex')}`;

/**
 * Plays the company behind the cards, since there is none here. It takes an order once for each key, may decline, may
 * be slow, and remembers what it was asked when the service starts again.
 */
export function cardCompany(service: Service) {
  const { tables, onClose } = service;
  const waiting = new Map<string, Promise<Answer>>();
  const timers = new Set<NodeJS.Timeout>();
  onClose(() => {
    for (const timer of timers) clearTimeout(timer);
  });

  function answer(order: CardOrder): Promise<Answer> {
    if (order.state !== 'waiting') return Promise.resolve(order);
    const held = waiting.get(order.key);
    if (held) return held;
    const coming = new Promise<Answer>((resolve) => {
      const timer = setTimeout(
        () => {
          timers.delete(timer);
          const { habit } = tables.cardTokens.last({ token: order.token }) ?? { habit: 'declines' };
          const state = order.kind === 'charge' && habit === 'declines' ? 'declined' : 'done';
          const done = tables.cardOrders.put({ ...order, state });
          waiting.delete(order.key);
          resolve(done);
          for (const hear of cardAnswers.of(service)) hear(done);
        },
        Math.max(order.answers_at - Date.now(), 0),
      );
      timers.add(timer);
    });
    waiting.set(order.key, coming);
    return coming;
  }

  return {
    /** The card's token, which is all that anybody else gets. */
    tokenFor(body: unknown): CardToken {
      const { number, expires, security_code } = Typed.parse(body);
      if (!isCardNumber(number)) throw new Refusal(422, { number: ['This is not a valid card number.'] });
      const expiry = readExpiry(expires);
      if (!expiry) throw new Refusal(422, { expires: ['The card has expired, or the date is not valid.'] });
      if (!/^\d{3,4}$/.test(security_code))
        throw new Refusal(422, { security_code: ['The security code has three or four digits.'] });
      return tables.cardTokens.put({
        id: nextId(tables.cardTokens),
        token: newToken('card'),
        last4: number.slice(-4),
        ...expiry,
        habit: HABITS[security_code] ?? 'pays',
      });
    },
    cardOf: (token: string) => tables.cardTokens.last({ token }),

    /** Charges a card, or gives back. The same key again is the same order, whatever became of its answer. */
    order(wish: Pick<CardOrder, 'key' | 'kind' | 'token' | 'amount' | 'currency'>): Promise<Answer> {
      const held = tables.cardOrders.last({ key: wish.key });
      const isSlow = tables.cardTokens.last({ token: wish.token })?.habit === 'slow';
      return answer(
        held ??
          tables.cardOrders.put({
            ...wish,
            id: nextId(tables.cardOrders),
            state: 'waiting',
            reference: newToken(wish.kind === 'charge' ? 'pay' : 'back'),
            answers_at: Date.now() + (isSlow ? SLOW_MS : USUAL_MS),
          }),
      );
    },
    /** What it was asked before the service ended goes on; undefined: it has never heard of it. */
    askAgain(key: string): Promise<Answer> | undefined {
      const held = tables.cardOrders.last({ key });
      return held && answer(held);
    },
  };
}
export type CardCompany = ReturnType<typeof cardCompany>;
