import type { Service } from '../../../ground/service';
import type { Meeting } from './Meeting';

const MONTH = 30 * 24 * 3600;
type Tokens = Pick<Service, 'tokens'>;

/** Makes the person who opens the meeting with it a moderator ("moderatorToken" in the address). */
export const moderatorKey = ({ tokens }: Tokens, { id }: Meeting) => tokens.sign('moderator', id, MONTH);
/**
 * Lets its holder in without passcode and waiting room ("joinToken" in the address). With a telephone, they are the
 * person who is in the meeting by it already.
 */
export const joinKey = ({ tokens }: Tokens, { id }: Meeting, telephone: number | null = null) =>
  tokens.sign('join', [id, telephone], MONTH);

export const opensAsModerator = ({ tokens }: Tokens, { id }: Meeting, key: unknown) =>
  tokens.read<number>('moderator', key) === id;

export function readJoinKey({ tokens }: Tokens, { id }: Meeting, key: unknown) {
  const [meeting, telephone] = tokens.read<[number, number | null]>('join', key) ?? [];
  return meeting === id ? { telephone } : undefined;
}
