import { del, get, set } from 'idb-keyval';
import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { Account } from '@/session/account';

/** A command that the page around the client may answer, once and within this time. */
interface Handed {
  readonly timestamp: number;
  readonly room_id: number;
  readonly person_id: number | undefined;
}
const ACCEPTED_MS = 30_000;

/** In another site's page the browser may keep its storage back: commands are then known to this page alone. */
const here = new Map<string, Handed>();

/** Answers that are being looked up: a second one must not find the same command. */
const answered = new Set<string>();

const keyOf = (id: string) => `CLIENT_BOT_MESSAGE-${id}`;

/** Hands a typed command to the page that embeds the client, in place of the room. */
export async function handToBot(message: string, { room_id, person_id }: Omit<Handed, 'timestamp'>) {
  const id = crypto.randomUUID();
  const handed: Handed = { timestamp: Date.now(), room_id, person_id };
  try {
    if (Platform.local.isBlocked()) here.set(id, handed);
    else await set(keyOf(id), handed);
  } catch (error) {
    Logger.error('LocalStorage', error);
    return;
  }
  dispatch({ type: 'CLIENT_BOT_MESSAGE', message: { id, message, room_id } });
}

/** Gives the room that an answer may be written into; every other answer is refused, and the page is told why. */
export async function redeemAnswer(id: string): Promise<number | undefined> {
  const refuse = (reason: string) => dispatch({ type: 'CLIENT_BOT_MESSAGE_REJECTED', id, reason });
  if (answered.has(id)) {
    refuse('INVALID ID');
    return undefined;
  }
  answered.add(id);
  try {
    return await redeem(id, refuse);
  } finally {
    answered.delete(id);
  }
}

async function redeem(id: string, refuse: (reason: string) => void): Promise<number | undefined> {
  const handed = here.get(id) ?? (await get<Handed>(keyOf(id)).catch(() => undefined));
  if (!handed) {
    refuse('INVALID ID');
    return undefined;
  }
  if (handed.person_id !== Account.getPersonId()) {
    refuse('INVALID SENDER');
    return undefined;
  }
  here.delete(id);
  await del(keyOf(id)).catch(() => undefined);
  const age = Date.now() - handed.timestamp;
  if (age >= 0 && age < ACCEPTED_MS) return handed.room_id;
  refuse('OLD MESSAGE');
  return undefined;
}
