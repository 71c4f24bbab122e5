/*
 * Lists, creates and changes the rooms that belong to a company, which lie in data.chat.rooms
 * beside those of meetings. A slug makes a room a channel; without one it is a private
 * conversation. Later changes of membership go through setMembers, so that reading begins and ends
 * with it, and each new or changed room is then pushed to the connected accounts that may read it.
 * The function handed back lets other code put one account into a channel or take it out under the
 * same rules.
 */
import { z } from 'zod';
import type { ChatRoom } from '../../../../src/chat/rooms/ChatRoom';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { mergeLists } from '../../../ground/mergeLists';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { admitAccount } from '../../people/accounts/accountToken';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { mayHave, notInPlan } from '../../people/features';
import type { ChatRoomRecord } from './ChatRoom';
import { beginReading, endReading } from './messages';
import { findRoom, isOfMeeting, mayRead } from './rooms';

/**
 * So night-2 passes, Night fails for its capital and 42 for want of a letter.
 */
const Slug = z
  .string()
  .regex(/^[a-z0-9-]+$/, 'chat_rooms.errors.slug_invalid_chars')
  // Channel "42" and room 42 would share one address.
  .regex(/[a-z]/, 'chat_rooms.errors.slug_no_letter')
  .max(80);
/**
 * All fields are optional, so a change touches only what it names. A new room without a slug is a
 * conversation.
 */
const Fields = z
  .object({ slug: Slug, description: z.string().max(1000), account_ids: z.array(z.number()).max(500) })
  .partial();
/** `known_account_ids`: the members that the editor saw when they began. */
const Changes = Fields.extend({ known_account_ids: z.array(z.number()).optional() });

/** The most channels of a company, and conversations of one person: the rooms of all companies are kept together. */
const MOST_ROOMS = 1000;

/** A company's channels and conversations. */
export function openTeamRooms(service: Service) {
  const { http, data, cable, newId } = service;

  // The stored ids are replaced by people with name and picture. An id that finds nobody is
  // dropped from the answer but stays in the record.
  const roomDocument = ({ account_ids = [], ...room }: ChatRoomRecord): ChatRoom => ({
    ...room,
    accounts: account_ids.flatMap((id) => {
      // A conversation keeps the name of somebody who is gone: else it would read as one with oneself.
      const account = room.slug ? findAccount(data, id) : data.accounts.find((one) => one.id === id);
      return account
        ? { id, name: account.person.name, picture_url: pictureAddress(service, account.picture) }
        : [];
    }),
  });
  // The rooms of meetings lie in the same list; a room without a company is turned away before
  // mayRead is asked.
  const isFor = (room: ChatRoomRecord, account: Account) =>
    room.organization_id !== undefined && mayRead({ id: room.id, team: room }, account);

  // The account found here is what the filter in tell later gets for each connection.
  const channel = cable.channel<Account>('ChatRoomsChannel', {
    admit: (params, session) => findAccount(data, admitAccount(service)(params, session)),
  });
  // Record and readers are taken from the room as it stands, so callers finish their changes
  // before they tell.
  const tell = (event: string, room: ChatRoomRecord) =>
    channel.push({ event, record: roomDocument(room) }, (account) => isFor(room, account));

  /** Only colleagues can be members. */
  const members = ({ organization_id }: Account, ids: readonly number[]) => [
    ...new Set(ids.filter((id) => findAccount(data, id)?.organization_id === organization_id)),
  ];
  /** There is one conversation of the same people, however many of them begin it. */
  const conversationOf = (ids: readonly number[]) =>
    data.chat.rooms.find(
      ({ room_type, organization_id, account_ids = [] }) =>
        organization_id !== undefined &&
        room_type === 'private_chat' &&
        account_ids.length === ids.length &&
        ids.every((id) => account_ids.includes(id)),
    );
  // A slug is unique within one company only. For a new room there is no id yet, so every room of
  // the company counts; a room being changed is left out by its id and can be saved under its own
  // slug. No slug means nothing to check.
  const refuseTaken = (slug: string | undefined, { id, organization_id }: Partial<ChatRoomRecord>) => {
    if (
      slug &&
      data.chat.rooms.some(
        (room) => room.slug === slug && room.organization_id === organization_id && room.id !== id,
      )
    )
      throw new Refusal(422, { slug: ['chat_rooms.errors.slug_taken'] });
  };

  // Reading is begun or ended only for those whose membership changes: from [12, 21] to [12, 30]
  // it begins for 30, ends for 21, and 12 is left alone. The old list has to be read before it is
  // replaced. The new one is in place before any reading begins or ends.
  function setMembers(team: ChatRoomRecord, ids: readonly number[]): void {
    const before = team.account_ids ?? [];
    team.account_ids = [...ids];
    const room = { id: team.id, team };
    for (const account of data.accounts) {
      const [was, is] = [before.includes(account.id), ids.includes(account.id)];
      if (is && !was) beginReading(service, room, account);
      if (was && !is) endReading(service, room, account);
    }
  }

  http.get('/chat_rooms', ({ session }) => {
    const account = signedIn(data, session);
    return data.chat.rooms.filter((room) => isFor(room, account)).map(roomDocument);
  });
  http.post('/chat_rooms', ({ session, body }) => {
    const account = signedIn(data, session);
    const { slug, description, account_ids = [] } = Fields.parse(body);
    const { organization_id } = account;
    refuseTaken(slug, { organization_id });
    // A conversation can't be opened for others; a channel can.
    const ids = members(account, slug ? account_ids : [account.id, ...account_ids]);
    // The same people lead back to the conversation they have, in whatever order they are named.
    // That comes before the check of the plan, so an existing conversation still opens where a new
    // one would be refused. The comparison by length needs ids without duplicates, which members
    // provides.
    const held = slug ? undefined : conversationOf(ids);
    if (held) return roomDocument(held);
    if (!mayHave(service, account, FeatureType.ENTERPRISE_CHAT)) throw notInPlan();
    // A channel is counted against the channels of the company, a conversation against the
    // company's rooms that its creator is in. With 999 one more fits; with 1000 it is refused.
    const others = data.chat.rooms.filter(
      (room) =>
        room.organization_id === organization_id &&
        (slug ? room.slug : room.account_ids?.includes(account.id)),
    );
    if (others.length >= MOST_ROOMS) throw new Refusal(422, `There is room for ${MOST_ROOMS} conversations.`);
    const room: ChatRoomRecord = {
      id: newId(),
      organization_id,
      account_ids: ids,
      ...(slug ? { room_type: 'main', slug, description: description ?? '' } : { room_type: 'private_chat' }),
    };
    data.chat.rooms.push(room);
    tell('CREATE', room);
    return roomDocument(room);
  });
  http.put<{ Params: { id: string } }>('/chat_rooms/:id', ({ session, params, body }) => {
    const account = signedIn(data, session);
    const found = findRoom(service, params.id);
    // Rooms of meetings and conversations can't be changed here, and neither can a channel by
    // somebody outside it. All of them get the same 404.
    const room = found && !isOfMeeting(found) ? found.team : undefined;
    if (!room?.slug || !room.account_ids?.includes(account.id))
      throw new Refusal(404, 'You are in no such channel.');
    // Both lists of ids are taken out of the changes, so Object.assign further down can't write
    // members past setMembers or store what the editor saw.
    const { account_ids: wanted, known_account_ids: known, ...changes } = Changes.parse(body);
    // This refusal has to come before setMembers: a taken slug then leaves the members as they
    // were.
    refuseTaken(changes.slug, room);
    // Others may have joined or left since the editor began, so the merge gets the present list as
    // well as the one they started from. Its result is still cut down to colleagues.
    if (wanted) setMembers(room, members(account, mergeLists(room.account_ids, wanted, known)));
    Object.assign(room, changes);
    tell('UPDATE', room);
    return roomDocument(room);
  });

  /** Joining and leaving a channel by oneself. */
  return function enrol(account: Account, id: unknown, isJoining: boolean): void {
    const room = findRoom(service, id);
    if (!room || isOfMeeting(room) || !room.team.slug || !mayRead(room, account))
      throw new Refusal(403, 'They can join no such channel.');
    // The account is taken out first in either case, so joining twice leaves one entry: 12 joining
    // [11, 12, 21] again gives [11, 21, 12]. Leaving without being a member changes nothing.
    const others = room.team.account_ids!.filter((one) => one !== account.id);
    setMembers(room.team, isJoining ? [...others, account.id] : others);
    tell('UPDATE', room.team);
  };
}
