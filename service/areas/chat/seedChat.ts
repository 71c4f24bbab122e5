/*
 * Makes rooms, messages and read marks for the demo out of one list of plans. The three functions
 * share no results: each works out its ids from a plan's place in the list, so they fit together
 * only while all go through the same plans in the same order. Every mark points at the last
 * message but one: the first room has 910 to 914, its marks stand at 913, and so 914 is unread for
 * all but its writer.
 */
import type { Data } from '../../ground/area';
import type { ChatRoomRecord, ReadMark, StoredMessage } from './ChatRoom';

/**
 * The minutes count back from the moment of seeding: 2 * DAY + 90 is 2,970 minutes, two days and
 * an hour and a half ago.
 */
type Line = [account: number, minutesAgo: number, words: string];
interface Plan extends Pick<ChatRoomRecord, 'slug' | 'description'> {
  members: number[];
  lines: Line[];
}

const DAY = 24 * 60;

/**
 * Lines go from oldest to newest, because ids rise with their place. A plan without a slug becomes
 * a private chat.
 */
const plans: Plan[] = [
  {
    slug: 'general',
    description: 'What everybody should know',
    members: [11, 12, 14, 15, 16, 17, 18, 19, 20, 21],
    lines: [
      [12, 2 * DAY + 90, 'The new studio is open. **Keys are at the front desk.**'],
      [17, 2 * DAY + 84, 'Can we book it for Thursday?'],
      [12, 2 * DAY + 80, 'Yes, put your name on the list:\n\n- morning: free\n- afternoon: Ines'],
      [15, DAY + 30, 'I need an hour only, take the rest.'],
      [20, 95, 'Numbers for December are in. Sign-ups up 8 %, support calls down a third.'],
    ],
  },
  {
    slug: 'checkout-redesign',
    description: 'Fewer steps, fewer questions',
    members: [11, 15, 17, 20],
    lines: [
      [15, DAY + 200, 'Two more customers got through without help 🎉'],
      [17, DAY + 190, 'Which version was that?'],
      [15, DAY + 189, 'The one with the short form.'],
    ],
  },
  {
    members: [11, 12],
    lines: [
      [12, 70, 'Do you have ten minutes before the review?'],
      [11, 66, 'At two?'],
      [12, 65, 'Perfect.'],
    ],
  },
];

/** Where the people of the demo write to each other. */
export const seedRooms = ({ accounts }: Data): Data['chat'] => ({
  rooms: plans.flatMap(({ members, lines: _, ...texts }, index): ChatRoomRecord[] => {
    // The first account found among the members decides the organization for the whole room.
    const organization_id = accounts.find(({ id }) => members.includes(id))?.organization_id;
    // A room left out still uses up its index, so the ids of the others stay the same.
    if (!organization_id) return [];
    const room_type = texts.slug ? 'main' : 'private_chat';
    return [{ id: 901 + index, room_type, organization_id, account_ids: members, ...texts }];
  }),
});

/** What they have written. */
export const seedMessages = ({ accounts }: Data): StoredMessage[] =>
  plans.flatMap(({ lines }, index) =>
    lines.flatMap(([account_id, minutesAgo, content], place): StoredMessage[] => {
      const person = accounts.find((account) => account.id === account_id)?.person;
      // A line whose author doesn't exist is dropped, which leaves a gap in the ids.
      if (!person) return [];
      // Each plan has 20 numbers: the third line of the second plan gets 910 + 20 + 2 = 932. A
      // twenty-first line would take the first id of the next plan. The uuid is made from this
      // number too, so it is the same at every seeding.
      const id = 910 + 20 * index + place;
      return [
        {
          id,
          chat_room_id: 901 + index,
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
  plans.flatMap(({ members, lines }, index) =>
    accounts
      .filter(({ id }) => members.includes(id))
      .map(({ person }, place) => ({
        id: 1 + 20 * index + place,
        chat_room_id: 901 + index,
        person_id: person.id,
        message_id: 910 + 20 * index + lines.length - 2,
      })),
  );
