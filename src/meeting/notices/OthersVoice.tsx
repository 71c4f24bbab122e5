import { useEffect, useRef, useState } from 'react';
import { UnreadMessages, useReactionName } from '@/chat';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { getRunningPoll } from '@/meeting/polls/live';
import { ConferenceCall, type ParticipantRecord, ParticipantStore, Presentations } from '@/meeting/state';
import { useIntl, useMessage } from '@/ui/text';
import { type OthersFacts, othersNews } from './othersNews';

/** People come together: what happens within this time is said in one sentence. */
const GATHER_MS = 1_500;
/** Whoever listens wants to hear the meeting, too. */
const QUIET_MS = 8_000;
/** The most people who are named; of more, only the number is said. */
const MOST_NAMES = 3;
/** The last lines stay for who wants to read them again. */
const KEPT = 5;

const named = (people: readonly ParticipantRecord[]) => {
  const isModerator = ParticipantStore.isCurrentModerator();
  const others = people.filter(({ isCurrent }) => !isCurrent);
  return new Map(others.map((one) => [one.id, PhoneNumberDisplay.displayCallerIdByRole(one, isModerator)]));
};

const factsNow = (): Omit<OthersFacts, 'reactions'> => {
  const seen = ParticipantStore.getVisible();
  return {
    meeting: ConferenceCall.isLoaded() ? ConferenceCall.get('id') : undefined,
    here: named(seen),
    hands: named(seen.filter(({ handRaised }) => handRaised)),
    sharers: named(ParticipantStore.getSharers()),
    shown: Presentations.getActive(),
    isRecorded: ConferenceCall.isRecording(),
    isStreamed: ConferenceCall.isStreaming(),
    poll: getRunningPoll(sliceStore.getState())?.id ?? undefined,
  };
};

/** Tells those who don't see the room who comes, goes, raises a hand, reacts or shares, what has the stage, when it is recorded, and that a poll is over. */
export function OthersVoice() {
  const { formatList } = useIntl();
  const say = useMessage();
  const nameOf = useReactionName();
  const people = useStore(ParticipantStore, () => {
    const { here, hands, sharers } = factsNow();
    return [here, hands, sharers].map((some) => [...some.keys()].join()).join(';');
  });
  const meeting = useStore(ConferenceCall, () =>
    [ConferenceCall.isRecording(), ConferenceCall.isStreaming()].join(),
  );
  const shown = useStore(Presentations, () => Presentations.getActive());
  const poll = useShallowEqualSelector(getRunningPoll)?.id;
  /** Who has given which sign: it is gone from their picture before anybody speaks of it. */
  const signs = useRef(new Map<string, Set<number>>());
  const [reactions, countReactions] = useState(0);
  useStore(UnreadMessages, null, {
    event: 'CREATE',
    onEvent: ({ isReaction, sentByMe, participant_id, content }) => {
      if (!isReaction || sentByMe || !participant_id) return;
      signs.current.set(content, new Set(signs.current.get(content)).add(participant_id));
      countReactions((count) => count + 1);
    },
  });
  const told = useRef<OthersFacts>(undefined);
  const [lines, setLines] = useState<readonly { key: number; text: string }[]>([]);
  const last = useRef({ timer: undefined as ReturnType<typeof setTimeout> | undefined, spoke: -QUIET_MS });

  const speak = () => {
    const seen = ParticipantStore.getVisible();
    const reacted = [...signs.current].map(
      ([sign, ids]) => [sign, named(seen.filter(({ id }) => ids.has(id)))] as const,
    );
    signs.current.clear();
    const now = { ...factsNow(), reactions: new Map(reacted) };
    const news = othersNews(told.current, now);
    told.current = now;
    last.current.timer = undefined;
    if (news.length === 0) return;
    last.current.spoke = performance.now();
    const text = news.map(({ id, names = [], reaction = '' }) => {
      const count = names.length;
      const who = count > MOST_NAMES ? say('room_voice.people', { count }) : formatList(names);
      return say(id, { count, names: who, reaction: nameOf(reaction) });
    });
    setLines((before) =>
      [...before, { key: (before.at(-1)?.key ?? 0) + 1, text: text.join(' ') }].slice(-KEPT),
    );
  };
  const latest = useRef(speak);
  latest.current = speak;

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change begins a time of gathering, unless one runs
  useEffect(() => {
    const { timer, spoke } = last.current;
    if (timer) return;
    const wait = Math.max(GATHER_MS, spoke + QUIET_MS - performance.now());
    last.current.timer = setTimeout(() => latest.current(), wait);
  }, [people, meeting, shown, poll, reactions]);
  useEffect(() => {
    const { current } = last;
    return () => {
      clearTimeout(current.timer);
      current.timer = undefined;
    };
  }, []);

  return (
    <div className="unseen fs-exclude" role="log">
      {lines.map(({ key, text }) => (
        <p key={key}>{text}</p>
      ))}
    </div>
  );
}
