import type { Service } from '../../ground/service';
import type { Meeting } from './Meeting';

const MONTH = 30 * 24 * 3600;
type Tokens = Pick<Service, 'tokens'>;

/** Makes whoever opens the meeting with it a moderator ("moderatorToken" in the address). */
export const moderatorKey = ({ tokens }: Tokens, { id }: Meeting) => tokens.sign('moderator', id, MONTH);
/** Lets its holder in without passcode and waiting room ("joinToken" in the address). */
export const joinKey = ({ tokens }: Tokens, { id }: Meeting) => tokens.sign('join', id, MONTH);

export const opens = ({ tokens }: Tokens, purpose: 'moderator' | 'join', { id }: Meeting, key: unknown) =>
  tokens.read<number>(purpose, key) === id;
