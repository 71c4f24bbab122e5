/*
 * Renders the notices about breakout rooms: one for closing rooms and invitations, one for the
 * room the viewer is in. Both read the call through readPlace, and closing takes precedence, so
 * the two don't offer a way back twice. The buttons either go to another room or send a request
 * through BreakoutAdminActions. Apart from the countdown's clock nothing is kept here; what shows
 * follows the stores.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';
import { VideoStore } from '@/media';
import { ConferenceCall, goToRoom, InCallModalsStore, ParticipantStore } from '@/meeting/state';
import { Notice, NoticeAction } from '@/ui/notices/Notice';
import { Text, useMessage } from '@/ui/text';
import { BreakoutAdminActions } from './BreakoutAdminActions';
import { BreakoutStore } from './BreakoutStore';
import { roomPath } from './roomPath';

/**
 * Shown while no closing time is known. It stands still then, because the interval starts only
 * with a closing time.
 */
const CLOSING_S = 60;

/** The words that the room's first line has a place for. */
function Fitting({ id, short, name }: { id: MessageId; short: MessageId; name?: string }) {
  // Both wordings are rendered with the same values, so a change to one text usually needs its
  // counterpart changed too.
  const values = { name };
  return (
    <>
      <span className="room-notices__long">
        <Text id={id} values={values} />
      </span>
      <span className="room-notices__short">
        <Text id={short} values={values} />
      </span>
    </>
  );
}

/** Seconds until the rooms close. */
function Countdown() {
  const closesAt = useStore(ConferenceCall, ConferenceCall.getRoomsCloseAt);
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (closesAt === undefined) return undefined;
    // The clock may date from long before the closing time arrived. If it were 20 s old, a
    // minute's notice would start at 80 instead of 60 until the first tick.
    setNow(Date.now());
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, [closesAt]);
  // Rounds up, so 59,200 ms left shows 60 and 400 ms shows 1; once the time has passed it stays at
  // 0.
  const seconds = closesAt === undefined ? CLOSING_S : Math.max(0, Math.ceil((closesAt - now) / 1000));
  // a timer isn't read out each second
  return <span role="timer">{seconds}</span>;
}

/** The button that leads back: the viewer alone, or, with `endsRoom`, also the participant whom they took along. */
function ReturnButton({ endsRoom = false }: { endsRoom?: boolean }) {
  const say = useMessage();
  const isEvent = useStore(Features, () => Features.enabled('FEATURE_FLAG_EVENT_CONFERENCES'));
  // Changes only the wording and the tooltip; the press does the same with or without the event
  // feature.
  const isScreening = endsRoom && isEvent;
  const goBack = () => {
    // Read at the press, so it is current without a subscription. Without a path, a viewer going
    // back alone stays where they are.
    const path = ConferenceCall.get('primary_path');
    if (endsRoom) {
      BreakoutAdminActions.saveMultiCameraList(VideoStore.getCameraDevices());
      // Passes this room's id and the instant flag, so this room closes at once instead of all
      // rooms in a minute. There is no goToRoom in this branch; the button only sends the request.
      void BreakoutAdminActions.closeAll(ConferenceCall.getPrimaryId(), ConferenceCall.get('id'), true);
    } else if (path) goToRoom(path);
  };
  return (
    <NoticeAction
      isMain
      id="breakout-banner__return-main-btn"
      title={isScreening ? say('breakout_banner.end_screening.tooltip') : undefined}
      onClick={goBack}
    >
      {isScreening ? (
        <Fitting id="breakout_banner.end_screening" short="breakout_banner.end_screening_mobile" />
      ) : (
        <Fitting id="breakout_banner.return_to_primary" short="breakout_banner.return_to_primary_mobile" />
      )}
    </NoticeAction>
  );
}

/** Asks the moderators to come, and takes it back. */
function HelpButton() {
  // Comes from the store, not from the press: the success action is dispatched only after the
  // service has answered, so a failed request shows a toast and leaves the label as it was.
  const isAsked = useStore(BreakoutStore, BreakoutStore.getHelpRequested);
  const press = () => {
    const primary = ConferenceCall.getPrimaryId();
    if (isAsked) void BreakoutAdminActions.cancelRequestHelp(primary);
    else
      void BreakoutAdminActions.requestHelp(primary, ConferenceCall.get('id'), ConferenceCall.getPersonId());
  };
  return (
    <NoticeAction id="breakout-banner__request-help-btn" onClick={press}>
      <Text id={isAsked ? 'breakout_banner.cancel_help' : 'breakout_banner.request_help'} />
    </NoticeAction>
  );
}

/** The two answers after a look at a person from the waiting room: let them in, or send them back. */
function SendButtons() {
  const say = useMessage();
  // Returns a handler, so each button carries its own answer: send(true) lets the person in,
  // send(false) sends them back to wait.
  const send = (isAllowed: boolean) => () =>
    void BreakoutAdminActions.sendOthersToPrimary(
      ConferenceCall.getPrimaryId(),
      ConferenceCall.get('id'),
      isAllowed,
    );
  // The literal types let the message ids be built and still be checked, such as
  // 'breakout_banner.send_others_to_waiting' and the same with '_mobile'.
  const places = [
    ['primary', true],
    ['waiting', false],
  ] as const;
  return places.map(([place, isAllowed]) => {
    const words = `breakout_banner.send_others_to_${place}` as const;
    return (
      <NoticeAction
        key={place}
        id={`breakout-banner__send-others-${place}-btn`}
        title={say(words)}
        onClick={send(isAllowed)}
      >
        <Fitting id={words} short={`${words}_mobile`} />
      </NoticeAction>
    );
  });
}

/**
 * Shared by both notices, so they judge the call by the same values; missing flags count as false.
 * The order matters, since callers unpack by position.
 */
function readPlace() {
  const call = ConferenceCall.get();
  return [
    Boolean(call.is_breakout),
    Boolean(call.is_instant_breakout),
    Boolean(call.breakout_closing),
    call.subject ?? '',
  ] as const;
}

/** That the rooms close, or that the viewer is asked into one. */
export function BreakoutNews() {
  const [isBreakout, isInstant, isClosing] = useStore(ConferenceCall, readPlace);
  const [invitation, room] = useStore(ParticipantStore, () => {
    const own = ParticipantStore.getCurrent();
    return [own?.breakout_invitation_conference_call_id, own?.breakout_invitation_name ?? ''] as const;
  });
  // the dialog says the same
  const isAsked = useStore(
    InCallModalsStore,
    () => InCallModalsStore.getActive() === 'IN_CALL_MODALS_BREAKOUT_INVITATION',
  );
  // Comes before the invitation, so nobody is asked into a room that is about to close. In the
  // main meeting the countdown has no button, as there is nowhere to return to.
  if (isClosing)
    return (
      <Notice icon="clock" actions={isBreakout && <ReturnButton />}>
        <Text id="breakout_banner.closing" values={{ timer: <Countdown key="timer" /> }} />
      </Notice>
    );
  // While the dialog is active this notice stays away; if the invitation still stands after the
  // dialog closes, it appears here.
  if (!invitation || isAsked || isBreakout || isInstant) return null;
  const join = (
    <NoticeAction isMain id="breakout-banner__join-btn" onClick={() => goToRoom(roomPath(invitation))}>
      <Text id="breakout_banner.join" />
    </NoticeAction>
  );
  return (
    <Notice icon="breakout" className="fs-exclude" actions={join}>
      <Text id="breakout_banner.you_are_invited" values={{ name: room }} />
    </Notice>
  );
}

/** In which room the viewer is, with the way out and the call for help. */
export function BreakoutBanner() {
  const [isBreakout, isInstant, isClosing, name] = useStore(ConferenceCall, readPlace);
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  // whoever is left alone in a room for two goes back by themselves
  const isLed = useStore(ParticipantStore, ParticipantStore.isModeratorPresent);
  const isEvent = useStore(Features, () => Features.enabled('FEATURE_FLAG_EVENT_CONFERENCES'));
  // While rooms close, BreakoutNews shows the countdown with its own way back, so this notice
  // steps aside.
  if (!isBreakout || isClosing) return null;
  // In an ordinary room everyone can return, and those who aren't moderators can call for help. In
  // a room for two the moderator's return ends the room, with two send buttons added under the
  // event feature; the other person gets a return button only when no moderator is present.
  const actions = (
    <>
      {!isInstant && !isModerator && <HelpButton />}
      {isInstant && isModerator && isEvent && <SendButtons />}
      {(!isInstant || isModerator || !isLed) && <ReturnButton endsRoom={isInstant && isModerator} />}
    </>
  );
  return (
    <Notice icon="breakout" className="fs-exclude" actions={actions}>
      <Fitting id="breakout_banner.in_a_breakout" short="breakout_banner.in_a_breakout_mobile" name={name} />
    </Notice>
  );
}
