/*
 * Builds one record per colleague, with contact details, picture and a presence code, and delivers
 * it in two ways. An HTTP request gets the undeleted accounts of the caller's organization; the
 * channel afterwards gets single changes. These come from a timer that works out the presence
 * codes anew, compares them with those of the previous round and pushes each difference to
 * subscribers of the same organization.
 */
import type { ChatParticipant, PresenceCode } from '../../../../src/chat/rooms/ChatRoom';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { admitAccount } from '../../people/accounts/accountToken';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { isAway, isPresent } from '../../people/presence';

const LOOK_MS = 1_000;

/** Everybody in a company, and who of them is there: told as soon as it changes. */
export function openColleagues(service: Service): void {
  const { http, data, cable, onClose } = service;

  const presenceOf = ({ id, notification_paused_until: end }: Account): PresenceCode => {
    if (!isPresent(service, id)) return 0;
    // The order of the checks decides: absence hides a pause, and a pause hides being away.
    // Somebody present whose pause ends in five minutes gets 3 even when away, and 1 or 2 once
    // that time has passed.
    if (end && Date.parse(end) > Date.now()) return 3;
    return isAway(service, id) ? 2 : 1;
  };
  const colleague = (account: Account): ChatParticipant => ({
    id: account.id,
    account_id: account.id,
    person_id: account.person.id,
    name: account.person.name,
    email: account.person.email,
    tz: account.person.time_zone,
    picture_url: pictureAddress(service, account.picture),
    user_presence: { details: presenceOf(account) },
  });

  http.get('/chat_participants', ({ session }) => {
    const { organization_id } = signedIn(data, session);
    return data.accounts
      .filter((account) => !account.deleted_at && account.organization_id === organization_id)
      .map(colleague);
  });

  const channel = cable.channel<Account>('ChatParticipantsChannel', {
    admit: (params, session) => findAccount(data, admitAccount(service)(params, session)),
  });
  /** Pauses end and connections break without a word, so what was told last is compared with what is. */
  let told = new Map<number, PresenceCode>();
  const look = () => {
    const now = new Map(
      data.accounts
        .filter(({ deleted_at }) => !deleted_at)
        .map((account) => [account.id, presenceOf(account)]),
    );
    const before = told;
    // Replaced before the check for subscribers, so that whoever subscribes later isn't sent
    // changes from rounds in which nobody listened.
    told = now;
    if (channel.subscribers.size === 0) return;
    for (const account of data.accounts) {
      const { id, organization_id } = account;
      if (now.get(id) === before.get(id)) continue;
      // A deleted account stays in the list but is missing from the new map, which gives DELETE
      // once. In the next round it is in neither map and is skipped above.
      const event = !now.has(id) ? 'DELETE' : before.has(id) ? 'UPDATE' : 'CREATE';
      channel.push({ event, record: colleague(account) }, (who) => who.organization_id === organization_id);
    }
  };
  const timer = setInterval(look, LOOK_MS);
  onClose(() => clearInterval(timer));
}
