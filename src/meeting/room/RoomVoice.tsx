import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Text } from '@/ui/text';
import { type OwnFacts, roomNews } from './roomNews';

interface Said {
  readonly key: number;
  readonly news: readonly MessageId[];
}

/** Several things can happen at once: whoever reads them aloud needs each for a while. */
const KEPT = 5;

/** Tells those who listen what they otherwise would have to look for: that they are in, muted, seen, gone. */
export function RoomVoice() {
  const [isOver, isRemoved] = useStore(ConferenceCall, () => {
    const { has_exited, is_past, is_kicked } = ConferenceCall.isLoaded() ? ConferenceCall.get() : {};
    return [Boolean(has_exited || is_past), Boolean(is_kicked)];
  });
  const [isInside, isMuted, isSeen, isSharing, isHandUp] = useStore(ParticipantStore, () => [
    ParticipantStore.isCurrentOnCall() || ParticipantStore.isCurrentViewingOnly(),
    // nobody hears those who only watch
    ParticipantStore.isCurrentMuted() || !ParticipantStore.isCurrentOnCall(),
    ParticipantStore.isCurrentCameraActive(),
    ParticipantStore.isCurrentScreenSharing(),
    ParticipantStore.getCurrent()?.handRaised === true,
  ]);
  const [said, say] = useState<readonly Said[]>([]);
  // Whoever is still at the door when a meeting ends has heard nothing yet, and hasn't left it.
  const end = isRemoved ? 'removed' : said.length > 0 ? 'left' : 'outside';
  const place = isOver ? end : isInside ? 'inside' : 'outside';
  const now: OwnFacts = { place, isMuted, isSeen, isSharing, isHandUp };

  // a notice says it then, and by whom
  const isToldOtherwise = useRef(false);
  useStore(ParticipantStore, null, {
    event: 'I_AM_UNMUTED',
    onEvent: ({ isByOthers }) => {
      isToldOtherwise.current = isByOthers;
    },
  });

  const last = useRef(now);
  useEffect(() => {
    const news = roomNews(last.current, now).filter(
      (id) => id !== 'room_voice.unmuted' || !isToldOtherwise.current,
    );
    isToldOtherwise.current = false;
    last.current = now;
    if (news.length > 0)
      say((before) => [...before, { key: (before.at(-1)?.key ?? 0) + 1, news }].slice(-KEPT));
  });
  return (
    <div className="unseen" role="log">
      {said.map(({ key, news }) => (
        <p key={key}>
          {news.map((id) => (
            <span key={id}>
              <Text id={id} />{' '}
            </span>
          ))}
        </p>
      ))}
    </div>
  );
}
