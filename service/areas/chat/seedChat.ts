import type { Data } from '../../ground/area';
import type { ChatRoomRecord, StoredMessage } from './ChatRoom';

type Line = [account: number, minutesAgo: number, words: string];
interface Plan extends Pick<ChatRoomRecord, 'slug' | 'description'> {
  members: number[];
  lines: Line[];
}

const DAY = 24 * 60;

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

/** What the people of the demo have written to each other. */
export function seedChat({ accounts }: Data): Data['chat'] {
  const chat: Data['chat'] = { rooms: [], messages: {}, read: {} };
  for (const [index, { members, lines, ...texts }] of plans.entries()) {
    const id = 901 + index;
    const people = new Map(accounts.filter((one) => members.includes(one.id)).map((one) => [one.id, one]));
    const organization_id = people.values().next().value?.organization_id;
    if (!organization_id) continue;
    chat.rooms.push({
      id,
      room_type: texts.slug ? 'main' : 'private_chat',
      organization_id,
      account_ids: members,
      ...texts,
    });
    chat.messages[id] = lines.map(([account_id, minutesAgo, content], place): StoredMessage => {
      const { person } = people.get(account_id)!;
      return {
        id: 910 + 20 * index + place,
        uuid: `00000000-0000-4000-8000-${String(910 + 20 * index + place).padStart(12, '0')}`,
        content,
        message_type: 'user_message',
        person_id: person.id,
        account_id,
        participant_id: null,
        name: person.name,
        timestamp: new Date(Date.now() - minutesAgo * 60_000).toISOString(),
      };
    });
    // The latest words are still new to everybody else.
    const last = chat.messages[id].at(-2)!.id;
    chat.read[id] = Object.fromEntries([...people.values()].map(({ person }) => [person.id, last]));
  }
  return chat;
}
