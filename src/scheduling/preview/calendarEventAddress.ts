import { Site } from '@/session/site';

/** Where a meeting is changed that the outside calendar keeps; it names events by both parts of their key. */
export function calendarEventAddress(sourceId: string): string {
  const key = btoa(sourceId.split('::').reverse().join(' ')).replace(/==$/, '');
  const base = Site.getInfo('google_calendar_url') ?? 'https://calendar.google.com';
  return `${base}/calendar/r/eventedit/${key}`;
}
