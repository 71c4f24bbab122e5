/*
 * Shows a notice with a sound when the store reports talk while muted, and takes it away once the
 * viewer is unmuted, closes it, or seven seconds have passed. The event sets isShown, and the
 * effects for sound and timer follow from that state. The button depends on what the commands
 * allow at the moment: unmuting first, else raising a hand, else none.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { MediaHelpers } from '@/media';
import { toggleAudio, toggleHand, useCommand } from '@/meeting/commands';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Notice, NoticeAction } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';

const SHOWN_MS = 7_000;
const SIGNAL = '/sounds/notification_sound.mp3';

/** Tells people who speak while nobody can hear them, with the way to be heard. */
export function TalkWhileMutedNotice() {
  const [isShown, setShown] = useState(false);
  const [isMuted, ownId, isHandUp] = useStore(ParticipantStore, () => [
    ParticipantStore.isCurrentMuted(),
    ConferenceCall.getParticipantId() ?? 0,
    ParticipantStore.getCurrent()?.handRaised === true,
  ]);
  useStore(ParticipantStore, null, {
    event: 'AUDIO_TALK_WHILE_MUTED',
    // Asks the store anew instead of using isMuted from the last render; whoever is unmuted by now
    // sees nothing.
    onEvent: () => setShown(ParticipantStore.isCurrentMuted()),
  });
  // Set while rendering, so that React renders again before the outdated notice is painted; the
  // check of isShown keeps this from looping.
  if (isShown && !isMuted) setShown(false);
  const mayUnmute = useCommand(toggleAudio)?.isPossible === true;
  const mayAsk = useCommand(toggleHand, ownId)?.isPossible === true && !isHandUp;
  useEffect(() => {
    if (isShown) void MediaHelpers.playSound(SIGNAL);
  }, [isShown]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another answer is possible now, and wants its time
  useEffect(() => {
    if (!isShown) return undefined;
    // If unmuting becomes possible after 5 s, the old timer is cleared and the new button still
    // gets its full 7 s.
    const timer = setTimeout(() => setShown(false), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [isShown, mayUnmute]);
  if (!isShown) return null;

  const ask = () => {
    toggleHand.press(ownId);
    setShown(false);
  };
  return (
    <Notice
      icon="microphone-slash"
      onClose={() => setShown(false)}
      actions={
        mayUnmute ? (
          <NoticeAction isMain onClick={() => toggleAudio.press()}>
            <Text id={Platform.hotkeySuffix('button_bar.unmute')} />
          </NoticeAction>
        ) : (
          mayAsk && (
            <NoticeAction isMain onClick={ask}>
              <Text id="button_bar.raise_hand" />
            </NoticeAction>
          )
        )
      }
    >
      <Text id="video.talk_while_muted" />
    </Notice>
  );
}
