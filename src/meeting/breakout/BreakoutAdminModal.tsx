/*
 * Runs the window in which moderators plan breakout rooms, open them, watch them and close them.
 * The open rooms come from BreakoutStore, while the host's changes live in a local plan; a plan
 * with rooms in it means editing. Opening merges that plan with what happened meanwhile, sends it,
 * and empties it on success, so that the received rooms show again. Moves of participants trigger
 * a quiet reload, which leaves the plan alone.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { dispatch, useStore } from '@/core/dispatcher';
import { ConferenceCall, InCallModalActions, ParticipantStore } from '@/meeting/state';
import { Alert } from '@/ui/alert/Alert';
import { Button, buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { FormError } from '@/ui/form/FormError';
import { useSaving } from '@/ui/form/useSaving';
import { Loading } from '@/ui/loading/Loading';
import { Modal, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { BreakoutAdminActions } from './BreakoutAdminActions';
import { BreakoutStore } from './BreakoutStore';
import { PlanStart } from './PlanStart';
import { getPeople, isExpected, type People } from './people';
import { addRooms, fillRooms, MOST, type Plan, withOthersMoves, withoutClosed } from './plan';
import { RoomGrid } from './RoomGrid';
import { WriteToAll } from './WriteToAll';
import './breakouts.css';

const { hideBreakoutAdmin: hide } = InCallModalActions;
/**
 * One shared instance, because useKeptPlan compares plans by identity and a fresh empty array
 * would count as a change.
 */
const NO_PLAN: Plan = [];
const SETTLE_MS = 300;

/** The people whom chance puts into rooms: not the host who presses the button, and stays with those who are left. */
const toSpread = (people: People) => {
  // Without a current participant this is undefined, and nobody is left out.
  const own = ParticipantStore.getCurrent()?.person_id;
  return [...people.keys()].filter((id) => id !== own);
};

/** Who is asked where, and which moderators have gone somewhere: it changes when any of them plans rooms. */
const readPlaces = () =>
  ParticipantStore.getAll()
    .map(
      ({ id, breakout_invitation_conference_call_id: room, twin_in_breakout: isAway, isModerator }) =>
        (room || (isAway && isModerator)) && `${id} ${room} ${isAway && isModerator}`,
    )
    .filter(Boolean)
    .join();

/** The rooms as they are now, asked for when the window opens, and again whenever another moderator has changed them. */
function useRooms(primary: number | null | undefined) {
  // Only load moves the phase. The later reloads call loadRooms directly, so the window doesn't
  // fall back to the spinner, and a failed reload leaves the known rooms on show.
  const [phase, setPhase] = useState<'loading' | 'there' | 'failed'>('loading');
  const load = useCallback(async () => {
    setPhase('loading');
    const { error } = await BreakoutAdminActions.loadRooms(primary);
    setPhase(error ? 'failed' : 'there');
  }, [primary]);
  useEffect(() => void load(), [load]);
  // readPlaces gives a string, which compares by value: a person 7 invited to room 31 who hasn't
  // left adds '7 31 false'. Other changes to participants leave it equal and cause no request.
  const places = useStore(ParticipantStore, readPlaces);
  const known = useRef(places);
  useEffect(() => {
    // True on the first run, when load has already asked for the rooms.
    if (known.current === places) return undefined;
    known.current = places;
    // fifty rooms close one after the other
    const timer = setTimeout(() => void BreakoutAdminActions.loadRooms(primary), SETTLE_MS);
    // Every further change within 300 ms cancels the waiting request and starts the wait again, so
    // a burst of changes ends in one request after the last of them.
    return () => clearTimeout(timer);
  }, [places, primary]);
  return { phase, load, rooms: useStore(BreakoutStore, BreakoutStore.getRooms) };
}

/** A plan that was never opened is there again when its host comes back to it in this meeting. */
function useKeptPlan() {
  const [plan, setPlan] = useState<Plan>(BreakoutStore.getPlan);
  // The effect below runs once, and its cleanup would otherwise see the plan of the first render;
  // the ref gives it the latest.
  const last = useRef(plan);
  last.current = plan;
  useEffect(() => {
    // Noted on opening, so that a plan isn't kept for a different meeting when the window goes
    // away because the call changed.
    const meeting = ConferenceCall.get('id');
    return () => {
      const isHere = ConferenceCall.isLoaded() && ConferenceCall.get('id') === meeting;
      // A room with an id exists already, so a plan with ids 31 and undefined is an edit of open
      // rooms and is dropped as a whole. Only a plan made entirely of new rooms is kept.
      const kept = last.current.some(({ id }) => id !== undefined) ? NO_PLAN : last.current;
      if (isHere && kept !== BreakoutStore.getPlan())
        dispatch({ type: 'BREAKOUT_PLAN_KEPT', plan: kept, meeting });
    };
  }, []);
  return [plan, setPlan] as const;
}

/** With the last room the window is done: whoever had everybody back isn't asked for new rooms. */
function useEnd(isOpen: boolean, isEditing: boolean): void {
  // Remembers the previous state, so that only the step from open to none closes the window.
  // Opened with no rooms, it stays for the start form; if the last room closes during an edit, it
  // stays for the plan.
  const wasOpen = useRef(false);
  useEffect(() => {
    if (wasOpen.current && !isOpen && !isEditing) hide();
    wasOpen.current = isOpen;
  }, [isOpen, isEditing]);
}

/** Where moderators split the meeting into rooms, see who is where, and have everybody back. */
export function BreakoutAdminModal() {
  // Read once, so the main meeting's id stays the same for as long as the window is open.
  const [primary] = useState(ConferenceCall.getPrimaryId);
  const { phase, load, rooms } = useRooms(primary);
  const people = useStore(ParticipantStore, getPeople);
  /** What the host changes. Nothing that happens meanwhile takes it away. */
  const [plan, setPlan] = useKeptPlan();
  /** The open rooms as they were when the host began to change them. */
  const began = useRef(NO_PLAN);
  const calls = useStore(BreakoutStore, BreakoutStore.getCalls);
  const { notice, setNotice, isSaving, save } = useSaving();
  // Derived, not stored: setting NO_PLAN is what ends editing, and any plan with a room begins it.
  const isEditing = plan.length > 0;
  const isOpen = rooms.length > 0;
  useEnd(phase === 'there' && isOpen, isEditing);

  const open = async () => {
    // Taken from the store at the moment of the press, since the rooms may have changed since
    // editing began.
    const now = BreakoutStore.getRooms();
    // Needs three states: the host's plan, the rooms when editing began, and the rooms now. For a
    // first plan the middle one is still empty.
    const wanted = withoutClosed(withOthersMoves(plan, began.current, now), now);
    // If saving fails the plan stays as it is, so the host can try again without redoing it.
    if (await save(() => BreakoutAdminActions.submitDraft(wanted, primary))) setPlan(NO_PLAN);
  };
  // With rooms open the window closes; otherwise plan and rooms are both empty, which leads back
  // to the start form.
  const cancel = () => {
    setPlan(NO_PLAN);
    setNotice(undefined);
    if (isOpen) hide();
  };

  const title = (
    <ModalHeader>
      <ModalTitle>
        <Text id="breakout_admin_modal.title" />
      </ModalTitle>
    </ModalHeader>
  );
  // These early returns must stay below all the hooks, which have to run in the same order in
  // every render.
  if (phase !== 'there')
    return (
      <Modal size="small" onClose={hide}>
        {title}
        <ModalBody>
          {phase === 'loading' ? <Loading centered /> : <FetchFailed onRetry={() => void load()} />}
        </ModalBody>
      </Modal>
    );
  if (!isEditing && !isOpen)
    return (
      <Modal size="xsmall" onClose={hide}>
        {title}
        <ModalBody>
          <PlanStart
            people={toSpread(people).length}
            onCancel={hide}
            onNext={(count, isFilled) => {
              // Filled or not, the new rooms make the plan non-empty, and that replaces this form
              // with the grid.
              const empty = addRooms(NO_PLAN, count);
              setPlan(isFilled ? fillRooms(empty, toSpread(people)) : empty);
            }}
          />
        </ModalBody>
      </Modal>
    );
  // For an empty list this is true, but the buttons that use it show only outside editing, where
  // at least one room is open.
  const areClosing = rooms.every(({ closing }) => closing);
  // Adds up over all rooms: with one person expected in the first and two in the second, the line
  // below the grid says 3.
  const expected = rooms.flatMap(({ person_ids }) =>
    person_ids.filter((id) => isExpected(people, id)),
  ).length;
  return (
    <Modal size="large" className="breakouts" onClose={hide}>
      {title}
      <ModalBody>
        <Alert
          open={notice !== undefined}
          type="error"
          message={notice && <FormError error={notice.content} />}
        />
        {/* the rooms show it; who listens hears it */}
        <div className="unseen" role="log">
          {calls.map(({ person, breakout }) => (
            <p key={breakout.id}>
              <Text
                id="breakout.help_request_modal.description"
                values={{ participant: person.name, breakout: breakout.subject }}
              />
            </p>
          ))}
        </div>
        <RoomGrid rooms={isEditing ? plan : rooms} people={people} isEditing={isEditing} onChange={setPlan} />
        {isEditing ? (
          <p className="small quiet">
            <Text id="breakout_admin_modal.how" />
          </p>
        ) : (
          <>
            <p className="small quiet breakouts__expected" role="status">
              {expected > 0 && <Text id="breakout_admin_modal.expected" values={{ count: expected }} />}
            </p>
            <WriteToAll />
          </>
        )}
      </ModalBody>
      <footer className="modal__footer breakouts__foot">
        {isEditing ? (
          <>
            <button type="button" className="link breakouts__other" onClick={cancel}>
              <Text id={isOpen ? 'breakout_admin_modal.cancel_edit' : 'breakout_admin_modal.reset'} />
            </button>
            <Button
              look="tertiary"
              disabled={plan.length >= MOST}
              onClick={() => setPlan((before) => addRooms(before, 1))}
            >
              <Text id="breakout_admin_modal.add_room" />
            </Button>
            <Button look="tertiary" onClick={() => setPlan((before) => fillRooms(before, toSpread(people)))}>
              <Text id="breakout_admin_modal.auto_assign" />
            </Button>
            <LoadingButton
              type="button"
              className={buttonClasses({ look: 'primary' })}
              text={<Text id={isOpen ? 'breakout_admin_modal.save_edit' : 'breakout_admin_modal.submit'} />}
              loading={isSaving}
              onClick={() => void open()}
            />
          </>
        ) : (
          <>
            <button
              type="button"
              className="link breakouts__other breakouts__other--danger"
              aria-disabled={areClosing || undefined}
              onClick={() => areClosing || void BreakoutAdminActions.closeAll(primary)}
            >
              <Text id={areClosing ? 'breakout_admin_modal.all_closing' : 'breakout_admin_modal.close_all'} />
            </button>
            <Button
              look="tertiary"
              disabled={areClosing}
              onClick={() => {
                // The snapshot and the plan start from the same rooms. Later differences between
                // the snapshot and the store are therefore changes that didn't come from this
                // plan.
                began.current = rooms;
                setPlan(rooms);
              }}
            >
              <Text id="breakout_admin_modal.edit" />
            </Button>
          </>
        )}
      </footer>
    </Modal>
  );
}
