import { useEffect, useRef, useState } from 'react';
import { ConferenceMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** What a host does to all microphones arrives a moment after the mode that it belongs to. */
const TOGETHER_MS = 2_000;
const NOTICE = { theme: 'dark', position: 'top-right' } as const;

/** A toast that takes the place of the one before it. */
function useOneToast() {
  const last = useRef<ReturnType<typeof Toasts.default>>(undefined);
  return useRef((id: MessageId, values?: { readonly name: string }) => {
    if (last.current !== undefined) Toasts.dismiss(last.current);
    last.current = Toasts.default(<Text id={id} values={values} />, NOTICE);
  }).current;
}

/** Says how the meeting goes now, each time that it changes, and at once to whoever comes into one with rules. */
export function useModeNotices(): void {
  const tell = useOneToast();
  const mode = useStore(ConferenceCall, ConferenceCall.getMuteMode);
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const last = useRef<ConferenceMode>(ConferenceMode.CONVERSATION_MODE);
  const openedAt = useRef(Number.NEGATIVE_INFINITY);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another role is no news about the mode
  useEffect(() => {
    if (!mode || mode === last.current) return;
    last.current = mode;
    if (mode === ConferenceMode.CONVERSATION_MODE) openedAt.current = Date.now();
    const text = `button_bar.mute_mode.toast.${mode.toLowerCase() as Lowercase<ConferenceMode>}` as const;
    tell(isModerator ? `${text}.moderator` : text);
  }, [mode, tell]);

  // People must know when others can hear them, whether all were unmuted or they alone.
  const [openings, setOpenings] = useState(0);
  useStore(ParticipantStore, null, {
    event: 'I_AM_UNMUTED',
    onEvent: ({ isByOthers }) => isByOthers && setOpenings((before) => before + 1),
  });
  useEffect(() => {
    if (openings === 0) return;
    const isForAll = Date.now() - openedAt.current < TOGETHER_MS;
    tell(isForAll ? 'mute_mode.unmuted' : 'mute_mode.unmuted_alone');
  }, [openings, tell]);
}

/** Says when the viewer leads the meeting from now on, or no more. */
export function useRoleNotices(): void {
  const tell = useOneToast();
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const last = useRef(isModerator);
  useEffect(() => {
    if (isModerator === last.current) return;
    last.current = isModerator;
    tell(isModerator ? 'moderator.added_moderator' : 'moderator.removed_moderator');
  }, [isModerator, tell]);
}

/** Says that somebody waits for the screen that the viewer shares, before they talk about it. */
export function useScreenNotices(): void {
  const tell = useOneToast();
  useStore(ParticipantStore, null, {
    event: 'SCREEN_UNSEEN',
    onEvent: (participantId) => {
      const viewer = ParticipantStore.get(participantId);
      // their own preview is late, too, on a busy machine
      if (viewer?.name && !viewer.isCurrent) tell('participants.screen_unseen', { name: viewer.name });
    },
  });
}
