/*
 * Shows the link that a webinar's audience needs. Without registration the address is worked out
 * from the access code during the first render; with it, the server is asked, and the link box
 * appears when the answer is there. A failure puts a retry in place of the whole text.
 */
import { useEffect, useState } from 'react';
import { sendError } from '@/core/errors';
import { isRefusal, RequestHelper } from '@/core/requests';
import { MeetingLinkBox } from '@/meeting/access';
import { Account } from '@/session/account';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Text } from '@/ui/text';

type Props = { id: number; accessCode: string; requireRegistration: boolean };

/** Where the audience of a webinar registers, or watches at once. */
export function VisitorsLink({ id, accessCode, requireRegistration }: Props) {
  const [url, setUrl] = useState(requireRegistration ? undefined : Account.getWebinarViewerURL(accessCode));
  // Its number means nothing in itself: a retry raises it, and as a dependency of the effect it
  // starts the request again.
  const [attempt, setAttempt] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks again
  useEffect(() => {
    if (!requireRegistration) return undefined;
    let isWanted = true;
    setFailed(false);
    RequestHelper.getJSON<{ webinar_registration_url: string }>('/conf/webinar_registration_url', {
      id,
    }).then(
      (answer) => isWanted && setUrl(answer.webinar_registration_url),
      (error) => {
        // A refusal isn't reported as an error, but people still get the retry. The report stands
        // outside the isWanted check, so it is sent even if the component has gone meanwhile.
        if (!isRefusal(error)) sendError('VisitorsLink#getWebinarRegistrationURL', error);
        if (isWanted) setFailed(true);
      },
    );
    // After a change of id, a slow answer for the former webinar must not overwrite the newer one.
    return () => {
      isWanted = false;
    };
  }, [id, requireRegistration, attempt]);
  if (hasFailed) return <FetchFailed onRetry={() => setAttempt(attempt + 1)} />;
  return (
    <div className="stack stack--tight">
      <p>
        <Text
          id={
            requireRegistration
              ? 'webinar.complete.invite_people_register'
              : 'webinar.complete.invite_people_webinar'
          }
        />
      </p>
      {url && <MeetingLinkBox url={url} />}
      <p className="small quiet">
        <Text id="webinar.complete.please_note" />
      </p>
    </div>
  );
}
