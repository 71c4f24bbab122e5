import { messageFor, serverText } from '@/locales';

const FAMILY = 'billing_groups.names.';

/** What a group of dial-in numbers is called: a site has texts for its own groups, and may have made others. */
export function groupText(name = '') {
  const bare = name.startsWith(FAMILY) ? name.slice(FAMILY.length) : name;
  return messageFor(FAMILY, bare, serverText(bare));
}
