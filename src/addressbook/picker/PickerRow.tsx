import { type ReactNode, useId } from 'react';
import type { MessageId } from '@/locales';
import { Avatar } from '@/ui/avatar/Avatar';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Marked, Text, useMessage } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import { reachOf } from '../rows';
import { isContact, type Option } from './Option';

type Props = {
  id: string;
  option: Option;
  found: string;
  /** Enter takes it. */
  current: boolean;
  chosen: boolean;
  /** Why it can't be chosen. */
  refused: MessageId | undefined;
  onPress: () => void;
  children?: ReactNode;
};

/** A person or a group to choose from the list: a tick waits under each picture. */
export function PickerRow({ id, option, found, current, chosen, refused, onPress, children }: Props) {
  const say = useMessage();
  const tick = useId();
  const isGroup = !isContact(option);
  const name = option.name || (isGroup ? '' : reachOf(option));
  const line = (
    <label htmlFor={tick} className="entry__main">
      <span className="entry__name">
        <Marked text={name} found={found} />
      </span>
      <span className="small quiet">
        {isGroup ? (
          <Text id="schedule.participants.group_member_info" values={{ count: option.members.length }} />
        ) : (
          name !== reachOf(option) && <Marked text={reachOf(option)} found={found} />
        )}
      </span>
    </label>
  );
  return (
    // biome-ignore lint/a11y/useFocusableInteractive lint/a11y/useSemanticElements: the field above keeps the focus and tells which row is meant
    <div id={id} role="row" className={classes('entry', 'fs-exclude', current && 'picker__current')}>
      {/* biome-ignore lint/a11y/useFocusableInteractive lint/a11y/useSemanticElements: what it holds takes the focus */}
      <div className="entry__line" role="gridcell">
        <span className="picker__pick">
          <input
            id={tick}
            type="checkbox"
            className="tick"
            // the field above does the same with its arrows and Enter: thousands of stops would bar the way on
            tabIndex={-1}
            checked={chosen}
            disabled={Boolean(refused)}
            aria-label={say(chosen ? 'buttons.remove_named' : 'buttons.add_named', { name })}
            onChange={onPress}
          />
          <Avatar name={name} src={isGroup ? null : option.picture_url}>
            {isGroup ? <Icon name="group" size="small" /> : undefined}
          </Avatar>
        </span>
        {refused ? (
          <Tooltip text={refused} className="entry__main" displayStyle="block">
            {line}
          </Tooltip>
        ) : (
          line
        )}
        <span className="entry__actions">
          {children}
          {current && !chosen && !refused && <Icon name="enter" size="small" color="muted" />}
        </span>
      </div>
    </div>
  );
}
