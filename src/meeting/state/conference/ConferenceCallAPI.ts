/*
 * Sends the requests about a meeting and turns their outcomes into actions for the stores. Fetches
 * go through `fetchConference`, which replaces the loaded meeting, and most changes go through
 * `change`, which puts a body and reports failures. Both hand their phases to `settle`, where
 * `phasesOf` adds the actions that mark a request's start and end. A changed setting isn't written
 * to the store from here. The fetches share the counter `latest`, so that only the newest one
 * reaches the store.
 */
import { CableChannel } from '@/core/channels';
import { ConferenceMode, InviteMethod, SessionKeys } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { getInitialChatMode } from '@/core/features';
import { Platform } from '@/core/platform';
import { isRefusal, QueryString, RequestHelper, type RequestPhases, settle } from '@/core/requests';
import type { ConferenceCallRecord, ReceivedConferenceCall } from './ConferenceCallRecord';
import { ConferenceCall } from './ConferenceCallStore';
import type { AddedParticipant, ConferenceRequestType } from './conferencePayloads';
import { showCompanyOf } from './showCompanyOf';

export interface DialOutTarget {
  readonly country_code: string;
  readonly phone_number: string;
}
export interface GuestInvite {
  readonly name?: string;
  readonly email?: string;
}
export interface E2eeSwitch {
  readonly reason: 'transcription' | 'unsupported';
}

/** Takes what the service knows of a meeting into the store. Where it knows no participant, ours stays. */
export function receiveConferenceCall({ participant, ...fields }: ReceivedConferenceCall): void {
  showCompanyOf(fields);
  // Without a participant the key is left out altogether, because a key holding `undefined` would
  // overwrite the known one when records are spread together.
  const conferenceCall: ConferenceCallRecord = { ...fields, ...(participant && { participant }) };
  dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall });
}

/**
 * The order matters: the reset empties the in-call stores, so it has to come before the new
 * record, which it would otherwise wipe out.
 */
function receiveFetched(conference: ReceivedConferenceCall): void {
  CableChannel.forgetLateWords();
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  receiveConferenceCall(conference);
}

/**
 * Puts the operation's name into the report, for example `api/ConferenceCall#getById`.
 */
const report = (operation: string, error: unknown) => sendError(`api/ConferenceCall#${operation}`, error);

/** Actions by which screens show that a request about the meeting runs. */
const phasesOf = (...requestTypes: readonly ConferenceRequestType[]) => ({
  starting() {
    for (const requestType of requestTypes)
      dispatch({ type: 'CONFERENCE_CALL_API_REQUEST_STARTING', requestType });
  },
  // Ends the types in the reverse of their starting order, so they nest. Changing the chat mode
  // starts `CHANGE_CHAT_MODE` and then `UPDATE_CONFERENCE_CALL_SETTINGS`, and ends the settings
  // first.
  done() {
    for (const requestType of requestTypes.toReversed())
      dispatch({ type: 'CONFERENCE_CALL_API_REQUEST_DONE', requestType });
  },
});

/**
 * Number of the newest fetch, whichever method asked for it. If fetch 1 is still running when
 * fetch 2 starts, `latest` is 2, and the late answer to 1 finds that 1 isn't 2 and stays out of
 * the store.
 */
let latest = 0;

/**
 * Fetches a meeting, in place of any that was asked for before: whoever has gone on to another one must not land in
 * the first. People mistype codes, and meetings are cancelled: a refusal is no failure of ours.
 */
function fetchConference(operation: string, path: string, phases: RequestPhases<unknown> = {}) {
  // Taken before anything is awaited, so the numbers follow the order of the calls and not that of
  // the answers.
  const mine = ++latest;
  const send = async () => {
    const conference = await RequestHelper.getJSON<ReceivedConferenceCall>(path);
    // Here, and not in `succeed`: a meeting that can't be taken in has failed to load too.
    if (mine === latest) receiveFetched(conference);
    // The caller gets its meeting even when a newer fetch has kept it out of the store.
    return conference;
  };
  return settle(send, {
    ...phases,
    // Reporting and telling the store are decided apart. A refusal reaches the store without a
    // report; a real failure of an overtaken fetch is reported, but must not show an error over
    // the newer meeting.
    fail(_, error) {
      if (!isRefusal(error)) report(operation, error);
      if (mine === latest) dispatch({ type: 'RECEIVE_CONFERENCE_CALL_ERROR', error });
    },
  });
}

/**
 * Puts a change to the service. The caller's `fail` is taken out of the phases so that it runs
 * besides the report and isn't overwritten by the one below. Unlike in a fetch, refusals are
 * reported too.
 */
const change = (
  operation: string,
  path: string,
  body: object,
  { fail, ...phases }: RequestPhases<unknown> = {},
) =>
  settle(() => RequestHelper.putJSON(path, body), {
    ...phases,
    fail(reason, error) {
      fail?.(reason, error);
      report(operation, error);
    },
  });

/**
 * The more specific request types come first and the general settings type is added last, so every
 * settings change shows under the general type as well.
 */
const updateSettings = (settings: object, ...requestTypes: readonly ConferenceRequestType[]) =>
  change('updateSettings', ownPath('/conferences/update_settings/'), settings, {
    ...phasesOf(...requestTypes, 'UPDATE_CONFERENCE_CALL_SETTINGS'),
    fail: () => dispatch({ type: 'UPDATE_CONFERENCE_CALL_SETTINGS_ERROR' }),
  });

/**
 * Appends the id of the loaded meeting, so `path` must end in a slash: `/conf/disable_e2ee/`
 * becomes `/conf/disable_e2ee/7` for meeting 7. `ConferenceCall.get` throws while no meeting is
 * loaded.
 */
const ownPath = (path: string) => `${path}${ConferenceCall.get('id')}`;
const addressValue = (key: string) => RequestHelper.getQueryStringValue(key);

/** The requests about the meeting. Stores hear their outcome as actions, callers as an `Outcome`: none rejects. */
export const ConferenceCallAPI = {
  // Passes no phases, so no request actions are dispatched for this fetch, unlike for the other
  // three.
  getByPin(pin: string, { moderatorToken }: { moderatorToken?: string } = {}) {
    const query = QueryString.stringify({
      access_code: true,
      encrypted_pin: addressValue('encrypted_pin'),
      moderator_token: moderatorToken,
      join_token: Platform.getSessionValue(SessionKeys.JOIN_TOKEN) ?? undefined,
    });
    return fetchConference('getByPin', `/conf/fetch/${encodeURIComponent(pin)}?${query}`);
  },

  getById(
    id: number | string | undefined,
    { encryptedId, webinarRegistration }: { encryptedId?: string; webinarRegistration?: boolean } = {},
  ) {
    const query = QueryString.stringify({
      conference_call_id: id,
      webinar_registration: webinarRegistration,
      encrypted_id: encryptedId,
    });
    return fetchConference('getById', `/conf/fetch?${query}`, phasesOf('get'));
  },

  getLivestreamById(pin: string) {
    // Tells the service just that an encrypted pin is in the address: a non-empty value is
    // replaced by `true`.
    const query = QueryString.stringify({
      encrypted_pin: addressValue('encrypted_pin') && true,
      participant_key: addressValue('participant_key'),
    });
    // The question mark is added only when there is something to ask.
    const path = `/livestream/${encodeURIComponent(pin)}/fetch${query && `?${query}`}`;
    return fetchConference('getLivestreamById', path, phasesOf('get'));
  },

  show: (id: number | string) =>
    fetchConference('show', `/conf/show_conference?${QueryString.stringify({ id })}`, phasesOf('SHOW')),

  /**
   * Invites contacts, or calls them. `dialOut` holds a number for each contact's id, or the viewer's own number
   * when `dialOutSelf` is set.
   */
  addParticipants(
    participants: readonly number[],
    dialOut?: DialOutTarget | Readonly<Record<string, DialOutTarget>>,
    method: InviteMethod = InviteMethod.EMAIL,
    dialOutSelf = false,
    guestInvite: GuestInvite = {},
  ) {
    const send = () =>
      RequestHelper.putJSON<AddedParticipant | null>('/conf/add_participants', {
        // a breakout room has no door of its own: whoever gets a mail comes to the meeting
        id: method === InviteMethod.EMAIL ? ConferenceCall.getPrimaryId() : ConferenceCall.get('id'),
        participants,
        participants_to_dialout: dialOut,
        dialout_self: dialOutSelf,
        guest_invite: guestInvite,
      });
    return settle(send, {
      ...phasesOf('addParticipants'),
      succeed: (participant) => dispatch({ type: 'ADD_PARTICIPANTS_SUCCESS', method, participant }),
      // The method goes along with the error as with the success, so that listeners can tell a
      // failed mail from a failed call.
      fail(_, error) {
        report('addParticipants', error);
        dispatch({ type: 'ADD_PARTICIPANTS_ERROR', method });
      },
    });
  },

  // Takes the settings alone, which keeps the choice of request types inside this module.
  updateSettings: (settings: object) => updateSettings(settings),

  changeConferenceMode(mode: ConferenceMode) {
    const isPresentation = mode === ConferenceMode.PRESENTATION_MODE;
    // Presentation mode sends `auto_mute: true`, `soft_auto_mute: false` and turns off the chime
    // and both name announcements. Q&A mode sends the two mute values the other way round and
    // leaves the chime keys out, so they aren't part of that change.
    const settings = {
      conference_mode: mode,
      chat: getInitialChatMode(mode),
      auto_mute: isPresentation,
      soft_auto_mute: mode === ConferenceMode.Q_AND_A_MODE,
      ...(isPresentation && { entry_chime: false, name_announce: false, name_announce_on_exit: false }),
    };
    const path = ownPath('/conferences/update_conference_mode/');
    return change('updateConferenceMode', path, settings, phasesOf('CHANGE_CONFERENCE_MODE'));
  },

  changeChatMode: (chat: string) => updateSettings({ chat }, 'CHANGE_CHAT_MODE'),

  playPrompt(promptId: number | string) {
    // `play` may reject, for instance when the browser blocks autoplay; that is swallowed. What
    // gets reported is a failure to fetch the sound's address.
    const send = async () => {
      const path = `/sipgw/get_prompt_url/${encodeURIComponent(promptId)}`;
      const sound = new Audio(await RequestHelper.getJSON<string>(path));
      await sound.play().catch(() => undefined);
    };
    return settle(send, { fail: (_, error) => report('playPrompt', error) });
  },

  spotlightParticipant: (moderator: number, participant_id: number) =>
    change('spotlight', '/conf/spotlight', { moderator, participant_id }),
  unspotlightParticipant: (moderator: number, participant_id: number) =>
    change('unspotlight', '/conf/unspotlight', { moderator, participant_id }),

  setReferenceNumber(reference_number: string) {
    const path = ownPath('/conferences/set_reference_number/');
    return change('setReferenceNumber', path, { reference_number }, phasesOf('referenceNumber'));
  },

  getWebinarRegistrationURL(id: number | string) {
    const path = `/conf/webinar_registration_url?${QueryString.stringify({ id })}`;
    return settle(() => RequestHelper.getJSON<{ webinar_registration_url: string }>(path), {
      succeed: (data) => dispatch({ type: 'RECEIVE_WEBINAR_REGISTRATION_URL', data }),
      // A failure here uses the same error action as a failed fetch, but without comparing with
      // `latest`.
      fail(_, error) {
        if (!isRefusal(error)) report('getWebinarRegistrationURL', error);
        dispatch({ type: 'RECEIVE_CONFERENCE_CALL_ERROR', error });
      },
    });
  },

  disableE2EE: (body: E2eeSwitch) => change('disableE2EE', ownPath('/conf/disable_e2ee/'), body),
};
