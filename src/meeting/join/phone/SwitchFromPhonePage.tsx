/*
 * Asks for the switch once the page has mounted, and shows that it is connecting meanwhile. The
 * heading names the inviter, or else the meeting by its subject.
 */
import { useEffect } from 'react';
import { ConferenceCall, ParticipantActions } from '@/meeting/state';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Door } from '@/ui/frames/Door';
import { Text } from '@/ui/text';

/** The phone hands the meeting over to this device. */
export function SwitchFromPhonePage({ inviterName }: { inviterName?: string }) {
  // `void` drops what the action returns, since React takes the return value of an effect for its
  // cleanup.
  useEffect(() => void ParticipantActions.switchFromPhone(), []);
  return (
    <Door brand={<BrandLogo />}>
      <h1 className="display fs-exclude">
        {inviterName ? (
          <>
            <Text id="join_settings.video_call_from" /> <b>{inviterName}</b>
          </>
        ) : (
          ConferenceCall.get('subject')
        )}
      </h1>
      <p className="lead" role="status">
        <Text id="joining_call.connecting" />
      </p>
    </Door>
  );
}
