declare module '../../../ground/area' {
  interface Tables {
    storedSpans: StoredSpan;
    filesRetentions: Retention;
  }
}

/** From when to when a file took room, for the bill: it stays when the file is gone. Its id is the file's. */
export interface StoredSpan {
  id: number;
  account_id: number;
  organization_id: number;
  filename: string;
  size: number;
  created_at: string;
  deleted_at: string | null;
}

type Interval = 'day' | 'month' | 'year';

/** How long a company keeps its files; without a value as long as it is a customer. */
export interface Retention {
  id: number;
  organization_id: number;
  recordings_value: number | null;
  recordings_interval: Interval | null;
  shared_during_meetings_value: number | null;
  shared_during_meetings_interval: Interval | null;
}

const MONTH_BEGIN = /^\d{4}-(0[1-9]|1[0-2])$/;
export const isMonth = (text: string) => MONTH_BEGIN.test(text);

/** A file of 1 GB that lay there for the whole month has 1 GB; one that came in its middle half of it. */
export function billedFile(span: StoredSpan, from: Date, to: Date) {
  const begin = Math.max(from.getTime(), Date.parse(span.created_at));
  const end = Math.min(to.getTime(), Date.parse(span.deleted_at ?? to.toISOString()));
  const share = Math.max(0, end - begin) / (to.getTime() - from.getTime());
  const { organization_id: _, ...file } = span;
  return { ...file, gb_month: Math.round(span.size * share) };
}
