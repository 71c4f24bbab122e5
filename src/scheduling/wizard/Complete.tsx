import { Button } from '@/ui/button/Button';
import { Page } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import { useSchedulingForm } from '../details';

/** The meeting is planned, and its guests know. */
export function Complete({ close }: { close: () => void }) {
  const form = useSchedulingForm();
  return (
    <Page className="plan">
      <div className="stack">
        <h1 className="poster fs-exclude">{form.get('translatedSubject')}</h1>
        <p className="lead">{form.get('translatedInvitesSent')}</p>
      </div>
      <aside className="plan__side">
        <Button size="large" block onClick={close}>
          <Text id="buttons.done" />
        </Button>
      </aside>
    </Page>
  );
}
