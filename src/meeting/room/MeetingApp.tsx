import { delay } from 'es-toolkit';
import { useCallback, useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { AdditionalSecurityType, MEETING_ENDED, SESSION_FLAG_VALUES, SessionKeys } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { QueryString, RequestHelper } from '@/core/requests';
import { AppLaunchGate } from '@/meeting/app-offer';
import { ClosedRoom } from '@/meeting/breakout';
import { MediaContainerGate, SecurityGuard } from '@/meeting/join';
import { ConferenceCall, ConferenceCallActions, InCallViewActions, isVideoRecorder } from '@/meeting/state';
import { Organization } from '@/session/organization';
import { Loading } from '@/ui/loading/Loading';
import { MeetingAppContainer } from './MeetingAppContainer';
import { MeetingNotOpenPage } from './MeetingNotOpenPage';
import { PostCallPage } from './PostCallPage';
import { RoomVoice } from './RoomVoice';

type Hook = () => Promise<void>;

/**
 * Whoever skipped the join screens once skips them again after a reload, but not those of the next meeting. Nor after
 * they have left: the browser's "Forward", or a window that opens again, may not put them on air.
 */
function rememberSkippedJoin(): void {
  const key = `SKIP_JOIN_${ConferenceCall.get('id')}`;
  const { history } = RequestHelper;
  if (history.location.hash === MEETING_ENDED) Platform.clearSessionValue(key);
  const { skipJoin } = QueryString.parseAndRemove(history.location, ['skipJoin'], history);
  const { TRUE } = SESSION_FLAG_VALUES;
  const isSkipped = skipJoin === TRUE || Platform.getSessionValue(key) === TRUE;
  if (isSkipped) Platform.setSessionValue(key, TRUE);
  ConferenceCallActions.setSkipJoin(isSkipped);
}

/**
 * Whoever finds the meeting over to which they were sent back came in vain: how they were in its room must not take them
 * into the next meeting at once, seen and heard.
 */
function forgetEndedRoom(): void {
  if (ConferenceCall.get('is_past') && !ConferenceCall.get('is_breakout'))
    Platform.clearSessionValue(SessionKeys.ROOM_CHANGE);
}

/** How long a call that people have left may keep them, whatever its devices do. */
const LONGEST_END_MS = 3_000;

/** Keeps the call on the page until its media have ended. */
function useDeferredEnd(isOpen: boolean) {
  const [hook, setHook] = useState<Hook>();
  const onBeforeUnmount = useCallback((next: Hook) => setHook(() => next), []);
  useEffect(() => {
    if (isOpen || !hook) return undefined;
    let isThere = true;
    void Promise.race([hook(), delay(LONGEST_END_MS)])
      .catch((error) => sendError('App#DeferUnmount', error))
      .then(() => {
        if (isThere) setHook(undefined);
      });
    return () => {
      isThere = false;
    };
  }, [isOpen, hook]);
  return { isCall: isOpen || hook !== undefined, onBeforeUnmount };
}

/** Says in the address that the call is over: a link to the same meeting then opens it anew, and its page can be left. */
function useEndInAddress(isOver: boolean): void {
  const { pathname } = useLocation();
  useEffect(() => {
    const { history } = RequestHelper;
    const { search, state, hash: before } = history.location;
    const hash = isOver ? MEETING_ENDED : '';
    // whoever is on their way to another page has left this address already
    if (hash !== before && history.location.pathname === pathname)
      history.replace({ pathname, search, hash }, state);
  }, [isOver, pathname]);
}

/** The call itself, or what comes before and after it. */
function MeetingView() {
  useEffect(() => {
    void InCallViewActions.loadSaved();
    rememberSkippedJoin();
    forgetEndedRoom();
  }, []);
  const [isActive, isPast, hasExited, isWebinar, isClosedBreakout] = useStore(ConferenceCall, () => {
    const call = ConferenceCall.isLoaded() ? ConferenceCall.get() : {};
    return [
      call.is_active,
      call.is_past,
      call.has_exited,
      call.is_webinar,
      call.is_breakout && call.breakout_closed,
    ].map(Boolean);
  });
  const [isRecorder, recordsVideo, isWatchPartyTester] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_RECORDER_MODE'),
    isVideoRecorder(),
    Features.enabled('FEATURE_FLAG_WATCH_PARTY_TESTER'),
  ]);
  const securityType = useStore(ConferenceCall, () =>
    ConferenceCall.isLoaded() ? ConferenceCall.getAdditionalSecurityType() : AdditionalSecurityType.NONE,
  );
  const { isCall, onBeforeUnmount } = useDeferredEnd(Boolean(isActive && !hasExited));
  useEndInAddress(Boolean(isPast || hasExited));

  if (isCall)
    return (
      <SecurityGuard additionalSecurityType={securityType}>
        <MediaContainerGate onBeforeUnmount={onBeforeUnmount} isRecorder={isRecorder}>
          <MeetingAppContainer />
        </MediaContainerGate>
      </SecurityGuard>
    );
  // the recorder has nobody to go back to
  if (isClosedBreakout && !recordsVideo) return <ClosedRoom />;
  if (isWatchPartyTester || Organization.isWatchParty()) return null;
  if (!isPast && !hasExited) return <MeetingNotOpenPage isPausedWebinar={Boolean(isWebinar)} />;
  if (recordsVideo) return <Loading centered />;
  return <PostCallPage isActiveCall={Boolean(isActive)} />;
}

/** The loaded meeting. One voice goes with the viewer into the room, and out of it. */
export function MeetingApp() {
  const [isRecorder, isTester] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_RECORDER_MODE'),
    Features.enabled('FEATURE_FLAG_APP_INSTALL_MODAL_TESTER'),
  ]);
  const [isBreakout, hasChosen] = useStore(ConferenceCall, () => [
    Boolean(ConferenceCall.isLoaded() && ConferenceCall.get('is_breakout')),
    ConferenceCall.getSkipAppDownloadModal(),
  ]);
  return (
    <AppLaunchGate
      isBreakout={isBreakout}
      appInstallModalEnabled={isTester}
      hasShownDownloadAppModal={isRecorder || hasChosen}
    >
      <RoomVoice />
      <MeetingView />
    </AppLaunchGate>
  );
}
