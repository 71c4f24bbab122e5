/*
 * Measures the team chat with 500 rooms and 1,000 colleagues: how soon a newly opened page is on
 * the screen, and how fast letters appear while the presence of others keeps changing. The shared
 * store is filled and the page's requests are given ready answers first, both from the same
 * records, and only then is the page mounted. The first case opens and closes it several times,
 * the second types into one that stays open.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { type ChatParticipant, type ChatRoom, chatParticipants, chatRooms } from '@/chat';
import { TeamChatPage } from '@/chat/team';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { AccountContext } from '@/ui/contexts';
import { InEnglish } from '@/ui/text/InEnglish';
import '@/ui/base.css';
import { type Bench, frame, longestTask, median, ms, pause } from './bench';

const me = { id: 1, person: { id: 1, name: 'Hanna Berg' } };
const FIRST = ['Amara', 'Ines', 'Jonas', 'Kwame', 'Leila', 'Oskar', 'Rafael', 'Yuki', 'Marta', 'Tomas'];
/**
 * The number keeps the names apart when the rest repeats: 27 gives "Yuki B. Number 27".
 */
const nameOf = (id: number) => `${FIRST[id % 10]} ${String.fromCharCode(65 + (id % 26))}. Number ${id}`;

const colleague = (id: number, details: 0 | 1 | 2 | 3 = 0): ChatParticipant => ({
  id,
  account_id: id,
  person_id: id,
  name: nameOf(id),
  email: `${id}@northlight.example`,
  tz: 'Europe/Stockholm',
  user_presence: { details },
});
const people = Array.from({ length: 1_000 }, (_, place) => colleague(place + 1));
const rooms = Array.from({ length: 500 }, (_, place): ChatRoom => {
  // Room ids start far above those of the people, which end at 1,000, so the two can't be mixed up
  // unnoticed.
  const id = 10_000 + place;
  // Each room has the account itself and one other, from 2 to 501, so no two rooms share a
  // partner.
  const accounts = [1, place + 2].map((one) => ({ id: one, name: nameOf(one) }));
  // Every fifth room is a channel, which makes 100 of them and 400 private chats. Place 0 is one,
  // and the page opens at its slug.
  return place % 5
    ? { id, room_type: 'private_chat', accounts }
    : { id, room_type: 'main', slug: `channel-${place}`, accounts };
});

const answers: Record<string, unknown> = { '/chat_rooms': rooms, '/chat_participants': people };

function openPage() {
  const place = document.body.appendChild(document.createElement('div'));
  place.style.cssText = 'height: 800px';
  const root = createRoot(place);
  flushSync(() =>
    root.render(
      <InEnglish>
        <AccountContext value={me as never}>
          <MemoryRouter initialEntries={['/conf/chat/room/channel-0']}>
            <TeamChatPage />
          </MemoryRouter>
        </AccountContext>
      </InEnglish>,
    ),
  );
  const close = () => {
    root.unmount();
    place.remove();
  };
  return { place, close };
}

function prepare() {
  applyDefaultFeatureFlags();
  dispatch({ type: 'RECEIVE_FEATURES', features: [] });
  // Whatever follows a question mark is cut off before looking up the answer, and an unknown path
  // gets an empty list.
  RequestHelper.getJSON = (async (path: string) => answers[path.replace(/\?.*/, '')] ?? []) as never;
  sliceStore.dispatch(chatRooms.addRecords(rooms));
  sliceStore.dispatch(chatParticipants.addRecords(people));
}

export default {
  'team chat of 500 rooms and 1,000 colleagues': async () => {
    prepare();
    // One opening goes unmeasured, so that work done only the first time doesn't fall into the
    // figures.
    openPage().close();
    const times: number[] = [];
    for (let turn = 0; turn < 5; turn++) {
      await pause(50);
      const start = performance.now();
      const { place, close } = openPage();
      await frame();
      // A frame's callback runs before that frame is painted. Only with the second one has the
      // first been on the screen.
      await frame();
      times.push(performance.now() - start);
      await pause(1_000);
      // Counted after the clock has stopped, so neither the wait nor the search through the page
      // adds to the time.
      if (place.querySelectorAll('.rooms__item').length !== 500) throw new Error('Rooms are missing.');
      close();
    }
    return { 'on the screen after': times.map(ms).join(', ') };
  },

  'the same, 20 presence pushes a second, while somebody types for 5 s': async () => {
    prepare();
    const { place, close } = openPage();
    await pause(300);
    const editor = place.querySelector<HTMLElement>('[contenteditable]')!;
    editor.focus();
    // One entry for each call of the observer. It stays empty if the list never changes, hence the
    // 0 in the maximum below.
    const touched: number[] = [];
    const observer = new MutationObserver((changes) => {
      // Several changes within one row count once. A text node has no `closest` and stands for
      // itself.
      const rows = new Set(
        changes.map(({ target }) => (target as HTMLElement).closest?.('.rooms__item') ?? target),
      );
      touched.push(rows.size);
    });
    observer.observe(place.querySelector('.rooms')!, {
      subtree: true,
      childList: true,
      characterData: true,
      attributes: true,
    });
    const keys: number[] = [];
    const longest = await longestTask(async () => {
      for (let turn = 0; turn < 100; turn++) {
        await pause(50);
        // Ids stay between 2 and 500, all of them partners in a room. 499 is prime, so the 100
        // pushes reach 100 different people: turn 72 gives 504 % 499 = 5, so 7.
        const id = 2 + ((turn * 7) % 499);
        // Everybody begins with 0 and gets 1 or 3, so each push really changes something.
        sliceStore.dispatch(chatParticipants.updateRecord(colleague(id, turn % 2 ? 1 : 3)));
        const start = performance.now();
        // Every sixth letter is a space, the first one included, so that words come about.
        document.execCommand('insertText', false, turn % 6 ? 'a' : ' ');
        await frame();
        keys.push(performance.now() - start);
      }
    });
    observer.disconnect();
    const typed = editor.textContent.length;
    close();
    return {
      'longest task': ms(longest),
      'a key': ms(median(keys)),
      'slowest key': ms(Math.max(...keys)),
      'letters typed': typed,
      'most rows drawn again by one push': Math.max(0, ...touched),
    };
  },
} satisfies Bench;
