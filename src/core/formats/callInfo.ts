/*
 * Puts together the text of an invitation from translated messages. An input that is missing turns
 * its block into a falsy value, which is filtered out before the blocks are joined in the order of
 * the array. A show brings its own name and key, and the key then stands in for the access code.
 */
import { Paths } from '@/core/constants';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { sanitizePin } from '@/core/validation';
import type { MessageEnding, MessageId } from '@/locales';

type Say = (id: MessageId, values?: Readonly<Record<string, string | undefined>>) => string;

interface DialInNumber {
  readonly formatted_location_and_country: string;
  readonly international_format: string;
  readonly third_party_rate?: string | null;
}
interface Show {
  readonly name: string;
  readonly original_key: string;
}

/** The text that "copy meeting details" puts on the clipboard. `say` words a message with its values. */
export function formatCallInfoClipboardText(
  say: Say,
  dialInNumbers: readonly DialInNumber[] | null | undefined,
  accessCode: string | null | undefined,
  meetingUrl: string,
  sharedPasscode?: string | null,
  show?: Show | null,
  productName?: string | null,
  sipUri?: string | null,
): string {
  const part = (
    name: MessageEnding<'conference_details.clipboard_text.'>,
    values?: Record<string, string | undefined>,
  ) => say(`conference_details.clipboard_text.${name}`, values);
  // Undefined for a null or empty list, which later drops the one-click line.
  const [first] = dialInNumbers ?? [];
  const code = accessCode ?? '';
  const numbers = (dialInNumbers ?? [])
    .map((number) => {
      const {
        formatted_location_and_country: place,
        international_format: dialled,
        third_party_rate,
      } = number;
      return `${place}: ${dialled} ${third_party_rate ?? ''}\n`;
    })
    .join('');
  // The show's key goes into the link as it is, while an access code passes through `sanitizePin`
  // first.
  const mobileLink =
    first &&
    say('conference_details.mobile_link', {
      number: first.international_format,
      code: show?.original_key ?? sanitizePin(code),
    });
  // A product name wins over a show: with both, the title names the product, though the show's
  // name still heads the text.
  const title = productName
    ? part('product_name', { name: productName })
    : part(show ? 'show_url_title' : 'url_title');

  // Blocks carry their own line breaks, so a dropped one leaves no empty lines behind.
  return [
    show && `${show.name}\n\n`,
    `${title}\n${meetingUrl}\n\n`,
    mobileLink && `${part('one_click_call', { mobileLink })}\n\n`,
    numbers && `${part('numbers_list', { numbers })}\n`,
    show ? part('show_id', { accessCode: show.original_key }) : part('access_code', { accessCode: code }),
    sharedPasscode && `\n${part('shared_passcode', { sharedPasscode })}`,
    Features.enabled('FEATURE_FLAG_FULL_DIALIN_LIST') &&
      `\n\n${part('numbers_link', { url: RequestHelper.getFullUrl(Paths.DIAL_IN_NUMBERS) })}`,
    `\n\n${part('connection_test_link', { url: RequestHelper.getFullUrl(Paths.CONNECTION_TEST) })}`,
    sipUri && Features.enabled('FEATURE_FLAG_SIPGW') && `\n\n${part('sip_uri', { sipURI: sipUri })}`,
  ]
    .filter(Boolean)
    .join('');
}
