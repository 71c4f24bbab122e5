import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { hashPassword } from '../../../ground/passwords';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { EmailAddress, Moment, PersonName } from './fields';
import { Password } from './passwords';

const Person = z.object({
  name: PersonName,
  email: EmailAddress,
  gdpr_consent_date: Moment.nullish(),
});
export type NewPerson = z.infer<typeof Person>;
const WithPassword = Person.extend({ password: Password });
/** The first administrator of a company that a reseller makes: a mail asks them to choose a password. */
export const Invited = Person.pick({ name: true, email: true });

const VOUCHED = 'vouched for';
interface Vouched {
  email: string;
  key: string;
}

/** The word of an outside provider that an address is somebody's: good for signing up in this browser. */
export const vouchFor = ({ tokens }: Service, { session }: FastifyRequest, email: string) =>
  tokens.sign(VOUCHED, { email: email.toLowerCase(), key: session.key } satisfies Vouched, 24 * 3600);

/** Who signs up: with a password of their own, or vouched for by an outside provider, which they sign in with later too. */
export async function readNewPerson({ tokens }: Service, { body, session }: FastifyRequest, fields = body) {
  const { auth_token: token } = Object(body) as { auth_token?: unknown };
  if (!token) {
    const { password, ...person } = WithPassword.parse(fields);
    return { person, password: await hashPassword(password), isVouchedFor: false };
  }
  const person = Person.parse(fields);
  const vouched = tokens.read<Vouched>(VOUCHED, token);
  if (vouched?.key !== session.key || vouched.email !== person.email.toLowerCase())
    throw new Refusal(422, { auth_token: ['Too much time has passed. Please begin the sign-up again.'] });
  return { person, password: undefined, isVouchedFor: true };
}
