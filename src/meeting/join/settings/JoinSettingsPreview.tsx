/*
 * Lets the viewer check picture, sound and name, then hands the chosen way of joining to
 * `onClick`. The streams and their errors come from outside as `previews`; the camera's stream
 * passes through the background preview before it is shown, and the settings pane gets the
 * previews as they are. One state says which side pane is open, and the rest of the form gives way
 * to it. With an inviter the page turns into an incoming call, to accept or decline, without the
 * other ways to join.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { MediaDeviceActions, MediaHelpers, VideoInputStore } from '@/media';
import {
  DeviceErrorAlert,
  type MediaPreviews,
  MirrorPreviewCheckbox,
  useBackgroundPreview,
  VideoPreview,
  VirtualBackgroundList,
} from '@/media/screens';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Page } from '@/ui/frames/Page';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Text } from '@/ui/text';
import '@/ui/frames/join.css';
import { type OnJoinChoice, VIEW_ONLY } from '../JoinChoice';
import { NetworkWarning } from '../NetworkWarning';
import { useConnection } from '../useConnection';
import { OtherJoinOptionButton } from './OtherJoinOptionButton';
import { OwnName } from './OwnName';
import { SettingsPane } from './SettingsPane';
import { useModeRule } from './useModeRule';
import './join-settings.css';

/**
 * The previews are collected by the rest parameter below, so a field added to `MediaPreviews`
 * reaches the settings pane without a change here.
 */
type Props = MediaPreviews & {
  /** Who calls; nothing when this is no call of two. */
  inviterName?: string;
  /** The sound goes over a phone: there is no microphone to check. */
  videoOnly?: boolean;
  /**
   * Moderators are exempt from what the mute mode switches off.
   */
  isModerator: boolean;
  /**
   * Gets the choice both from the join button and from joining to watch.
   */
  onClick: OnJoinChoice;
  /** Says no to a call of two. */
  onDecline: () => void;
  /**
   * Opens the way in by phone audio, which is offered if dial-in instructions are enabled.
   */
  onShowConferenceDetails: () => void;
  /** One more way to join. */
  children?: ReactNode;
};

/**
 * The preview wants a kind of error, or null for none, while the alert in the head gets the raw
 * error.
 */
const classify = (error: unknown) => (error ? MediaHelpers.classifyUserMediaError(error) : null);

/** The last look before the meeting: see yourself, hear yourself, go in. */
export function JoinSettingsPreview({
  inviterName,
  videoOnly = false,
  isModerator,
  onClick,
  onDecline,
  onShowConferenceDetails,
  children,
  ...previews
}: Props) {
  // The join button stays disabled until there is a connection; `isLate` goes to the network
  // warning.
  const { isConnected, isLate } = useConnection();
  const joinButton = useRef<HTMLButtonElement>(null);
  // Whoever came by keyboard goes on from here: the page before took the focus with it. Where the connection took its
  // time, the heading has got it meanwhile.
  useEffect(() => {
    const { activeElement } = document;
    // The body, or a heading with a `tabIndex` of -1, doesn't count as a control, so the focus may
    // move on from there. Whoever has already gone to a button or a field, with a `tabIndex` of 0,
    // is left where they are.
    const isOnControl = activeElement instanceof HTMLElement && activeElement.tabIndex >= 0;
    // A disabled button can't take the focus, which is why this waits for `isConnected`.
    // `preventScroll` keeps the page from jumping down to the button.
    if (isConnected && !isOnControl) joinButton.current?.focus({ preventScroll: true });
  }, [isConnected]);
  // One value for both panes, so they can't be open together: showing the backgrounds closes the
  // settings. Undefined means that neither is open.
  const [shownPane, setShownPane] = useState<'settings' | 'backgrounds'>();
  const showSettings = shownPane === 'settings';
  const showBackgrounds = shownPane === 'backgrounds';
  const [subject, isMuted, muteMode] = useStore(ConferenceCall, () => [
    ConferenceCall.get('subject'),
    ConferenceCall.isMuted(),
    ConferenceCall.getMuteMode(),
  ]);
  const name = useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.name);
  const [hasVideo, isStream, hasDialIn] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_VIDEO'),
    Features.enabled('FEATURE_FLAG_STREAMING_FOCUSED_UI'),
    Features.enabled('FEATURE_FLAG_DIAL_IN_INSTRUCTIONS'),
  ]);
  // Called here and not in the settings pane, so that a change of mode counts while that pane is
  // closed.
  useModeRule(muteMode, isModerator);
  const { audioInputError, videoInputError, audioStream, videoStream, onRetry } = previews;
  // The viewer sees this stream, not `videoStream` itself. Its loading and its failure are handed
  // to the preview separately, so a background that fails shows up as a hindrance and not as a
  // camera error.
  const picture = useBackgroundPreview(videoStream);
  // With several cameras the button for virtual backgrounds is left out, even where the platform
  // supports them.
  const isMultiCamera = useStore(Features, () => Features.enabled('FEATURE_FLAG_MULTI_CAMERA'));

  const join = () => {
    // Saved before `onClick`, which may take this page away.
    MediaDeviceActions.saveDevices();
    // The camera wish is read from the store at the click, so it includes what was switched last.
    // The microphone wish isn't part of the choice: `connectAudio` is true for somebody who joins
    // muted too.
    onClick({ connectAudio: true, joinWithCamera: VideoInputStore.joinWithCamera() });
  };
  const watch = () => {
    MediaDeviceActions.saveDevices();
    // The devices are saved here as well, though nothing is joined with them: the selection isn't
    // lost by watching.
    onClick(VIEW_ONLY);
  };
  // Streams have their own word for joining. For a call of two neither is used, as the button says
  // accept.
  const word = isStream ? 'join_settings.streaming_join_button' : 'join_settings.join_button';

  // An open pane hides the other ways to join, the name and the decline button, while the join
  // button stays, so nobody has to close the pane to go in. After a change of name the focus
  // returns to that button, because the form that held it disappears.
  return (
    <Page className="join join-settings">
      <header id="connect-modal" className="page__wide join-settings__head">
        <h1 className="poster fs-exclude">
          {inviterName ? (
            <>
              <Text id="join_settings.video_call_from" /> <b>{inviterName}</b>
            </>
          ) : (
            subject
          )}
        </h1>
        <NetworkWarning isLate={isLate} />
        <DeviceErrorAlert
          audioInputError={audioInputError}
          videoInputError={videoInputError}
          onRetry={onRetry}
        />
      </header>
      {hasVideo && (
        <VideoPreview
          name={name}
          showVideoPreviewToolbar
          showSettingsButton
          showSettings={showSettings}
          onShowSettingsChange={(isShown) => setShownPane(isShown ? 'settings' : undefined)}
          showVirtualBackgroundsButton={Platform.supportsVirtualBackground() && !isMultiCamera}
          showVirtualBackgrounds={showBackgrounds}
          onShowVirtualBackgroundsChange={(isShown) => setShownPane(isShown ? 'backgrounds' : undefined)}
          hindrance={picture.hasFailed ? 'virtual_backgrounds.preview_failed' : undefined}
          isBackgroundLoading={picture.isLoading}
          audioStream={audioStream}
          videoStream={picture.stream}
          audioInputError={classify(audioInputError)}
          videoInputError={classify(videoInputError)}
          muteMode={muteMode}
          conferenceIsMuted={isMuted}
          isModerator={isModerator}
          warnSystemMuted={!Platform.isMobile()}
          videoOnly={videoOnly}
        />
      )}
      <div className="join__form">
        {shownPane && <MirrorPreviewCheckbox />}
        {showSettings && (
          <SettingsPane {...previews} hasVideo={hasVideo} muteMode={muteMode} isModerator={isModerator} />
        )}
        {showBackgrounds && <VirtualBackgroundList />}
        {!inviterName && !shownPane && (
          <UiMapElement id={UI_MAP_IDS.JOIN_SETTINGS__OTHER_JOIN_OPTIONS}>
            <div className="join__other">
              <h2 className="small quiet">
                <Text id="select_devices_modal.other_joining_options" />
              </h2>
              <OtherJoinOptionButton
                icon="view-only"
                label="select_devices_modal.other_joining_options.no_audio"
                tooltip="join_settings.view_only"
                onClick={watch}
              />
              {hasDialIn && (
                <OtherJoinOptionButton
                  icon="phone"
                  label="select_devices_modal.other_joining_options.phone_audio"
                  tooltip="join_settings.phone_audio"
                  onClick={onShowConferenceDetails}
                />
              )}
              {children}
            </div>
          </UiMapElement>
        )}
        {!shownPane && <OwnName onChanged={() => joinButton.current?.focus({ preventScroll: true })} />}
        <Button ref={joinButton} look="accent" size="large" block disabled={!isConnected} onClick={join}>
          <Text id={inviterName ? 'buttons.accept' : word} />
        </Button>
        {inviterName && !shownPane && (
          <Button look="tertiary" size="large" block onClick={onDecline}>
            <Text id="buttons.decline" />
          </Button>
        )}
      </div>
    </Page>
  );
}
