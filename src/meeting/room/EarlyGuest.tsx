import { useCallback, useEffect, useState } from 'react';
import { Paths } from '@/core/constants';
import { QueryString, RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { useCallPage } from './callPage';
import type { EarlyInvitation } from './EarlyInvitation';
import { NotOpenDoor } from './NotOpenDoor';

const LOOK_AGAIN_MS = 20_000;

/** Without the key in the address, the room opens. */
function goIn(): void {
  const { history } = RequestHelper;
  QueryString.parseAndRemove(history.location, ['invitation'], history);
}

/**
 * Waits with whoever was invited to a host's own room and is early. Opening the room itself would lead them to whatever
 * is there now; they may go there, but needn't.
 */
export function EarlyGuest({ invitation }: { invitation: string }) {
  useCallPage();
  const [awaited, setAwaited] = useState<EarlyInvitation['awaited']>(null);
  const look = useCallback(
    () => RequestHelper.getJSON<EarlyInvitation>(`/conf/invitations/${encodeURIComponent(invitation)}`),
    [invitation],
  );
  useEffect(() => {
    let isThere = true;
    const hear = (answer: EarlyInvitation) => {
      if (!isThere) return;
      setAwaited(answer.awaited);
      if (!answer.awaited) goIn();
    };
    // nobody is kept from the room by a key that can't be read; who waits already goes on waiting
    look().then(hear, () => isThere && goIn());
    const timer = setInterval(() => look().then(hear, () => {}), LOOK_AGAIN_MS);
    return () => {
      isThere = false;
      clearInterval(timer);
    };
  }, [look]);

  if (!awaited) return <Loading centered />;
  const { subject, start_time, organizer: name, organizer_picture_url: picture } = awaited;
  return (
    <>
      <title>{subject}</title>
      <NotOpenDoor subject={subject} start={start_time} host={{ name, picture }}>
        <p>
          <Button look="tertiary" onClick={goIn}>
            <Text id="meeting_not_open.go_in" values={{ organizer: name }} />
          </Button>
        </p>
        <p>
          <ExternalLink href={Paths.CONNECTION_TEST} target="_blank">
            <Text id="login_signup.footer.connection_test" />
          </ExternalLink>
        </p>
      </NotOpenDoor>
    </>
  );
}
