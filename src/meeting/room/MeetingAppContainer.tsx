import { useEffect, useMemo, useState } from 'react';
import { dispatch, type Nothing, useStore } from '@/core/dispatcher';
import { FeatureActions, Features } from '@/core/features';
import { Platform, page } from '@/core/platform';
import { guestName } from '@/meeting/door';
import { BlockedPage, MeetingLockGate } from '@/meeting/join';
import { ConferenceCall, ParticipantActions, ParticipantStore, QuenzoWebsocketStore } from '@/meeting/state';
import { Account } from '@/session/account';
import { type HiddenElements, HiddenElementsContext } from '@/ui/contexts';
import { ErrorScreen } from '@/ui/error/ErrorScreen';
import { LoadingOrAway } from '@/ui/error/LoadingOrAway';
import { late } from '@/ui/loading/late';
import { useFetchSoon } from '@/ui/loading/useFetchSoon';
import { GuestNameLogin } from './GuestNameLogin';
import { JoinSettingsInit } from './JoinSettingsInit';
import { roomFeeds, useFeeds } from './roomFeeds';
import { useNameFromAddress } from './useNameFromAddress';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** Meetings work in this browser, but not everything in them. */
    USING_BROWSER_WITH_ISSUES: Nothing;
  }
}

/** The room's own code, which loads while people look at themselves, or wait. */
const InCallRoom = late(async () => (await import('./in-call/InCallRoom')).InCallRoom, {
  meanwhile: <LoadingOrAway />,
});

const InnerFeeds = late(async () => (await import('./InnerFeeds')).InnerFeeds, { failed: null });

/** Hears the meeting from now on, and leaves it when the room closes. */
function useRoom(): void {
  useEffect(() => void FeatureActions.index({ conference_call_id: ConferenceCall.get('id') }), []);
  useFeeds(roomFeeds);
  useEffect(() => {
    const replay = page.visitRecorder?.getSessionUrl();
    if (replay) ParticipantActions.updateFullstorySessionUrl(replay);
    if (Platform.isSupportedBrowserWithIssues()) dispatch({ type: 'USING_BROWSER_WITH_ISSUES' });
  }, []);
}

/** Follows the meeting while it is open, and shows what the viewer needs to get into it. */
export function MeetingAppContainer() {
  useRoom();
  useFetchSoon(InCallRoom.fetch);
  const { isWaiting, refused } = useNameFromAddress();
  const isAsked = useStore(guestName, guestName.isAsked);
  const [hasSignedIn, setSignedIn] = useState(false);
  useStore(Account, null, { event: 'SIGN_IN_EVENT', onEvent: () => setSignedIn(true) });
  const isGuest = useStore(Account, Account.isGuest);
  const isReady = useStore(QuenzoWebsocketStore, QuenzoWebsocketStore.isReady);
  // The service doesn't know this visit any more: only opening the meeting anew leads back into it.
  const [isRejected, setRejected] = useState(false);
  useStore(QuenzoWebsocketStore, null, { event: 'ERROR', onEvent: () => setRejected(true) });
  const [hasFeatures, isRecorder, showUiMap] = useStore(Features, () => [
    Features.loaded(),
    Features.enabled('FEATURE_FLAG_RECORDER_MODE'),
    Features.enabled('FEATURE_FLAG_SHOW_UI_MAP'),
  ]);
  const [isLoaded, isBlocked, hasJoinedAgain, hasDefaultName] = useStore(ParticipantStore, () => [
    ParticipantStore.isLoaded(),
    ParticipantStore.isCurrentBlocked(),
    ParticipantStore.hasJoinedAgain(),
    ParticipantStore.hasDefaultName(),
  ]);
  // Their page has let go of the meeting's channels: whoever may come back opens it anew.
  const [isPutOut, setPutOut] = useState(false);
  if ((isBlocked || hasJoinedAgain) && !isPutOut) setPutOut(true);
  const hiddenElements = useStore(ConferenceCall, ConferenceCall.getHiddenElements);
  const hidden = useMemo<HiddenElements>(
    () => ({ hiddenElements, showUiMap: Boolean(showUiMap) }),
    [hiddenElements, showUiMap],
  );

  if (isRejected) return <ErrorScreen reloadMsgId="error_page.rejoin_meeting" />;
  if (!isReady || !hasFeatures || (!isGuest && hasSignedIn) || (isRecorder && hasDefaultName))
    return <LoadingOrAway />;
  if (isPutOut) return <BlockedPage hasJoinedAgain={hasJoinedAgain} />;
  if (!isLoaded || isWaiting) return <LoadingOrAway />;
  // The question stands on the page already.
  if (isGuest && hasDefaultName && isAsked) return null;
  if (isGuest && hasDefaultName) return <GuestNameLogin refused={refused} />;
  return (
    <HiddenElementsContext value={hidden}>
      <JoinSettingsInit>
        <MeetingLockGate>
          {(joinScreenShare) => <InCallRoom joinScreenShare={joinScreenShare} />}
        </MeetingLockGate>
      </JoinSettingsInit>
      <InnerFeeds />
    </HiddenElementsContext>
  );
}
