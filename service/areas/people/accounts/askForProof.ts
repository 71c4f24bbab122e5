import type { Service } from '../../../ground/service';
import { wordsFor } from '../../../mails';
import { linkTo } from '../site/addresses';
import type { Account } from './Account';
import { mailedLink } from './provedAddress';

const DAY = 24 * 3600;

/** Mails somebody a link that shows that their address is theirs. Anybody can type it: its owner gets few of these. */
export function askForProof(service: Service, account: Account): void {
  const { email, name } = account.person;
  if (!service.limits.take(`links to prove ${email.toLowerCase()}`, 1, 5, DAY)) return;
  const words = wordsFor(service, account);
  const link = mailedLink(service, linkTo(service, '/conf'), email);
  service.mailbox.send({
    to: email,
    subject: words.confirmAddress,
    text: `${words.hello(name)}\n\n${words.openToConfirm(link)}`,
  });
}
