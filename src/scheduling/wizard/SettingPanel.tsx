import { type ReactNode, useState } from 'react';
import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { Text, useMessage } from '@/ui/text';

type Props = {
  title: MessageId;
  close: () => void;
  /** Answers what is wrong; nothing closes the panel. Without it, each change counts at once. */
  onSave?: () => MessageId | undefined;
  /** The field that an error is about. */
  at?: string;
  canSave?: boolean;
  children: ReactNode;
};

/** A setting, open in the place of the list from which it came. */
export function SettingPanel({ title, close, onSave, at, canSave = true, children }: Props) {
  const say = useMessage();
  const [notice, setNotice] = useState<FormNotice>();
  const save = () => {
    const error = onSave?.();
    if (error) setNotice({ content: error, ...(at && { at }) });
    else close();
  };
  return (
    <GuidedForm className="plan__setting" notice={notice} onNotice={setNotice} onSubmit={save}>
      <Button type="submit" size="large" block disabled={!canSave}>
        <Text id={onSave ? 'buttons.save' : 'buttons.done'} />
      </Button>
      <h2 className="plan__name">
        <IconButton
          icon="chevron-left"
          label={say('buttons.back')}
          size="small"
          // the line that was pressed has given way to this panel
          autoFocus
          onClick={close}
        />
        <Text id={title} />
      </h2>
      {children}
    </GuidedForm>
  );
}
