/*
 * Adds a greeting in two steps: a dropped sound file is uploaded at once and yields an address,
 * and saving then creates the greeting from that address and the chosen locale. The address also
 * feeds the player, so what is heard is what will be saved. Messages about the upload go through
 * the form's own notice. Saving is held back while an upload runs, and leads to the list
 * afterwards.
 */
import { useState } from 'react';
import { DIAL_IN_NUMBER_LOCALES } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { DropZone } from '@/ui/drop/DropZone';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { companyIdInView } from '../company/companyInView';
import { PromptActions, uploadGreeting } from './greetings';
import { PromptLocaleActions } from './PromptLocaleStore';
import '../frame/console-form.css';
import './greetings.css';

/**
 * Lower case, because upload compares them with the lowered file name: Hello.WAV passes, hello.ogg
 * is refused.
 */
const SOUNDS = ['.mp3', '.wav'];
const toList = () => RequestHelper.navigate(AdminUrls.buildCompanyUrl('/greetings'));

/** Takes a recording of the company's greeting, and lets it be heard before it is in use. */
export function AddGreetingPage() {
  const saving = useSaving();
  const { setNotice } = saving;
  const [locale, setLocale] = useState<string>(DIAL_IN_NUMBER_LOCALES[0]);
  const [url, setUrl] = useState('');
  // Blocks saving as well, which would otherwise send whatever address was there before this
  // upload.
  const [isUploading, setUploading] = useState(false);
  const organization_id = companyIdInView()!;

  async function upload(file: File) {
    // Judged by the ending before anything is sent; a refused file leaves an earlier recording in
    // place.
    if (!SOUNDS.some((ending) => file.name.toLowerCase().endsWith(ending)))
      return setNotice({ content: 'add_greeting.file_no_support' });
    // Clears the message about an earlier file, so it doesn't stand beside the new upload.
    setNotice(undefined);
    setUploading(true);
    const { data, error } = await uploadGreeting(organization_id, file);
    setUploading(false);
    // After a failure url isn't touched, so an earlier recording can still be heard and saved.
    if (error) setNotice({ content: error });
    else setUrl(data ?? '');
  }
  // Fetches the locales again only after a success and doesn't wait for them, so the form gets its
  // outcome without that delay.
  async function save() {
    const greeting = { url, locale, name: 'greeting_plus_enter_conf', organization_id };
    const outcome = await PromptActions.create(greeting);
    // The forms of hosts offer it.
    if (!outcome.error) void PromptLocaleActions.getAll(organization_id);
    return outcome;
  }

  return (
    <div className="console-form">
      <PageHead title={<Text id="add_greeting.title" />} />
      <SavingForm saving={saving} onSave={save} onSaved={toList} canSave={!isUploading} back={toList}>
        <Field id="locale" label={<Text id="add_greeting.locale" />}>
          {(control) => (
            <NativeSelect {...control} value={locale} onChange={({ target }) => setLocale(target.value)}>
              {DIAL_IN_NUMBER_LOCALES.map((each) => (
                <option key={each}>{each}</option>
              ))}
            </NativeSelect>
          )}
        </Field>
        <div className="field">
          <span className="field__label">
            <Text id="add_greeting.file" />
          </span>
          <DropZone
            id="file"
            icon="file"
            title={<Text id="add_greeting.drop" />}
            loading={isUploading}
            multiple
            onDrop={(files) => void upload(files.at(-1)!)}
          />
        </div>
        {url && (
          // biome-ignore lint/a11y/useMediaCaption: whoever adds it knows what it says
          <audio className="greeting" controls src={url}>
            <Text id="add_greeting.browser_no_support" />
          </audio>
        )}
      </SavingForm>
    </div>
  );
}
