import { useSite } from '../contexts';
import { useMessage } from '../text';

/** The texts of the sign-up form, or of the wizard that opens a company. */
export type ConsentTexts = 'sign_up_form' | 'sign_up.password';

/** Where the brand's terms and its privacy policy are, and what a sentence calls them. */
export function useLegalLinks(texts: ConsentTexts) {
  const { info = {} } = useSite();
  const say = useMessage();
  return {
    terms: {
      url: info.terms_url || say(`${texts}.default_terms_url`),
      title: info.terms_link_title || say(`${texts}.default_terms_title`),
    },
    privacy: {
      url: info.privacy_url || say(`${texts}.default_privacy_url`),
      title: info.privacy_link_title || say(`${texts}.default_privacy_title`),
    },
  };
}
