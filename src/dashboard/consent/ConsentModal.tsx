/*
 * Holds people at a consent dialog until their answer is stored. Ticking the box records a date,
 * and the button hands that date to submitConsent. A press without a tick, or an outcome with an
 * error, sets a fault that opens the alert. Success closes nothing here, so the parent has to stop
 * drawing the dialog.
 */
import { type ReactNode, useState } from 'react';
import type { Outcome } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { useLegalLinks } from '@/ui/brand/useLegalLinks';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { useSite } from '@/ui/contexts';
import { Checkbox } from '@/ui/form/Checkbox';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Modal, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';

/**
 * Why the last press led nowhere: the box was empty, or the service answered with an error.
 */
type Fault = 'unticked' | 'unsaved';

/** Where the brand helps with questions. */
function useSupportLink() {
  // An empty setting counts as none, since || also passes over empty text. Address and title fall
  // back separately.
  const { info = {} } = useSite();
  const say = useMessage();
  return {
    url: info.customer_support_url || say('consent_modal.body.default_customer_support_url'),
    title: info.customer_support_title || say('consent_modal.body.default_customer_support_title'),
  };
}

/**
 * Asks for consent to the terms and the privacy policy. It has no way out but yes, and stays until the service has
 * stored the answer: the frame draws it for as long as the account has none.
 */
export function ConsentModal({ submitConsent }: { submitConsent: (date: Date) => Promise<Outcome> }) {
  const pages = { ...useLegalLinks('sign_up_form'), support: useSupportLink() };
  // Serves as the tick as well: undefined means unticked. It is the moment of ticking, not of
  // pressing the button, and ticking anew renews it.
  const [date, setDate] = useState<Date>();
  const [fault, setFault] = useState<Fault>();
  const [isSaving, setSaving] = useState(false);
  const link = ({ url, title }: { url: string; title: string }): ReactNode => (
    <ExternalLink href={url} target="_blank">
      {title}
    </ExternalLink>
  );
  // Built once, because the message and the checkbox label both take them.
  const links = { terms: link(pages.terms), privacy: link(pages.privacy), support: link(pages.support) };
  const go = async () => {
    // Takes away the fault of an earlier try before a new one starts, or reports the missing tick.
    setFault(date ? undefined : 'unticked');
    if (!date) return;
    setSaving(true);
    const { error } = await submitConsent(date);
    setSaving(false);
    if (error !== undefined) setFault('unsaved');
  };
  // The modal gets no onClose, unlike dialogs that may be dismissed.
  return (
    <Modal size="small">
      <ModalHeader>
        <ModalTitle>
          <Text id="consent_modal.header.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        <Alert
          type="error"
          open={fault !== undefined}
          closable
          onClosed={() => setFault(undefined)}
          message={
            fault === 'unsaved' ? (
              <Text id="errors.consent_modal.consent" />
            ) : (
              <Text
                id="sign_up_form.must_accept"
                values={{ terms_title: pages.terms.title, privacy_title: pages.privacy.title }}
              />
            )
          }
        />
        <p>
          <Text id="consent_modal.body.message" values={links} />
        </p>
        <Checkbox
          id="consent"
          checked={date !== undefined}
          onChange={({ target }) => setDate(target.checked ? new Date() : undefined)}
        >
          <span>
            <Text id="sign_up_form.read_and_agree" values={links} />
          </span>
        </Checkbox>
      </ModalBody>
      <ModalFooter toolbarStyle="block">
        <LoadingButton
          type="button"
          text={<Text id="consent_modal.body.continue_button" />}
          loading={isSaving}
          onClick={() => void go()}
        />
      </ModalFooter>
    </Modal>
  );
}
