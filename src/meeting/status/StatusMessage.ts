import type { MessageId } from '@/locales';

type StatusKind = 'error' | 'warning' | 'success' | 'info';

/** The viewer's microphone, their camera, or what they share beside it. */
export type StatusSubject = 'audio' | 'video' | 'content';

/** What people can do about it. */
export interface StatusLink {
  readonly link: MessageId;
  readonly linkFunction?: () => void;
  /** A page of ours or of the site's support. It opens beside the meeting. */
  readonly linkUrl?: string;
}

/** What a text depends on beside its cause. */
export interface StatusValues {
  readonly isMobileApp?: boolean;
  readonly showConnectionTestLink?: boolean;
  /** Whether it hasn't mended itself for a while. */
  readonly manualRetry?: boolean;
  readonly helpUrl?: string | undefined;
  /** The people whom it concerns. */
  readonly names?: readonly string[];
}

type Rule<T> = (values: StatusValues) => T;

type ContentValues = Readonly<Record<string, string | number>>;

/** One thing that can be wrong, or needs attention. */
export interface StatusEntry {
  readonly key: string;
  /** The higher one is shown. It is also the code that people read to support. */
  readonly priority: number;
  readonly type: StatusKind;
  /** The one thing that can mend it; anything that belongs to the cause can, where there is none. */
  readonly about?: StatusSubject;
  readonly content: MessageId | Rule<MessageId>;
  /** What the text names beside its code. */
  readonly contentValues?: Rule<ContentValues>;
  readonly link?: StatusLink | Rule<StatusLink | undefined>;
  readonly helpUrl?: Rule<string | undefined>;
  readonly canBeDismissed?: boolean | Rule<boolean>;
  /** The message for a while after it has gone by itself. */
  readonly resolvedMessage?: MessageId;
  readonly showSpinner?: boolean;
  /** Whether it lies over the room, in place of a line of its own. */
  readonly usesOverlay?: boolean;
}

/** The same as it is shown. */
export interface StatusMessage extends Partial<StatusLink> {
  readonly key: string;
  readonly priority: number;
  readonly type: StatusKind;
  readonly iconName: 'info' | 'check' | 'warning';
  readonly content: MessageId;
  readonly contentValues?: ContentValues | undefined;
  readonly helpUrl?: string | undefined;
  readonly canBeDismissed: boolean;
  readonly resolvedMessage?: MessageId | undefined;
  readonly showSpinner: boolean;
  readonly usesOverlay: boolean;
}

const icons: Readonly<Record<StatusKind, StatusMessage['iconName']>> = {
  info: 'info',
  success: 'check',
  warning: 'warning',
  error: 'warning',
};

const apply = <T>(rule: T | Rule<T>, values: StatusValues): T =>
  typeof rule === 'function' ? (rule as Rule<T>)(values) : rule;

export const buildStatusMessage = (entry: StatusEntry, values: StatusValues = {}): StatusMessage => ({
  key: entry.key,
  priority: entry.priority,
  type: entry.type,
  iconName: icons[entry.type],
  content: apply(entry.content, values),
  contentValues: entry.contentValues?.(values),
  ...apply<StatusLink | undefined>(entry.link, values),
  helpUrl: entry.helpUrl?.(values),
  canBeDismissed: apply(entry.canBeDismissed ?? true, values),
  resolvedMessage: entry.resolvedMessage,
  showSpinner: entry.showSpinner ?? false,
  usesOverlay: entry.usesOverlay ?? false,
});
