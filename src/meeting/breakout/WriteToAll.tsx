/*
 * Sends one line of text from the host to the primary meeting's id, and tells beside the button
 * how that went.
 */
import { type FormEvent, useState } from 'react';
import { ConferenceCall } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { FormError } from '@/ui/form/FormError';
import { useSaving } from '@/ui/form/useSaving';
import { Text, useMessage } from '@/ui/text';
import { BreakoutAdminActions } from './BreakoutAdminActions';

/** A line to everybody, wherever they are. It stands in the chat of each room. */
export function WriteToAll() {
  const say = useMessage();
  const [content, setContent] = useState('');
  const { notice, setNotice, isSaving, save } = useSaving('breakout_admin_modal.sent');
  const send = async (event: FormEvent) => {
    event.preventDefault();
    // The same condition disables the button. Here it also stops a line of nothing but spaces, and
    // a second submit while the first is under way.
    if (!content.trim() || isSaving) return;
    // The field is emptied only after a success, so a line that couldn't be sent stays there for
    // another try.
    if (await save(() => BreakoutAdminActions.writeToAll(ConferenceCall.getPrimaryId(), content)))
      setContent('');
  };
  return (
    <form className="breakouts__write" onSubmit={(event) => void send(event)}>
      <input
        className="field__input"
        aria-label={say('breakout_admin_modal.write')}
        placeholder={say('breakout_admin_modal.write')}
        maxLength={5000}
        value={content}
        onChange={({ target }) => {
          setContent(target.value);
          // The notice is about the line before, so it goes as soon as a new one is typed.
          setNotice(undefined);
        }}
      />
      <Button type="submit" look="tertiary" disabled={!content.trim() || isSaving}>
        <Text id="chat.send" />
      </Button>
      <span className="small quiet" role="status">
        {notice && <FormError error={notice.content} />}
      </span>
    </form>
  );
}
