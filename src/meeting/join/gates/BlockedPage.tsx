/*
 * Cuts the viewer off from the meeting's channels and shows why they are out. The reason picks the
 * texts, and feature flags decide the picture and whether there is a button leading away.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { AssetPath } from '@/core/platform';
import { ParticipantActions, UpdateClientsChannel, VideoWorkingChannel } from '@/meeting/state';
import { DoorPage } from '@/ui/frames/DoorPage';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { HomeButton } from './HomeButton';

/** A page for people whom a host has put out, or who came again from elsewhere: they hear no more of the meeting. */
export function BlockedPage({ hasJoinedAgain }: { hasJoinedAgain: boolean }) {
  // Runs once, after the page first appears. There is no cleanup that subscribes again, so the
  // channels stay off even when this page goes away.
  useEffect(() => {
    UpdateClientsChannel.unsubscribeFromUpdateClientsChannel();
    VideoWorkingChannel.unsubscribe();
    ParticipantActions.unsubscribeFromViewingParticipantsChannel();
  }, []);
  const [hasMascot, isStrip] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_SHOW_TUFFLET'),
    Features.enabled('FEATURE_FLAG_STRIP_MODE'),
  ]);
  // Completes the message ids below: `true` gives `blocked.heading.joined_again`, so both endings
  // need a heading and a description among the messages.
  const why = hasJoinedAgain ? 'joined_again' : 'by_host';
  return (
    <DoorPage
      sign={
        hasMascot ? (
          <img src={AssetPath.getPath('/images/zeq/tufflet/tufflet-surprised.png')} width={175} alt="" />
        ) : (
          <Icon name="remove" size="large" color="error" />
        )
      }
      title={<Text id={`blocked.heading.${why}`} />}
      description={<Text id={`blocked.description.${why}`} />}
    >
      {!isStrip && <HomeButton guest="blocked.guest" account="blocked.has_account" />}
    </DoorPage>
  );
}
