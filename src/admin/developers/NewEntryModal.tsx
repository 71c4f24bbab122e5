import { useState } from 'react';
import type { Outcome } from '@/core/requests';
import type { MessageId } from '@/locales';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { Modal, ModalActions, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

type Props = {
  title: MessageId;
  description: MessageId;
  /** What the service calls the field, so that what is wrong stands at it. */
  name: string;
  label: MessageId;
  /** The message once the entry stands in its list. */
  success: MessageId;
  onSave: (value: string) => Promise<Outcome>;
};

/** Asks for the one thing that a new entry needs, and stays open until the service has taken it. */
export function NewEntryModal({ title, description, name, label, success, onSave }: Props) {
  const say = useMessage();
  const saving = useSaving();
  const [close] = useState(ModalActions.closer);
  const save = async (entries: FormData): Promise<Outcome> => {
    const value = String(entries.get(name)).trim();
    if (value) return onSave(value);
    return { error: { message: say('errors.validation.required.name'), field: name } };
  };
  return (
    <Modal size="xsmall" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id={title} />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <SavingForm
          saving={saving}
          saveText="buttons.add"
          onSave={save}
          onSaved={() => {
            close();
            Toasts.success(say(success));
          }}
          back={ModalActions.hide}
          backText="buttons.cancel"
        >
          <TextField
            id={name}
            name={name}
            label={<Text id={label} />}
            note={<Text id={description} />}
            autoComplete="off"
            spellCheck={false}
          />
        </SavingForm>
      </ModalBody>
    </Modal>
  );
}
