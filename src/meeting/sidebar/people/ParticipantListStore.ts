import { isEqual } from 'es-toolkit';
import type { Draft } from 'immer';
import { WaitingRoomStatus } from '@/core/constants';
import type { AnyAction } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import { API_VERSION } from '@/core/requests';
import { derived, InCallStore, isScreened, type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { orderParticipants } from './orderParticipants';

interface ListState {
  readonly participantIds: readonly number[];
  /** The people of the main meeting, while the viewer sits in a breakout room. */
  readonly mainParticipantIds: readonly number[];
}
type People = readonly ParticipantRecord[];

const { WAITING, ADMITTED, DENIED, LEFT } = WaitingRoomStatus;
const NOBODY: People = [];
const found = (ids: readonly number[], _people: People): People =>
  ids.flatMap((id) => ParticipantStore.get(id) ?? []);
const idsOf = (people: People) => orderParticipants(people).map(({ id }) => id);

/**
 * Takes part, or was asked to; whoever was turned away stays in sight, and can be let in. Those who only watch the
 * stream have a list of their own.
 */
const isListed = ({ recorder, streaming, ...one }: ParticipantRecord) =>
  !recorder &&
  (one.joined || one.rsvp || one.twin_in_breakout || one.waiting_room_status === DENIED) &&
  (API_VERSION < 1 || !streaming);
const isAtDoor = ({ waiting_room_status: status, isStreaming }: ParticipantRecord) =>
  Boolean(status) && status !== ADMITTED && status !== DENIED && !isStreaming;
const isInside = (one: ParticipantRecord) => !one.twin_in_waiting_room_breakout && !isAtDoor(one);

/** In which order the panel lists people. What is known of them stays in `ParticipantStore`, and is read there. */
class ParticipantList extends InCallStore<ListState> {
  protected override handlers = this.handle({
    RECEIVE_PARTICIPANTS: (state) => this.#order(state),
    UPDATE_PARTICIPANTS: (state) => this.#order(state),
  });

  constructor() {
    super({ participantIds: [], mainParticipantIds: [] });
    // people may be here before anybody asks for the list
    this.change((state) => this.#order(state));
    ParticipantStore.listen('CHANGE', () => this.emit('CHANGE'));
  }

  protected override receive(action: AnyAction): void {
    this.waitFor(ParticipantStore);
    super.receive(action);
  }

  #order(state: Draft<ListState>): void {
    const participantIds = idsOf(ParticipantStore.getAll());
    const mainParticipantIds = idsOf(ParticipantStore.getMain());
    if (!isEqual(participantIds, this.state.participantIds)) state.participantIds = participantIds;
    if (!isEqual(mainParticipantIds, this.state.mainParticipantIds))
      state.mainParticipantIds = mainParticipantIds;
  }

  /** The people of this meeting, or of the main one, in order: worked out once after a change. */
  #all = derived(() => [this.state.participantIds, ParticipantStore.getAll()], found);
  #main = derived(() => [this.state.mainParticipantIds, ParticipantStore.getMain()], found);
  #select = <R>(select: (people: People) => R) => {
    const here = derived(() => [this.#all()], select);
    const there = derived(() => [this.#main()], select);
    return (main = false): R => (main ? there() : here());
  };

  #inside = this.#select((people) => people.filter((one) => isListed(one) && isInside(one)));
  /** Who is there, was there or should be; with a filter, those whose name as the viewer sees it holds that. */
  getJoinedAndInvited(filter = '', main = false): People {
    const people = this.#inside(main);
    if (!filter) return people;
    const wanted = filter.toLowerCase();
    const seesAll = ParticipantStore.isCurrentModerator();
    return people.filter((one) =>
      PhoneNumberDisplay.displayCallerIdByRole(one, seesAll).toLowerCase().includes(wanted),
    );
  }
  /** Who watches the stream of the webinar. */
  getStreamingAttendees = (main = false): People =>
    main ? NOBODY : ParticipantStore.getStreamingAttendees();
  getWaitingRoom = this.#select((people) =>
    people.filter(
      (one) =>
        one.twin_in_waiting_room_breakout ||
        (one.waiting_room_status === WAITING && !one.isPhone && !one.twin_in_breakout),
    ),
  );
  /** How many of those who wait have answered the questions at the door, and how many haven't. */
  getWaitingScreenedStatus = this.#select((people): readonly [screened: number, unscreened: number] => {
    const waiting = people.filter(
      (one) =>
        one.waiting_room_status === WAITING ||
        (one.twin_in_breakout && one.waiting_room_status === LEFT) ||
        one.twin_in_waiting_room_breakout,
    );
    const screened = waiting.filter(isScreened).length;
    return [screened, waiting.length - screened];
  });
}

export const ParticipantListStore = new ParticipantList();
