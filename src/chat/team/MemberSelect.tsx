import type { KeyboardEvent } from 'react';
import { useState } from 'react';
import { Avatar } from '@/ui/avatar/Avatar';
import { Select } from '@/ui/select/Select';
import { useMessage } from '@/ui/text';
import type { ChatParticipant } from '../rooms/ChatRoom';

/** What is known of somebody who can be chosen; of members who have left the company their name alone. */
export type Member = Pick<ChatParticipant, 'account_id' | 'name' | 'picture_url'> & {
  readonly email?: string;
};

const labelOf = ({ name, email }: Member) => (email ? `${name} - ${email}` : name);
const finds = (member: Member, typed: string) =>
  labelOf(member).toLowerCase().includes(typed.trim().toLowerCase());

type Props = {
  people: readonly Member[];
  chosen: readonly Member[];
  onChange: (chosen: Member[]) => void;
  /** Enter where nothing is typed: the choice is made. */
  onDone?: () => void;
  autoFocus?: boolean;
  isClearable?: boolean;
  /** The list shows only while somebody types: it would cover what follows from the choice. */
  hidesList?: boolean;
  id?: string;
  'aria-labelledby'?: string;
  'aria-label'?: string;
};

/** Some of the colleagues: the first letters and Enter choose one. */
export function MemberSelect({ people, chosen, onChange, onDone, hidesList, ...rest }: Props) {
  const say = useMessage();
  const [typed, setTyped] = useState('');
  const press = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
    if (!typed) return onDone?.();
    // The arrows have chosen one already.
    if (event.currentTarget.getAttribute('aria-activedescendant')) return;
    const first = people.find((one) => !chosen.includes(one) && finds(one, typed));
    event.preventDefault();
    if (!first) return;
    onChange([...chosen, first]);
    setTyped('');
  };
  return (
    <Select<Member>
      isMulti
      className="fs-exclude"
      options={people}
      value={chosen}
      onChange={onChange}
      inputValue={typed}
      onInputChange={(text) => setTyped(text)}
      onKeyDown={press}
      filterOption={finds}
      hideDownArrow
      {...(hidesList && !typed && { menuIsOpen: false })}
      placeholder={say('dashboard.chat.start_new_chat.placeholder')}
      getOptionValue={({ account_id }) => account_id}
      getOptionLabel={labelOf}
      formatOptionLabel={({ name, email, picture_url }, { context }) => (
        <span className="line">
          <Avatar name={name} src={picture_url} size="small" />
          {name}
          {context === 'menu' && <span className="small quiet">{email}</span>}
        </span>
      )}
      {...rest}
    />
  );
}
