/*
 * Draws the page for somebody who comes before a meeting has opened: its subject, its start when
 * one is known, its host beside them, and a status line that differs between a paused webinar and
 * other meetings. It starts no timer and loads nothing; whoever renders it passes in fresh values,
 * and the text follows them.
 */
import type { ReactNode } from 'react';
import { getTime } from '@/core/formats';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { useAccount } from '@/ui/contexts';
import { Door } from '@/ui/frames/Door';
import { DoorHost, type Host } from '@/ui/frames/DoorHost';
import { Text } from '@/ui/text';

const FORMAT = { weekday: true, date: true, time: true, timeZone: true };

type Props = {
  subject: string | undefined;
  /**
   * Null, undefined or an empty string leaves out the whole line about the start, so no time is
   * formatted then.
   */
  start: string | null | undefined;
  host: Host | undefined;
  /** The hosts of a webinar are getting ready. */
  isPausedWebinar?: boolean;
  /** What people can do until then. */
  children?: ReactNode;
};

/** What somebody is early for, and when it begins. */
export function NotOpenDoor({ subject, start, host, isPausedWebinar, children }: Props) {
  const { time_format_settings } = useAccount();
  return (
    <Door brand={<BrandLogo />} beside={host && <DoorHost {...host} />}>
      <h1 className="display fs-exclude">{subject}</h1>
      {start && (
        <p className="lead">
          <Text
            id="meeting_not_open.starts"
            values={{ time: getTime(start, FORMAT, null, time_format_settings) }}
          />
        </p>
      )}
      <p className="quiet" role="status">
        <Text id={isPausedWebinar ? 'meeting_not_open.webinar' : 'meeting_not_open.meeting'} />
      </p>
      {children}
    </Door>
  );
}
