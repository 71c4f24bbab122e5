import type { ReactNode } from 'react';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

type Props = {
  conference: {
    readonly source?: string;
    readonly recurring?: string;
    readonly broadcast_stream?: boolean;
  };
  /** The subject, perhaps with marks in it. */
  children: ReactNode;
};

/** A meeting's subject, with the signs of what it is besides. */
export function ConferenceTitle({ conference, children }: Props) {
  const say = useMessage();
  const { source, recurring, broadcast_stream } = conference;
  return (
    <span className="fs-exclude">
      {children}
      {recurring && <Icon name="repeat" size="small" title={say('schedule.recurring.repeats')} />}
      {broadcast_stream && <Icon name="streaming" size="small" title={say('broadcast_stream.name')} />}
      {source === 'google' && <Icon name="google" size="small" title={say('schedule.edit.google')} />}
    </span>
  );
}
