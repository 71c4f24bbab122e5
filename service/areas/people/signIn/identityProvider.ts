/*
 * Serves the sign-in page of a company's identity provider and takes the form it sends. The page
 * to land on travels in a signed hidden field: the GET puts it in, the POST reads it back under
 * the same purpose. A wrong password shows the form again with a newly signed field; a right one
 * opens the account and redirects.
 */
import type { FastifyReply, FastifyRequest } from 'fastify';
import { z } from 'zod';
import { pathInside } from '../../../../src/core/validation/pathInside';
import { passwordMatches } from '../../../ground/passwords';
import { readState, signState, takePlainForms } from '../../../ground/plainForms';
import { escaped, plainPage } from '../../../ground/plainPage';
import type { Service } from '../../../ground/service';
import { languageOf } from '../../../mails';
import { languageAsked, refusalIn } from '../../../refusals';
import { findCompany } from '../organizations/Company';
import { splitHost } from '../site/addresses';
import { accountsHere } from './accountsHere';
import { openAccount } from './openAccount';
import { countPasswordTry } from './passwordTries';

const Form = z.object({ email: z.string(), password: z.string() });
const PATH = '/auth/openid_connect';
const PURPOSE = 'single sign-on';

/**
 * Stands where a company has its identity provider. It knows the same people by the same passwords, on a page of
 * its own, and sends them back signed in.
 */
export function serveIdentityProvider(service: Service): void {
  const { http, data, sessions } = service;

  // showForm is defined further down, which works because this handler runs only once requests
  // come in. A landing address that pathInside doesn't accept becomes the start page.
  http.get<{ Querystring: { landing_url?: string } }>(PATH, { config: { page: true } }, (request, reply) => {
    sessions.open(request, reply);
    return showForm(request, reply, pathInside(request.query.landing_url) ?? '/');
  });

  const showForm = (request: FastifyRequest, reply: FastifyReply, landing: string, fault = '') => {
    const { host } = request;
    const language = languageOf(service, languageAsked(data, request));
    const say = (text: string) => refusalIn(data, language, text);
    const cancelled = say('The sign-in was cancelled.');
    const words = {
      email: say('Email address'),
      password: say('Password'),
      submit: say('Sign in'),
      cancel: say('Cancel'),
    };
    // Can be empty, as the page also opens at addresses without a provider; the title then speaks
    // of "your company".
    const provider = splitHost(data, host).company.openid_provider;
    return plainPage(
      reply,
      provider ? say(`Sign in with ${provider}`) : say('Sign in with your company'),
      `    ${fault && `<p role="alert">${escaped(fault)}</p>`}
    <form method="post" action="${PATH}">
      <input type="hidden" name="state" value="${escaped(signState(service, request, PURPOSE, { landing }, 3600))}" />
      <label>${words.email} <input name="email" type="email" autocomplete="username" required autofocus /></label>
      <label>${words.password} <input name="password" type="password" autocomplete="current-password" required /></label>
      <button>${words.submit}</button>
    </form>
    <p><a href="/login?errors=${encodeURIComponent(cancelled)}">${words.cancel}</a></p>`,
      { language },
    );
  };

  takePlainForms(http, (scope) => {
    // A plain HTML form can't send the token header, so that check is off and the signed state is
    // read instead.
    scope.post(PATH, { config: { csrf: false } }, async (request, reply) => {
      const { email, password } = Form.parse(request.body);
      const { landing } = readState<{ landing: string }>(service, request, PURPOSE);
      // Counted before the password is compared, so that failures add up; the function it returns
      // takes this back after a success.
      const forgetTries = countPasswordTry(service, request, email);
      // accountsHere puts the account of this host's company first, so that one wins if its
      // company has a provider. Only this account is tried, and people whose companies have no
      // provider aren't found.
      const account = accountsHere(data, request, email).find(
        ({ organization_id }) => findCompany(service, organization_id).openid_provider,
      );
      // The comparison also runs without an account, so an unknown address takes as long as a
      // wrong password and gets the same words.
      if (!(await passwordMatches(password, account?.password_hash)) || !account)
        return showForm(request, reply.status(401), landing, 'The email address or password is not correct.');
      forgetTries();
      openAccount(service, request, reply, account);
      // Tells /current_session that this sign-in came through an identity provider.
      request.session.sso = true;
      // 303 makes the browser fetch the landing page with GET instead of posting the form again.
      return reply.redirect(landing, 303);
    });
  });
}
