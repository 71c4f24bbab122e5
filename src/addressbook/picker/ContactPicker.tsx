import {
  type ClipboardEvent,
  type CSSProperties,
  type FocusEvent,
  type KeyboardEvent,
  type ReactNode,
  useId,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { Chip } from '@/ui/chips/Chip';
import { Book } from '@/ui/frames/Book';
import { keyboardNavigation } from '@/ui/layout/keyboard';
import { VirtualList } from '@/ui/list/VirtualList';
import { Text, useMessage } from '@/ui/text';
import type { Contact, ContactId, ListedPerson } from '../contacts/Contact';
import { ContactStore } from '../contacts/ContactStore';
import { GroupStore } from '../groups/GroupStore';
import { readAddresses } from './addressList';
import { ChosenVoice } from './ChosenVoice';
import { NoMatch } from './NoMatch';
import { isContact, type Option } from './Option';
import { PickerRow } from './PickerRow';
import { peopleByAddress } from './peopleByAddress';
import './contact-picker.css';

type Props = {
  /** Ids of those who are chosen; `_uuid` of those who are still being created. */
  chosen: readonly ContactId[];
  onAdd: (people: readonly Contact[]) => void;
  onRemove: (id: ContactId) => void;
  /** Whether somebody can be chosen, and what is said of those who can't. */
  canAdd?: (contact: Contact) => boolean;
  whyNot?: MessageId;
  /** Offers groups as well: choosing one chooses its members. */
  withGroups?: boolean;
  /** Finds people who were chosen and have left the address book since. */
  findOther?: (id: ContactId) => ListedPerson | undefined;
  /** More buttons in a contact's line. Tab stops at them only in the line that the arrow keys have reached. */
  actions?: (contact: Contact, isCurrent: boolean) => ReactNode;
  /** A sign behind the name of somebody chosen. */
  sign?: (person: ListedPerson) => ReactNode;
  /** Other ways to add people, behind the field. */
  more?: ReactNode;
  autoFocus?: boolean;
  'aria-label': string;
  placeholder: string;
};

const everybody = () => true;

/** A name says who somebody is, unless others have it too. */
const shortName = ({ name, email }: ListedPerson) =>
  (ContactStore.findAllByName(name).length > 1 && email ? `${name} <${email}>` : name) || email || '';

/**
 * Chooses people: by a part of their name, from a list of thousands, or by typing and pasting addresses. A list is
 * taken when it is complete: when it is pasted, or at a comma or Enter.
 */
export function ContactPicker({
  chosen,
  onAdd,
  onRemove,
  canAdd = everybody,
  whyNot,
  withGroups = false,
  findOther,
  actions,
  sign,
  more,
  ...labels
}: Props) {
  const say = useMessage();
  const listId = useId();
  const input = useRef<HTMLInputElement>(null);
  const [typed, setTyped] = useState('');
  const [place, setPlace] = useState<number>();
  const [fault, setFault] = useState<MessageId>();
  const contacts = useStore(ContactStore, ContactStore.all);
  const groups = useStore(GroupStore, GroupStore.all);

  const wanted = typed.trim();
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is searched, the stores know by themselves
  const options = useMemo<readonly Option[]>(
    () => [...ContactStore.search(wanted), ...(withGroups ? GroupStore.search(wanted) : [])],
    [wanted, withGroups, contacts, groups],
  );
  // An empty field means nobody: a stray Enter invites no one.
  const current = place ?? (wanted ? 0 : -1);
  const ids = new Set(chosen.map(String));

  function write(text: string) {
    setTyped(text);
    setPlace(undefined);
    setFault(undefined);
  }
  function add(people: readonly Contact[], staysHere = true) {
    const able = people.filter(canAdd);
    if (able.length) onAdd(able);
    write('');
    if (staysHere) input.current?.focus();
  }
  /** Whether the text was a list of addresses. */
  function addAddresses(text: string, staysHere?: boolean): boolean {
    const mailboxes = readAddresses(text);
    if (!mailboxes) return false;
    const found = peopleByAddress(mailboxes);
    add(found.people, staysHere);
    setFault(found.fault);
    return true;
  }
  function choose(option: Option) {
    add(isContact(option) ? [option] : ContactStore.getContactsForGroup(option));
  }

  function onKeyDown(event: KeyboardEvent) {
    const { key } = event;
    if (event.nativeEvent.isComposing) return;
    const option = options[current];
    if (key === 'Enter') {
      event.preventDefault();
      // A complete address means that person, whoever else it finds.
      if (addAddresses(typed)) return;
      if (option) choose(option);
      else if (wanted.includes('@')) setFault('validations.contacts.invalid_email');
    } else if (key === ',' || key === ';') {
      if (addAddresses(typed)) event.preventDefault();
    } else if (key === 'Backspace' && !typed) {
      const last = chosen.at(-1);
      if (last !== undefined) onRemove(last);
    } else if (/^(Arrow(Up|Down)|Page(Up|Down))$/.test(key)) {
      event.preventDefault();
      setPlace(keyboardNavigation(event, current, options.length));
    }
  }
  /** Leaving the field takes a complete address over. Going to another window doesn't: they are still typing. */
  function onBlur({ target, currentTarget, relatedTarget }: FocusEvent) {
    if (document.activeElement === target) return;
    if (!currentTarget.contains(relatedTarget as Node | null)) addAddresses(typed, false);
  }
  function onPaste(event: ClipboardEvent) {
    if (typed.trim()) return;
    const text = event.clipboardData.getData('text');
    if (addAddresses(text)) event.preventDefault();
  }

  const rowId = (index: number) => `${listId}-${index}`;
  const people = chosen.flatMap((id) => {
    const contact = ContactStore.find(id) ?? ContactStore.findCreated(String(id)) ?? findOther?.(id);
    return contact ? [{ id, contact, name: shortName(contact) }] : [];
  });
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears that the keyboard has left it, and is no control itself
    <div className="picker" onBlur={onBlur}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: a press beside the words means the field */}
      <div
        className="chips"
        onClick={({ target, currentTarget }) => target === currentTarget && input.current?.focus()}
      >
        {people.map(({ id, contact, name }) => (
          <Chip key={id} name={name} src={contact.picture_url ?? null} onRemove={() => onRemove(id)}>
            {sign?.(contact)}
          </Chip>
        ))}
        <input
          ref={input}
          className="fs-exclude"
          role="combobox"
          aria-haspopup="grid"
          aria-expanded={options.length > 0}
          aria-controls={listId}
          aria-activedescendant={options[current] ? rowId(current) : undefined}
          aria-autocomplete="list"
          aria-invalid={fault ? true : undefined}
          autoComplete="off"
          value={typed}
          onChange={({ target }) => write(target.value)}
          onKeyDown={onKeyDown}
          onPaste={onPaste}
          {...labels}
        />
        {more}
      </div>
      <ChosenVoice names={people.map(({ name }) => name)} />
      {fault && (
        <p className="picker__fault" role="alert">
          <Text id={fault} />
        </p>
      )}
      <Book className="picker__list">
        <div
          id={listId}
          className="picker__rows"
          style={{ '--rows': Math.min(options.length, 7) } as CSSProperties}
        >
          <VirtualList
            role="grid"
            aria-label={say('schedule.participants.search.placeholder')}
            rowCount={options.length}
            scrollToIndex={current}
            noRowsRenderer={() => <NoMatch typed={wanted} onAdd={() => addAddresses(wanted)} />}
            rowRenderer={({ index }) => {
              const option = options[index];
              if (!option) return null;
              const isChosen = isContact(option) && ids.has(String(option.id));
              return (
                <PickerRow
                  id={rowId(index)}
                  option={option}
                  found={wanted}
                  current={index === current}
                  chosen={isChosen}
                  refused={isContact(option) && !canAdd(option) ? whyNot : undefined}
                  onPress={() => (isChosen ? onRemove(option.id) : choose(option))}
                >
                  {isContact(option) && actions?.(option, index === current)}
                </PickerRow>
              );
            }}
          />
        </div>
      </Book>
    </div>
  );
}
