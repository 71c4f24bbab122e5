/*
 * Signs people in with a six-digit code mailed to their address, on pages that stand in for a
 * provider's own. A GET shows the form for the address, a first POST mails the code, and a second
 * one checks it and passes the proved address to goOn, which opens an account or leads to the
 * password or sign-up form. Between the steps the visit travels in the form's signed state, and
 * the presence of `mac` tells which step a POST belongs to.
 */
import { randomInt } from 'node:crypto';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { z } from 'zod';
import { pathInside } from '../../../../src/core/validation/pathInside';
import { readState, signState, takePlainForms } from '../../../ground/plainForms';
import { escaped, plainPage } from '../../../ground/plainPage';
import type { Service } from '../../../ground/service';
import { same } from '../../../ground/Tokens';
import { languageOf, wordsFor } from '../../../mails';
import { languageAsked, refusalIn } from '../../../refusals';
import type { Account } from '../accounts/Account';
import { EmailAddress } from '../accounts/fields';
import { findByEmail } from '../accounts/findByEmail';
import { ownsAddress, proveAddress } from '../accounts/provedAddress';
import { vouchFor } from '../accounts/readNewPerson';
import { findCompany } from '../organizations/Company';
import { siteFacts } from '../site/Site';
import { accountsHere } from './accountsHere';
import { elsewhere } from './elsewhere';
import { openAccount } from './openAccount';
import { isKnownHere } from './passwordTries';

/**
 * The keys are both the names accepted in LOGIN_PROVIDERS and the last part of the path; the
 * values are what people read.
 */
const PROVIDERS = { google: 'Google', facebook: 'Facebook' };
type Provider = keyof typeof PROVIDERS;

const PURPOSE = 'outside provider';
const WIZARD = '/sign-up';
/**
 * Two units: MINUTES counts minutes and is converted where it is used, HOUR is in seconds.
 */
const [MINUTES, HOUR] = [10, 3600];

/** What somebody came for. */
interface Visit {
  provider: Provider;
  /** The address to which people go on afterwards. */
  landing: string;
  /** Whether an account may be opened on the way. */
  isSignUp: boolean;
}
/** What they have typed, and what recognises the code that went there. */
interface Sent extends Visit {
  email: string;
  /**
   * The end in milliseconds, a dot, and the MAC over address, end and code. The page carries this
   * instead of the code, which has to come from the mail.
   */
  mac: string;
}

/** The client's form that they came from, with the place that they wanted. */
function backTo({ landing, isSignUp }: Visit, more: Record<string, string>): string {
  // Whoever came from the company form goes back to that form itself, so it needs no redirectTo.
  // For a sign-up with landing '/conf/chat' the result is '/login/sign-up' with redirectTo set to
  // that path.
  const isFromWizard = isSignUp && landing === WIZARD;
  const query = new URLSearchParams(more);
  if (!isFromWizard && landing !== '/') query.set('redirectTo', landing);
  return `${isFromWizard ? WIZARD : isSignUp ? '/login/sign-up' : '/login/login'}?${query}`;
}

/**
 * Stands where outside identity providers would: those that `LOGIN_PROVIDERS` names. They would know people by a sign-in of
 * their own. Here a mailed code shows that an address is theirs, so that nobody comes in as somebody else.
 */
export function serveOutsideProviders(service: Service): void {
  const { http, data, tokens, sessions, limits, mailbox } = service;
  // 'Google, facebook' gives both names. An unset variable gives one empty name, which matches no
  // provider, so no route is served.
  const wanted = (process.env.LOGIN_PROVIDERS ?? '').toLowerCase().split(/[\s,]+/);
  const providers = (Object.keys(PROVIDERS) as Provider[]).filter((provider) => wanted.includes(provider));
  siteFacts.of(service).add(() => ({
    auth_google: providers.includes('google'),
    auth_facebook: providers.includes('facebook'),
  }));

  const sayTo = (request: FastifyRequest) => (text: string) =>
    refusalIn(data, languageAsked(data, request), text);

  // Shows the code field for a visit with a `mac`, else the address field. `fault` comes in
  // untranslated and is translated here. After a wrong code the same `mac` is signed again, so
  // neither its ten minutes nor its count of tries starts anew.
  function showForm(request: FastifyRequest, reply: FastifyReply, visit: Visit | Sent, fault = '') {
    const say = sayTo(request);
    const words = {
      email: say('Email address'),
      code: say('Security code'),
      submit: say('Continue'),
      cancel: say('Cancel'),
    };
    const sent = 'mac' in visit && say(`We have sent a code to ${visit.email}.`);
    const fields = sent
      ? `<p>${escaped(sent)}</p>
      <label>${words.code} <input name="code" inputmode="numeric" autocomplete="one-time-code" required autofocus /></label>`
      : `<label>${words.email} <input name="email" type="email" autocomplete="email" required autofocus /></label>`;
    const cancelled = backTo(visit, { errors: say('The sign-in was cancelled.') });
    return plainPage(
      reply,
      say(`Sign in with ${PROVIDERS[visit.provider]}`),
      `    ${fault && `<p role="alert">${escaped(say(fault))}</p>`}
    <form method="post" action="/auth/${visit.provider}">
      <input type="hidden" name="state" value="${escaped(signState(service, request, PURPOSE, visit, HOUR))}" />
      ${fields}
      <button>${words.submit}</button>
    </form>
    <p><a href="${escaped(cancelled)}">${words.cancel}</a></p>`,
      { language: languageOf(service, languageAsked(data, request)) },
    );
  }

  // Both limits are counted before the mail goes out, so a refused request sends nothing.
  function sendCode(request: FastifyRequest, visit: Visit, email: string): Sent {
    limits.count(`codes of providers from ${request.ip}`, 30, HOUR);
    // strangers who ask for codes in somebody's name use up none of theirs
    const place = isKnownHere(service, request, email) ? 'at home' : 'elsewhere';
    // In lower case, so that other spellings of one address share a single count of ten an hour.
    limits.count(`codes of providers to ${email.toLowerCase()} ${place}`, 10, HOUR);
    // The upper bound is exclusive, so the number lies between 0 and 999999; 42 becomes '000042'.
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    const words = wordsFor(service, { language: languageAsked(data, request) });
    mailbox.send({
      to: email,
      subject: words.securityCode(code),
      text: words.enterProviderCode(PROVIDERS[visit.provider], code, MINUTES),
    });
    const end = Date.now() + MINUTES * 60_000;
    return { ...visit, email, mac: `${end}.${macOf(email, end, code)}` };
  }
  // Address and end are part of the MAC, so a code is good for neither another address nor a later
  // end.
  const macOf = (email: string, end: number, code: string) =>
    tokens.mac('code of a provider', `${email}:${end}:${code}`);

  function isRight({ email, mac }: Sent, code: string): boolean {
    // Missing parts become empty, and Number('') is 0, which has long expired.
    const [end = '', expected = ''] = mac.split('.');
    // Counted per mailed code and before the comparison: a sixth try is refused even with the
    // right code. A newly mailed code has a count of its own.
    limits.count(`code of a provider ${expected}`, 5, MINUTES * 60);
    // Spaces are dropped, so '123 456' passes for '123456'.
    return Number(end) > Date.now() && same(expected, macOf(email, Number(end), code.replace(/\s/g, '')));
  }

  /** The provider's word is given: into the account of this address, or on to a new one. */
  function goOn(request: FastifyRequest, reply: FastifyReply, visit: Visit, email: string) {
    // After 303 the browser fetches the next page by GET instead of repeating the POST.
    const leadTo = (path: string) => reply.redirect(path, 303);
    // Only an account whose address is proved opens without a password; the first one found is
    // taken.
    const own = accountsHere(data, request, email).find((one) => ownsAddress(one, one.organization_id));
    if (own) {
      const form = elsewhere(service, request, own);
      // The page's form may lead to no other host by itself.
      if (form) return showCompany(request, reply, own, form);
      openAccount(service, request, reply, own);
      proveAddress(service, own, email);
      // Somebody who has an account already is not sent back to the form for a new company.
      return leadTo(visit.landing === WIZARD ? '/' : visit.landing);
    }
    // Whoever signed up before anybody vouched for them may have been somebody else: their password decides.
    const isTyped = findByEmail(data, email).length > 0;
    // An account with this address exists, but none with it proved. Signing in then needs the
    // password; so does signing up in a browser that knows the account. Elsewhere a sign-up goes
    // on to a new account.
    if (isTyped && (!visit.isSignUp || isKnownHere(service, request, email))) {
      // The login passes this session to proveByEarlierLink once the password was right, which is
      // why later visits need none.
      request.session.mailedTo = email;
      const why = `Enter your password once. From then on, ${PROVIDERS[visit.provider]} is enough.`;
      return leadTo(backTo({ ...visit, isSignUp: false }, { email, errors: sayTo(request)(why) }));
    }
    if (!visit.isSignUp) return leadTo(backTo(visit, { email, notFound: '1' }));
    // The sign-up form hands this word back; it holds for this address in this browser.
    return leadTo(backTo(visit, { email, auth_token: vouchFor(service, request, email) }));
  }

  function showCompany(request: FastifyRequest, reply: FastifyReply, account: Account, form: string) {
    const { name } = findCompany(service, account.organization_id);
    return plainPage(
      reply,
      sayTo(request)('Sign in with your company'),
      `    <p><a href="${escaped(form)}">${escaped(name)}</a></p>`,
      { language: languageOf(service, languageAsked(data, request)) },
    );
  }

  for (const provider of providers) {
    const path = `/auth/${provider}`;
    http.get<{ Querystring: { landing_url?: string; signup?: string } }>(
      path,
      { config: { page: true } },
      (request, reply) => {
        sessions.open(request, reply);
        // Any non-empty `signup` makes the visit a sign-up.
        const { landing_url, signup } = request.query;
        return showForm(request, reply, {
          provider,
          landing: pathInside(landing_url) ?? '/',
          isSignUp: Boolean(signup),
        });
      },
    );
    takePlainForms(http, (scope) => {
      scope.post(path, { config: { csrf: false } }, (request, reply) => {
        // The provider and the step come from the state, not from the path or the other fields.
        const visit = readState<Visit | Sent>(service, request, PURPOSE);
        if (!('mac' in visit)) {
          // Object() turns a missing body into an empty object, which ends in the 422 form below
          // instead of an exception.
          const email = EmailAddress.safeParse(Object(request.body).email);
          if (email.success) return showForm(request, reply, sendCode(request, visit, email.data));
          return showForm(request, reply.status(422), visit, email.error.issues[0]?.message);
        }
        const { code } = z.object({ code: z.string() }).parse(request.body);
        if (!isRight(visit, code))
          return showForm(request, reply.status(401), visit, 'The code is wrong or has expired.');
        // Address and `mac` are taken off, so goOn gets a plain visit.
        const { email, mac: _, ...came } = visit;
        service.save();
        return goOn(request, reply, came, email);
      });
    });
  }
}
