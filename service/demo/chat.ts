/*
 * Turns conversations written down as plans into the rooms, messages and read marks with which the
 * demo's chat starts. Ages are worked out from the clock when the module loads, so the talk looks
 * recent whenever the demo is set up. The three seed functions walk the same plans and calculate
 * ids from the places in them, which is how marks point to messages, and messages to rooms,
 * without one function seeing what another made. A plan added in the middle therefore moves the
 * ids of those after it. Lines and marks of accounts that are not in the data are left out.
 */
import type { ChatRoomRecord, ReadMark, StoredMessage } from '../areas/talk/chat/ChatRoom';
import type { Data } from '../ground/area';
import { isWeekend } from './pastMeetings';

type Line = [account: number, minutesAgo: number, words: string];
/**
 * Without a `slug` the plan becomes a private chat.
 */
interface Plan extends Pick<ChatRoomRecord, 'slug' | 'description'> {
  /**
   * Account ids. seedMarks numbers its marks in steps of 20 per plan, so more than 20 members
   * would run into the marks of the next one.
   */
  members: number[];
  /**
   * Oldest first: seedMarks takes the last line for the latest. Up to 40 lines fit before the
   * message ids reach those of the next plan.
   */
  lines: Line[];
  /** Everybody has read all of it. */
  isRead?: boolean;
}

/** How many minutes ago it was "14:30" on the given number of working days back. */
function at(workdays: number, time: string): number {
  let days = 0;
  // A weekend day moves `days` on without using up `left`. On a Monday, one working day back
  // passes Sunday and Saturday and stops at Friday, with days = 3. Today itself is not counted.
  for (let left = workdays; left > 0; left -= Number(!isWeekend(days))) days += 1;
  const date = new Date();
  date.setDate(date.getDate() - days);
  // The defaults cover a time without minutes: '9' means 9:00.
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  date.setHours(hours, minutes, 0, 0);
  // A time later today would give a negative age, and so a message from the future. The plans go
  // back two working days or more.
  return (Date.now() - date.getTime()) / 60_000;
}
const lastMonth = () => {
  const date = new Date();
  // Day 0 is the last day of the month before. Lowering the month instead would go wrong on the
  // 31st of March, as the 31st of February rolls over into March.
  date.setDate(0);
  return date.toLocaleString('en', { month: 'long' });
};

/**
 * Filled once on import, so the ages are fixed then. seedMessages takes them off the clock as it
 * stands when it runs, and the time between the two moves the messages later by as much.
 */
const plans: Plan[] = [
  {
    slug: 'general',
    description: 'What everybody should know',
    members: [11, 12, 14, 15, 16, 17, 18, 19, 20, 21],
    lines: [
      [
        12,
        at(48, '09:12'),
        'Please all welcome **Yuki Tanabe**, who starts today. She sits by the north window.',
      ],
      [21, at(48, '09:20'), 'Thank you! I have brought cake, it is in the kitchen.'],
      [16, at(48, '09:21'), 'Best first day of anybody so far'],
      [
        20,
        at(22, '16:48'),
        'Lisbon it is. Who goes when is in the notes of the meeting, and nobody has to decide before summer.',
      ],
      [18, at(14, '11:05'), 'Whoever still has receipts of last month: today is the day 🧾'],
      [17, at(14, '11:31'), 'Found two in my coat.'],
      [
        19,
        at(9, '08:40'),
        'For those who asked: yes, I rode the night bus from end to end for *Small Hours*, and slept until noon.',
      ],
      [14, at(9, '08:52'), 'Heard it on the way here. The driver is wonderful.'],
      [12, at(3, '10:14'), 'The new studio is open. **Keys are at the front desk.**'],
      [17, at(3, '10:20'), 'Can we book it for Thursday?'],
      [12, at(3, '10:24'), 'Yes, put your name on the list:\n\n- morning: free\n- afternoon: Ines'],
      [15, at(2, '13:02'), 'I need an hour only, take the rest.'],
      [20, 95, `Numbers for ${lastMonth()} are in. Sign-ups up 8 %, support calls down a third.`],
    ],
  },
  {
    slug: 'checkout-redesign',
    description: 'Fewer steps, fewer questions',
    members: [11, 15, 17, 20],
    lines: [
      [
        20,
        at(13, '09:30'),
        'Twelve calls with people who gave up while paying. Seven of them stopped at the same field.',
      ],
      [11, at(13, '09:34'), 'Let me guess. The telephone number?'],
      [20, at(13, '09:35'), 'The telephone number.'],
      [15, at(10, '15:10'), 'First draft without it: three fields, one button. I’ll show it in the review.'],
      [17, at(8, '10:45'), 'Works with the keyboard alone now, and on my old phone.'],
      [15, at(2, '14:20'), 'Two more customers got through without help 🎉'],
      [17, at(2, '14:31'), 'Which version was that?'],
      [15, at(2, '14:32'), 'The one with the short form.'],
    ],
  },
  {
    members: [11, 12],
    lines: [
      [11, at(4, '16:02'), 'The clinic asks for portraits of 40 people in two days. Can we do that?'],
      [12, at(4, '16:10'), 'With two rooms and Amara, yes. Send me the offer before it goes out?'],
      [11, at(4, '16:11'), 'You’ll have it tonight.'],
      [12, 70, 'Do you have ten minutes before the review?'],
      [11, 66, 'At two?'],
      [12, 65, 'Perfect.'],
    ],
  },
  {
    slug: 'spring-catalogue',
    description: '48 pages, at the printer in four weeks',
    members: [11, 14, 17, 18, 21],
    isRead: true,
    lines: [
      [
        14,
        at(12, '11:15'),
        'Six covers are on the wall in the hall. Put a dot on the one that you would pick up.',
      ],
      [18, at(12, '12:40'), 'The one with the window has nine dots, and we are ten people.'],
      [14, at(12, '12:41'), 'The tenth dot is mine and I stand by it.'],
      [17, at(6, '09:50'), 'The mill sends samples: three weights, two whites.'],
      [21, at(5, '15:25'), 'Pages 12 to 19 are retouched. I left the freckles.'],
      [11, at(5, '15:40'), 'Thank you. Always leave the freckles.'],
    ],
  },
  {
    members: [15, 17],
    isRead: true,
    lines: [
      [17, at(7, '17:05'), 'Do you still have the recording of the two customers?'],
      [15, at(7, '17:12'), 'Yes. The second one laughs when it works. Watch it to the end.'],
    ],
  },
  {
    members: [12, 20],
    isRead: true,
    lines: [
      [20, at(6, '10:02'), 'Why is our bill higher than the month before?'],
      [12, at(6, '10:15'), 'Calls from abroad, mostly the printer. It stands line by line on the invoice.'],
      [20, at(6, '10:16'), 'Then I’ll teach them to click the link.'],
    ],
  },
];

/** Where the people of the demo write to each other. Newcomers find themselves in the room with the highest number. */
export const seedRooms = ({ accounts }: Data): Data['chat'] => ({
  rooms: plans.flatMap(({ members, lines: _, isRead: __, ...texts }, index): ChatRoomRecord[] => {
    // The company of the first account in the data that is a member, whatever the order of
    // `members`.
    const organization_id = accounts.find(({ id }) => members.includes(id))?.organization_id;
    // With no member in the data there is no company to put the room under. Its index still
    // counts, so the rooms after it keep their numbers.
    if (!organization_id) return [];
    const room_type = texts.slug ? 'main' : 'private_chat';
    // Numbers go down from 901, so the third plan is room 899. seedMessages and seedMarks repeat
    // this sum, and a change here has to be made there too.
    return [{ id: 901 - index, room_type, organization_id, account_ids: members, ...texts }];
  }),
});

/** Below all that is written later. */
const messageId = (room: number, place: number) => 1 + 40 * room + place;

/** What they have written. */
export const seedMessages = ({ accounts }: Data): StoredMessage[] =>
  plans.flatMap(({ lines }, index) =>
    lines.flatMap(([account_id, minutesAgo, content], place): StoredMessage[] => {
      const person = accounts.find((account) => account.id === account_id)?.person;
      // The line is dropped, but the others keep their places and ids.
      if (!person) return [];
      // In the third plan, with six lines, ids run from 81 to 86. seedMarks does the same sum for
      // its marks and gets 85, since the last line is unread; with `isRead` it would get 86.
      const id = messageId(index, place);
      return [
        {
          id,
          chat_room_id: 901 - index,
          uuid: `00000000-0000-4000-8000-${String(id).padStart(12, '0')}`,
          content,
          message_type: 'user_message',
          person_id: person.id,
          account_id,
          participant_id: null,
          name: person.name,
          timestamp: new Date(Date.now() - minutesAgo * 60_000).toISOString(),
        },
      ];
    }),
  );

/** The latest words are still new to everybody else. */
export const seedMarks = ({ accounts }: Data): ReadMark[] =>
  plans.flatMap(({ members, lines, isRead }, index) =>
    accounts
      .filter(({ id }) => members.includes(id))
      .map(({ person }, place) => ({
        id: 1 + 20 * index + place,
        chat_room_id: 901 - index,
        person_id: person.id,
        message_id: messageId(index, lines.length - (isRead ? 1 : 2)),
      })),
  );
