import type { Outcome } from '@/core/requests';
import type { MessageId } from '@/locales';
import { askFirst } from '@/ui/form/askFirst';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEdited } from '@/ui/form/useEdited';
import type { Saving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';
import './codes.css';

type Props = {
  /** Digits, perhaps in groups. */
  code: string;
  saving: Saving;
  /** Keeps a code that was typed. Without it, codes are only drawn by chance. */
  onChoose?: ((digits: string) => Promise<Outcome>) | undefined;
  /** The first thing wrong with a typed code. */
  check?: (digits: string) => MessageId | undefined;
  /** Draws a new code, once the question was answered. */
  onRenew: () => Promise<Outcome>;
  texts: { label: MessageId; renew: MessageId; title: MessageId; question: MessageId };
  fieldId: string;
};

const digitsOf = (text: string) => text.replace(/\D/g, '');

/** One of the codes by which people come in: typed by its owner, or drawn anew. */
export function CodeForm({ code, saving, onChoose, check, onRenew, texts, fieldId }: Props) {
  const [typed, setTyped] = useEdited(digitsOf(code));
  const fault = check?.(typed);
  if (onChoose)
    return (
      <SavingForm saving={saving} onSave={() => onChoose(typed)} canSave={!fault}>
        <TextField
          id={fieldId}
          fieldClassName="half"
          className="fs-exclude code-form__input"
          label={<Text id={texts.label} />}
          error={fault && <Text id={fault} />}
          inputMode="numeric"
          autoComplete="off"
          value={typed}
          onChange={({ target }) => {
            saving.setNotice(undefined);
            setTyped(digitsOf(target.value));
          }}
        />
      </SavingForm>
    );
  const confirm = () =>
    askFirst({
      title: <Text id={texts.title} />,
      children: <Text id={texts.question} />,
      confirm: <Text id={texts.renew} />,
      cancel: <Text id="buttons.cancel" />,
    });
  return (
    <SavingForm saving={saving} onSave={onRenew} confirm={confirm} saveText={texts.renew}>
      <p className="title fs-exclude code-form__code">{code}</p>
    </SavingForm>
  );
}
