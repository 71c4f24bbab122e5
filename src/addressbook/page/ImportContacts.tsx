/*
 * Offers the ways to bring contacts in and shows above them how the last import went. That outcome
 * arrives by two roads: in the query string, when an import page of the service has sent the user
 * back, and as events of ContactStore, when a file was uploaded here. Both end in one Result,
 * which is replaced as a whole, so a success and an error never show together.
 */
import { type ReactNode, useState } from 'react';
import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { QueryString } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Alert } from '@/ui/alert/Alert';
import { buttonClasses } from '@/ui/button/Button';
import { FormError, type FormErrorValue } from '@/ui/form/FormError';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { ContactStore } from '../contacts/ContactStore';
import { ContactUpload, LeftOut } from '../import';

/** What the service's own import pages say when they send people back. */
const FAILURES: Readonly<Record<string, MessageId>> = {
  internal_error: 'address_book.error.internal_error',
  invalid_phone_numbers: 'address_book.error.invalid_phone_numbers',
  not_authorized: 'address_book.error.not_authorized',
  not_connected: 'address_book.error.not_connected',
  timeout: 'address_book.error.timeout',
};

/**
 * Holds either an error, or a count with perhaps the lines that were left out. An empty one shows
 * no message.
 */
type Result = {
  readonly count?: number;
  readonly leftOut?: readonly string[];
  readonly error?: FormErrorValue;
};

function resultOf(search: string): Result {
  const { imported_contacts, import_failed } = QueryString.parse(search) as Record<
    string,
    string | undefined
  >;
  // A failure wins over a count if both are there, and a code without a text of its own gets the
  // general one.
  if (import_failed) return { error: FAILURES[import_failed] ?? 'errors.generic_error' };
  // Only plain digits are taken: '12' gives 12 and '0' gives 0, while '-1', '1.5' or nothing at
  // all gives an empty result instead of a NaN in the message.
  return /^\d+$/.test(imported_contacts ?? '') ? { count: Number(imported_contacts) } : {};
}

const Way = ({ title, children }: { title: MessageId; children: ReactNode }) => (
  <section className="stack">
    <h2 className="strong">
      <Text id={title} />
    </h2>
    {children}
  </section>
);

/** Brings people in from files, and from other address books. */
export function ImportContacts() {
  const { search } = useLocation();
  // The address is read only when the page mounts. A message that was closed therefore stays away,
  // although the query string is still there.
  const [{ count, leftOut = [], error }, setResult] = useState(() => resultOf(search));
  // Each of these needs its own feature. They are reached by plain anchors and not by the router,
  // because those pages belong to the service and load as a whole.
  const outside = useStore(Features, () =>
    (['outlook', 'gmail'] as const).filter((name) =>
      Features.enabled(name === 'outlook' ? 'FEATURE_FLAG_OUTLOOK_IMPORT' : 'FEATURE_FLAG_GMAIL_IMPORT'),
    ),
  );
  // With 0 imported and some left out, only the warning shows, as a success would contradict it.
  // With 0 imported and nobody left out, the success message says 0.
  const onEvent = (imported: number, others: readonly string[]) =>
    setResult({ count: imported, leftOut: others });
  useStore(ContactStore, null, { event: 'IMPORTED_CSV', onEvent });
  useStore(ContactStore, null, { event: 'IMPORTED_VCARD', onEvent });
  useStore(ContactStore, null, {
    event: 'ERROR',
    onEvent: (reason) => setResult({ error: reason as FormErrorValue }),
  });
  // Closing either alert empties the whole result, so the warning about those left out goes with
  // it.
  const clear = () => setResult({});
  return (
    <>
      <PageHead title={<Text id="address_book.import_contacts" />} />
      <div className="page__form stack stack--wide">
        <Alert
          open={count !== undefined && (count > 0 || leftOut.length === 0)}
          type="success"
          message={<Text id="address_book.success" values={{ num: count ?? 0 }} />}
          closable
          onClosed={clear}
        />
        <LeftOut lines={leftOut} />
        <Alert
          open={error !== undefined}
          type="error"
          message={error !== undefined && <FormError error={error} />}
          closable
          onClosed={clear}
        />
        <Way title="address_book.csv.title">
          <ContactUpload kind="csv" />
        </Way>
        <Way title="address_book.vcard.title">
          <ContactUpload kind="vcard" />
        </Way>
        {outside.map((name) => (
          <Way key={name} title={`address_book.${name}.title`}>
            <p className="line">
              <a className={buttonClasses({ look: 'tertiary' })} href={`/contacts/${name}`}>
                <Text id={`address_book.${name}.action`} />
              </a>
            </p>
          </Way>
        ))}
      </div>
    </>
  );
}
