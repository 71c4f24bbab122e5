/*
 * Provides the consent checkbox and the notice for a form that was sent without it. The texts key
 * selects both the legal links and the text ids, so a form should give the same key to both. The
 * box keeps no state of its own: the form owns the date.
 */
import type { ReactNode } from 'react';
import { type ConsentTexts, useLegalLinks } from '@/ui/brand/useLegalLinks';
import { Checkbox } from '@/ui/form/Checkbox';
import { useFaultAt } from '@/ui/form/FormFault';
import type { FormNotice } from '@/ui/form/GuidedForm';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

/** What a form says that was sent without the consent. */
export function useConsentNotice(texts: ConsentTexts): FormNotice {
  const { terms, privacy } = useLegalLinks(texts);
  const values = { terms_title: terms.title, privacy_title: privacy.title };
  return { content: { id: `${texts}.must_accept`, values } };
}

type Props = {
  texts: ConsentTexts;
  /** When the box was ticked; null while it isn't. */
  date: Date | null;
  /**
   * Ticking hands over the present moment and unticking null, so a box ticked again gets a new
   * date.
   */
  onChange: (date: Date | null) => void;
};

/** Whoever opens an account agrees to the brand's terms and its privacy policy. */
export function ConsentBox({ texts, date, onChange }: Props) {
  const links = useLegalLinks(texts);
  // While there is a fault, the error class, the aria attributes and the note appear together, so
  // aria-describedby never points to an absent note.
  const fault = useFaultAt('consent');
  // Opens in a new tab, so the half-filled form stays where it is.
  const link = ({ url, title }: { url: string; title: string }): ReactNode => (
    <ExternalLink href={url} target="_blank">
      {title}
    </ExternalLink>
  );
  return (
    <div className={fault ? 'field field--error' : 'field'}>
      <Checkbox
        id="consent"
        className="consent-box"
        checked={date !== null}
        onChange={({ target }) => onChange(target.checked ? new Date() : null)}
        aria-invalid={fault ? true : undefined}
        aria-describedby={fault ? 'consent-note' : undefined}
      >
        <span>
          <Text
            id={`${texts}.read_and_agree`}
            values={{ terms: link(links.terms), privacy: link(links.privacy) }}
          />
        </span>
      </Checkbox>
      {fault && (
        <span className="field__note" id="consent-note" role="alert">
          {fault}
        </span>
      )}
    </div>
  );
}
