/*
 * Sends a CSV file of contacts for the company in view, in two stages: choosing a file puts a
 * preview in place of the drop zone, and saving posts it. The file in state decides which of the
 * two is drawn and whether the form can be saved. Picking and replacing go through choose, while a
 * finished upload clears the file directly, so the success notice set in send isn't wiped.
 */
import { useState } from 'react';
import { Platform } from '@/core/platform';
import { RequestHelper, settle } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { DropZone } from '@/ui/drop/DropZone';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { companyIdInView } from '../company/companyInView';
import { CsvFilePreview } from '../users/CsvFilePreview';

const upload = (organization_id: number, file: File) =>
  settle(() => {
    const form = new FormData();
    // The id goes as text beside the file, since form data holds only strings and files.
    form.append('organization_id', String(organization_id));
    form.append('uploaded_file', file);
    return RequestHelper.post<{ readonly count: number }>('/organization_directory', form);
  });

/** Gives all hosts of a company the people of a file as contacts; its beginning is shown before it is sent. */
export function CompanyDirectoryPage() {
  const saving = useSaving();
  const [file, setFile] = useState<File>();
  const [isReplacing, setReplacing] = useState(false);
  const choose = (chosen: File | undefined) => {
    saving.setNotice(undefined);
    setFile(chosen);
    // Without a file this turns true, so replacing brings the drop zone back with isAsked set; a
    // first visit and a finished upload leave it false.
    setReplacing(!chosen);
  };
  const send = async () => {
    if (!file) return undefined;
    // Needs a company in view, whose id is read at the moment of sending.
    const outcome = await upload(companyIdInView()!, file);
    // The test is on the object, not the number, so an answer of { count: 0 } gets its notice too.
    if (outcome.data) {
      const { count } = outcome.data;
      saving.setNotice({
        type: 'success',
        content: { id: 'upload_directory_csv.contacts', values: { count } },
      });
    }
    return outcome;
  };
  return (
    <div className="stack">
      <PageHead title={<Text id="upload_directory_csv.company_directory" />} />
      <p className="page__form quiet">
        <Text id="upload_directory_csv.description" />{' '}
        {!Platform.isPhoneShell() && (
          <a href="/csv_templates/directory.csv" download>
            <Text id="upload_directory_csv.example_file" />
          </a>
        )}
      </p>
      <SavingForm
        saving={saving}
        onSave={send}
        canSave={file !== undefined}
        onSaved={() => setFile(undefined)}
        saveText="buttons.upload"
        actions={
          file && (
            <Button look="tertiary" disabled={saving.isSaving} onClick={() => choose(undefined)}>
              <Text id="upload_directory_csv.replace_file" />
            </Button>
          )
        }
      >
        {file ? (
          <CsvFilePreview file={file} />
        ) : (
          <DropZone
            className="page__form"
            accept=".csv"
            isAsked={isReplacing}
            icon="file"
            title={<Text id="upload_directory_csv.drop_csv_here" />}
            note={<Text id="upload_directory_csv.csv_format_only" />}
            onDrop={([chosen]) => choose(chosen)}
            onRefuse={() => saving.setNotice({ content: 'upload_directory_csv.csv_format_only' })}
          />
        )}
      </SavingForm>
    </div>
  );
}
