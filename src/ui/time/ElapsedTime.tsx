import { useEffect, useState } from 'react';
import type { TimeFormatOptions, TimeFormatSettings } from '@/core/constants';
import { getTime } from '@/core/formats';
import type { MessageId } from '@/locales';
import { useAccount } from '../contexts';
import { Text } from '../text';

type Props = {
  format?: Partial<TimeFormatOptions>;
  /** Milliseconds between two looks at the clock. */
  interval?: number;
  /** Milliseconds before now. */
  relativeTo?: number;
  /** A text that receives the time as `time`. */
  messageId?: MessageId;
  timeFormatSettings?: Partial<TimeFormatSettings> | null;
  className?: string;
};

const CLOCK: Partial<TimeFormatOptions> = {
  abbreviate: false,
  weekday: true,
  date: true,
  year: false,
  time: true,
  timeZone: false,
};

/** The time that lies `relativeTo` before now; without it, a clock. Only its own text is redrawn. */
export function ElapsedTime({
  format = CLOCK,
  interval = 1000,
  relativeTo = 0,
  messageId,
  timeFormatSettings,
  className,
}: Props) {
  const account = useAccount();
  const settings = timeFormatSettings ?? account.time_format_settings;
  const read = () => getTime(Date.now() - relativeTo, format, undefined, settings);
  const [time, setTime] = useState(read);
  // Equal formats and settings are one, however often their owner writes them anew.
  const terms = JSON.stringify([format, settings, relativeTo]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: `terms` stands for all that `read` uses
  useEffect(() => {
    setTime(read());
    const timer = setInterval(() => setTime(read()), interval);
    return () => clearInterval(timer);
  }, [terms, interval]);
  return messageId ? <Text id={messageId} values={{ time }} /> : <span className={className}>{time}</span>;
}
