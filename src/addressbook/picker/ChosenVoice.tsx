import { useEffect, useRef, useState } from 'react';
import { useIntl, useMessage } from '@/ui/text';

/** Says to those who listen whom a press has added or taken away: the field that keeps the focus is only empty again. */
export function ChosenVoice({ names }: { names: readonly string[] }) {
  const say = useMessage();
  const { formatList } = useIntl();
  const [said, setSaid] = useState('');
  const before = useRef(names);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only who is chosen counts, not in which list
  useEffect(() => {
    const last = before.current;
    before.current = names;
    const added = names.filter((name) => !last.includes(name));
    const removed = last.filter((name) => !names.includes(name));
    if (added.length > 0) setSaid(say('schedule.participants.added', { names: formatList(added) }));
    else if (removed.length > 0)
      setSaid(say('schedule.participants.removed', { names: formatList(removed) }));
  }, [names.join()]);
  return (
    <p className="unseen fs-exclude" role="status">
      {said}
    </p>
  );
}
