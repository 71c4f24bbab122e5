import { WEEKDAY_DATE_YEAR_ABBREVIATED } from '@/core/constants';
import { getTime } from '@/core/formats';
import { useAccount } from '@/ui/contexts';
import type { ChatMessage } from '../messages/ChatMessage';
import { ListEntry } from '../rendering/ListEntry';
import { MessageGroups, type MessageGroupsProps } from './MessageGroups';

/** Each day of the reader, under its date. */
export function ChatMessageDays({ messages, ...rest }: MessageGroupsProps) {
  const { time_format_settings: settings } = useAccount();
  const days: ChatMessage[][] = [];
  for (const message of messages) {
    const day = days.at(-1);
    if (day?.[0]?.date === message.date) day.push(message);
    else days.push([message]);
  }
  return days.map((day, place) => {
    const { date, created_date } = day[0]!;
    // What wasn't sent stays at the end: its day may stand there for the second time.
    const isAgain = days.findIndex(([first]) => first!.date === date) < place;
    return (
      <div key={isAgain ? `${date} ${place}` : date} className="chat__day">
        <ListEntry className="message__day">
          {getTime(created_date, WEEKDAY_DATE_YEAR_ABBREVIATED, null, settings)}
        </ListEntry>
        <MessageGroups messages={day} {...rest} />
      </div>
    );
  });
}
