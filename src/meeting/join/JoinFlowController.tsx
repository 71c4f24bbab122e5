/*
 * Decides what stands between an opened meeting and its room, and draws the room once nothing
 * does. Two things mainly drive it: the viewer's choice, which comes from the way they arrived or
 * from a press on a join page, and their admission, read from ParticipantStore. joinViewOf turns
 * these and a few flags into one view name, and the switch draws the page for it. The pages report
 * back through choose, turnAway or a local setter, which leads to a new view on the next render.
 */
import { type ReactNode, useCallback, useDeferredValue, useEffect, useState } from 'react';
import { dispatch, useStore } from '@/core/dispatcher';
import { FeatureActions, Features } from '@/core/features';
import { VideoActions } from '@/media';
import { MediaPreview } from '@/media/screens';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';
import {
  applyMicrophone,
  askedView,
  forgetArrival,
  instantChoice,
  readArrival,
  skipsJoinPages,
} from './arrival';
import { RoomFullPage } from './gates/RoomFullPage';
import { readInviterName } from './inviterName';
import type { JoinChoice } from './JoinChoice';
import { joinViewOf, readAdmission } from './joinView';
import { SwitchFromPhonePage } from './phone/SwitchFromPhonePage';
import { useKeptPresence } from './presence';
import { SilentAudio } from './SilentAudio';
import { JoinSettingsPreview } from './settings/JoinSettingsPreview';
import { OtherJoinOptionButton } from './settings/OtherJoinOptionButton';
import { useCallStart } from './useCallStart';
import { useLeaving } from './useLeaving';
import { useRoomFull } from './useRoomFull';

/**
 * The page's code comes by dynamic import, with a spinner until it is there. For this one
 * JoinFlowController starts the fetch early and ignores a failure.
 */
const WaitingRoom = late(async () => (await import('./waiting/WaitingRoomPages')).WaitingRoom, {
  meanwhile: <Loading centered />,
});
const VideoSourceJoinModal = late(
  async () => (await import('./several-cameras/VideoSourceJoinModal')).VideoSourceJoinModal,
  { meanwhile: <Loading centered /> },
);

const ConnectMethodModal = late(
  async () => (await import('./connect-method/ConnectMethodModal')).ConnectMethodModal,
  { meanwhile: <Loading centered /> },
);
const PhoneJoinModal = late(async () => (await import('./phone/PhoneJoinModal')).PhoneJoinModal, {
  meanwhile: <Loading centered />,
});

/** Who asked the viewer to come over from the phone, or invited them. */
function readInviter(): string | undefined {
  const asked = ParticipantStore.getLinkedParticipant()?.switch_video_result?.requestor_id;
  // Whoever asked for the switch from the phone comes first; the name from readInviterName is used
  // when no such name is found.
  return ParticipantStore.get(asked)?.name ?? readInviterName();
}

/** How the viewer came here, and what they chose: by themselves, or by the way they came. */
function useChoice() {
  // Read once, in the first render, and kept in state. The effect below wipes the address and the
  // session value, so a later reading would find nothing.
  const [arrival] = useState(readArrival);
  // With joinViewOnly in the address, for example, the choice is there from the start, without
  // sound or camera. For those who have to be asked it is undefined.
  const [choice, setChoice] = useState(() => instantChoice(arrival));
  useEffect(() => {
    applyMicrophone(arrival);
    forgetArrival();
    // Works after forgetArrival, because 'view' isn't among the keys which that removes from the
    // address.
    const viewType = askedView();
    if (viewType) dispatch({ type: 'RECEIVE_INCALL_VIEW_CHANGE', viewType, persist: true });
  }, [arrival]);
  // the same meeting may be asked for again, this time without its join pages
  const skips = useStore(ConferenceCall, skipsJoinPages);
  // Setting state while rendering makes React render again at once, before the join pages are
  // shown. It can't loop: when skipsJoinPages holds, instantChoice returns a choice, and then this
  // condition is false. A choice already made is left alone.
  if (skips && !choice) setChoice(instantChoice(arrival));
  return { arrival, choice, setChoice };
}

/** The microphone closes when the host mutes everybody. */
function useHardMute(): void {
  const canUnmute = useStore(ConferenceCall, ConferenceCall.canUnmute);
  useEffect(() => {
    // Works in one direction only: when unmuting is allowed again, the microphone stays closed
    // until something else opens it.
    if (!canUnmute) void VideoActions.stopAudio();
  }, [canUnmute]);
}

/** The room behind the door, for somebody who may have come to share their screen. */
export type RoomInside = (joinScreenShare: boolean) => ReactNode;

/** Leads from the open meeting into its room, past whatever has to be asked or waited for. */
export function JoinFlowController({ children }: { children: RoomInside }) {
  const { arrival, choice, setChoice } = useChoice();
  const admission = useStore(ParticipantStore, readAdmission);
  useKeptPresence(choice, admission === 'open');
  const { isLeaving, turnAway } = useLeaving();
  const [showsPhoneDetails, setShowsPhoneDetails] = useState(false);
  const inviterName = useStore(ParticipantStore, readInviter);
  const [isOrganizer, isModerator] = useStore(ParticipantStore, () => [
    ParticipantStore.isCurrentOrganizer(),
    ParticipantStore.isCurrentModerator(),
  ]);
  const [isRecorder, isObserver, isMultiCamera, hasSettings] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_RECORDER_MODE'),
    Features.enabled('FEATURE_FLAG_OBSERVER_MODE'),
    Features.enabled('FEATURE_FLAG_MULTI_CAMERA'),
    Features.enabled('FEATURE_FLAG_JOIN_SETTINGS'),
  ]);
  // A recorder that takes part for a telephone system is not counted here, so it goes by its real
  // admission like other participants. For the rest of the recorders, useCallStart is told 'open'
  // whatever the admission is.
  const isVideoRecorder = isRecorder && !arrival.isGateway;
  /** Nothing until it is decided, by the viewer or by what there is. */
  const [hasOneCamera, setOneCamera] = useState<boolean>();
  // hasOneCamera has three states. Undefined and false both show the page for several cameras, but
  // false means that the viewer asked for it. Somebody on the phone never gets that page.
  const showsSeveral = isMultiCamera && !hasOneCamera && admission !== 'phone';
  const { isFull, hasPlace } = useRoomFull(!isVideoRecorder);
  useCallStart(choice, isVideoRecorder ? 'open' : admission, hasPlace);
  useHardMute();
  // The door may be closed: its page comes while people look at themselves.
  useEffect(() => void WaitingRoom.fetch().catch(() => undefined), []);
  useEffect(() => ParticipantActions.updateObserver(isObserver), [isObserver]);

  /** The room is drawn a moment after the choice: devices open meanwhile, which takes about as long. */
  const isRoomDue = useDeferredValue(choice !== undefined);

  const choose = useCallback(
    (made: JoinChoice) => {
      // later sounds come by themselves: this press allows them
      SilentAudio.playSilence();
      // Done with the choice and not as soon as one camera is picked: until then the flag is what
      // keeps the button that leads back to several cameras on the page.
      if (isMultiCamera && !showsSeveral) FeatureActions.disable('FEATURE_FLAG_MULTI_CAMERA');
      setChoice(made);
    },
    [isMultiCamera, showsSeveral, setChoice],
  );

  // isMultiCamera counts as having settings because the page for several cameras is drawn under
  // 'settings'; without that, switching off the join settings could hide it.
  const view = joinViewOf({
    isLeaving,
    isFull,
    isOrganizer,
    isVideoRecorder,
    hasChosen: choice !== undefined,
    admission,
    showsPhoneDetails,
    hasSettings: hasSettings || isMultiCamera,
  });
  switch (view) {
    case 'leaving':
      return <Loading centered />;
    case 'full':
      return <RoomFullPage />;
    case 'room':
      // If the choice was there in the first render, the deferred value is true at once and no
      // empty moment occurs. After a press it lags by one render, which draws nothing.
      return isRoomDue ? children(arrival.joinScreenShare) : null;
    case 'phone':
      return <SwitchFromPhonePage inviterName={inviterName} />;
    case 'left':
    case 'waiting':
    case 'denied':
      // The three views share one component, so going from waiting to denied changes a prop and
      // keeps its state. Before a choice is made, deferredCamera is false.
      return <WaitingRoom view={view} onLeave={turnAway} deferredCamera={Boolean(choice?.joinWithCamera)} />;
    case 'phoneDetails':
      return (
        <PhoneJoinModal
          closeConferenceDetails={() => setShowsPhoneDetails(false)}
          onConnectMethodClick={choose}
        />
      );
    case 'settings':
      // The automatic fallback to one camera is handed over only while nothing is decided. Once
      // the viewer has come back through the button below, hasOneCamera is false, and the page
      // can't overrule them.
      if (showsSeveral)
        return (
          <MediaPreview atDoor audioOnly>
            {(previews) => (
              <VideoSourceJoinModal
                {...previews}
                onClick={choose}
                autoDisableComposite={hasOneCamera === undefined ? () => setOneCamera(true) : undefined}
                onSingleCamera={() => setOneCamera(true)}
              />
            )}
          </MediaPreview>
        );
      // With an admission of 'phone', both the preview and the page are limited to video, and the
      // way to several cameras is left out.
      return (
        <MediaPreview atDoor videoOnly={admission === 'phone'}>
          {(previews) => (
            <JoinSettingsPreview
              {...previews}
              inviterName={inviterName}
              videoOnly={admission === 'phone'}
              isModerator={isModerator}
              onClick={choose}
              onDecline={turnAway}
              onShowConferenceDetails={() => setShowsPhoneDetails(true)}
            >
              {isMultiCamera && admission !== 'phone' && (
                <OtherJoinOptionButton
                  icon="composite-video"
                  label="aria-label.enable-composite"
                  onClick={() => setOneCamera(false)}
                />
              )}
            </JoinSettingsPreview>
          )}
        </MediaPreview>
      );
    case 'method':
      return <ConnectMethodModal onClick={choose} />;
  }
}
