/*
 * Mails the meeting's organizer a link to its summary page, in the words that wordsFor picks for
 * them, after three checks that each end it silently.
 */
import { EmailKind } from '../../../../src/core/constants/accounts';
import type { Service } from '../../../ground/service';
import { wordsFor } from '../../../mails';
import type { Meeting } from '../../calls/meetings/Meeting';
import { getsMail } from '../../people/accounts/mailShare';
import { findAccount } from '../../people/accounts/rights';
import { linkTo } from '../../people/site/addresses';

/** Tells the host that everything said is written down, unless they don't want such mails. */
export function sendTranscript(service: Service, { id, organizer_id, subject }: Meeting): void {
  const host = findAccount(service.data, organizer_id);
  // Where the settings hold no map of disabled kinds, nothing is disabled and the mail goes out.
  if (!host || host.conference_call_settings.disabled_email_types?.[EmailKind.TRANSCRIPTIONS]) return;
  // A second condition, apart from the host's own choice of kinds.
  if (!getsMail(service, host)) return;
  const words = wordsFor(service, host);
  service.mailbox.send({
    to: host.person.email,
    subject: words.transcriptOf(subject),
    text: [words.hello(host.person.name), words.transcriptIsThere(linkTo(service, `/summary/${id}`))].join(
      '\n\n',
    ),
  });
}
