/*
 * Imports contacts from a CSV or vCard file, with one panel for both kinds. A complete import
 * reports success and closes the panel; one that left lines out stays open and lists them.
 */
import { useState } from 'react';
import { ContactStore } from '@/addressbook';
import { ContactUpload, LeftOut } from '@/addressbook/import';
import { useStore } from '@/core/dispatcher';
import { Alert } from '@/ui/alert/Alert';
import { FormError, type FormErrorValue } from '@/ui/form/FormError';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { SettingPanel } from '../../wizard/SettingPanel';

type Props = { close: () => void };

/** Brings the people of a file into the address book, where they can be chosen then. */
function Upload({ kind, close }: Props & { kind: 'csv' | 'vcard' }) {
  const [error, setError] = useState<FormErrorValue>();
  const [leftOut, setLeftOut] = useState<readonly string[]>([]);
  const done = (imported: { left_out: readonly string[] } | undefined) => {
    // Set before the early return, so the lines of an earlier file vanish even when there is no
    // result. An error stays in sight then, since only a real result clears it.
    setLeftOut(imported?.left_out ?? []);
    if (!imported) return;
    setError(undefined);
    // Whoever has to mend a line reads which one first.
    if (imported.left_out.length > 0) return;
    Toasts.success(<Text id={`schedule.upload_${kind}.upload_success`} />);
    close();
  };
  // Failures don't come through done but as ERROR events of ContactStore. The null stands where a
  // selector would, as no value is read here.
  useStore(ContactStore, null, { event: 'ERROR', onEvent: (reason) => setError(reason as FormErrorValue) });
  return (
    <SettingPanel title={`schedule.upload_${kind}.title`} close={close}>
      <Alert open={error !== undefined} type="error" message={error && <FormError error={error} />} />
      <LeftOut lines={leftOut} />
      <ContactUpload kind={kind} onDone={done} />
    </SettingPanel>
  );
}
/**
 * The wizard opens a setting with close alone, so the kind has to be fixed beforehand.
 */
export const UploadCsv = (props: Props) => <Upload kind="csv" {...props} />;
export const UploadVcard = (props: Props) => <Upload kind="vcard" {...props} />;
