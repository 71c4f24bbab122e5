import { useState } from 'react';
import { Platform } from '@/core/platform';
import { DropZone } from '@/ui/drop/DropZone';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';
import { ContactActions } from '../contacts/ContactActions';
import type { Imported } from '../contacts/ContactAPI';

type Props = {
  kind: 'csv' | 'vcard';
  id?: string;
  /** Called at the end; with nothing when it failed, which the store tells. */
  onDone?: (imported: Imported | undefined) => void;
};

const EXAMPLE = '/examples/contacts.csv';

const Note = () =>
  // The phone shell has no place to put a file.
  Platform.isPhoneShell() ? (
    <Text id="address_book.csv.description_no_download" />
  ) : (
    <Text
      id="address_book.csv.description"
      values={{
        exampleTemplate: (
          <ExternalLink href={EXAMPLE} download>
            <Text id="address_book.csv.example_template" />
          </ExternalLink>
        ),
      }}
    />
  );

/** Takes a file of people. The address book says what it can't read. */
export function ContactUpload({ kind, id, onDone }: Props) {
  const [isLoading, setLoading] = useState(false);
  async function upload(file: File | undefined) {
    if (!file) return;
    setLoading(true);
    const { data } = await ContactActions[kind === 'csv' ? 'importCsv' : 'importVcard'](file);
    setLoading(false);
    onDone?.(data);
  }
  return (
    <DropZone
      id={id}
      icon="upload"
      title={<Text id={`address_book.${kind}.drop_here`} />}
      note={kind === 'csv' ? <Note /> : <Text id="address_book.vcard.accepts_files" />}
      loading={isLoading}
      onDrop={([file]) => void upload(file)}
    />
  );
}
