/*
 * Draws one list of contacts under its title, with the opened contact in a panel beside it. The
 * address decides everything: placeOf turns the path and `from` into the list, its type or group,
 * and the opened id. Links to a contact carry the list along as `from`, so the same list stays in
 * view while the panel is open, and closing the panel can lead back to it.
 */
import { Link, useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Empty } from '@/ui/empty/Empty';
import { Beside } from '@/ui/frames/Beside';
import { PageHead } from '@/ui/frames/Page';
import { Text, useMessage } from '@/ui/text';
import type { Contact } from '../contacts/Contact';
import { ContactActions } from '../contacts/ContactActions';
import { GroupStore } from '../groups/GroupStore';
import { ContactList } from '../list';
import { addresses, placeOf } from './addresses';
import { CallButton } from './CallButton';
import { ContactPanel } from './ContactPanel';

/**
 * CallButton decides for itself whether it shows. A meeting needs both the feature and a contact
 * who has an account.
 */
function RowActions({ contact }: { contact: Contact }) {
  const say = useMessage();
  const canMeet = useStore(Features, () => Features.enabled('FEATURE_FLAG_VIDEO_CALL_OUT'));
  return (
    <>
      <CallButton contact={contact} className="address-book__do" size="small" />
      {canMeet && contact.has_account && (
        <IconButton
          className="address-book__do"
          icon="video-camera"
          size="small"
          label={say('address_book.start_video_meeting')}
          onClick={() => void ContactActions.inviteToMeeting(contact)}
        />
      )}
    </>
  );
}

/**
 * The import is offered only where the list is truly empty and can be filled by hand; otherwise it
 * just says that nothing matches.
 */
const Nobody = ({ isFiltered }: { isFiltered: boolean }) =>
  isFiltered ? (
    <Empty title={<Text id="address_book.sidebar.no_match" />} />
  ) : (
    <Empty icon="group" title={<Text id="address_book.sidebar.no_contacts" />}>
      <Link className={buttonClasses({ look: 'tertiary' })} to={addresses.import}>
        <Text id="address_book.sidebar.import_contacts" />
      </Link>
    </Empty>
  );

/** One list of people, and beside it the contact who was opened from it. */
export function People() {
  const { pathname, state } = useLocation();
  // `list` is an address and also the key of ContactList: another list mounts a new one with an
  // empty search field, while opening people from the same list keeps what was typed.
  const { type, groupId, list, opened } = placeOf(pathname, state?.from);
  // Two cases give undefined here and must be kept apart: without a groupId this is a list by
  // type, while a groupId that isn't found gets its own title and neither list nor panel.
  const group = useStore(GroupStore, () => (groupId === undefined ? undefined : GroupStore.find(groupId)));
  const title = group ? (
    <span className="fs-exclude">{group.name}</span>
  ) : groupId !== undefined ? (
    <Text id="address_book.cannot_find_group" />
  ) : (
    <Text id={`address_book.sidebar.${type ?? 'all_contacts'}`} />
  );
  // Number(opened) is NaN when `opened` is undefined or 'create', and NaN equals no id, so no row
  // is marked as current. For `empty`, a missing type counts as 'account'; lists of other types
  // are treated as filtered even when nobody has typed, which keeps the import link out of them.
  return (
    <>
      <PageHead title={title}>
        {group ? (
          <Link className={buttonClasses({ look: 'tertiary' })} to={addresses.editGroup(group.id)}>
            <Text id="address_book.edit_group" />
          </Link>
        ) : (
          <>
            <Link className={buttonClasses({ look: 'tertiary' })} to={addresses.import}>
              <Text id="address_book.sidebar.import" />
            </Link>
            <Link
              className={buttonClasses({ look: 'tertiary' })}
              to={addresses.create}
              state={{ from: list }}
            >
              <Text id="address_book.sidebar.add_contact" />
            </Link>
          </>
        )}
      </PageHead>
      {(group || groupId === undefined) && (
        <Beside opened={opened && <ContactPanel key={opened} id={opened} list={list} />}>
          <ContactList
            key={list}
            contactType={type}
            group={group}
            linkTo={({ id }) => ({ to: addresses.contact(id), toState: { from: list } })}
            currentId={Number(opened)}
            actions={(contact) => <RowActions contact={contact} />}
            // Only one's own list is for oneself to fill.
            empty={(isFiltered) => <Nobody isFiltered={isFiltered || (type ?? 'account') !== 'account'} />}
          />
        </Beside>
      )}
    </>
  );
}
