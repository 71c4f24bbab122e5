import { CableChannel } from '@/core/channels';
import { ConferenceMode, HttpStatus, InviteMethod, SessionKeys } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { Platform } from '@/core/platform';
import { isRequestError, QueryString, RequestHelper } from '@/core/requests';
import type { ConferenceCallRecord, ReceivedConferenceCall } from './ConferenceCallRecord';
import { ConferenceCall } from './ConferenceCallStore';
import type { AddedParticipant, ConferenceRequestType } from './conferencePayloads';
import { getInitialChatMode } from './getInitialChatMode';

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
  const conferenceCall: ConferenceCallRecord = { ...fields, ...(participant && { participant }) };
  dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall });
}

function receiveFetched(conference: ReceivedConferenceCall): void {
  CableChannel.forgetLateWords();
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  receiveConferenceCall(conference);
}

const report = (operation: string, error: unknown) => sendError(`api/ConferenceCall#${operation}`, error);

async function inPhase(requestType: ConferenceRequestType, work: () => Promise<void>): Promise<void> {
  dispatch({ type: 'CONFERENCE_CALL_API_REQUEST_STARTING', requestType });
  await work();
  dispatch({ type: 'CONFERENCE_CALL_API_REQUEST_DONE', requestType });
}

let latest = 0;

/**
 * Fetches a meeting, in place of any that was asked for before: whoever has gone on to another one must not land in
 * the first. People mistype codes: `expected` statuses are no failures of ours.
 */
async function fetchConference(operation: string, path: string, expected: readonly number[] = []) {
  const mine = ++latest;
  try {
    const conference = await RequestHelper.getJSON<ReceivedConferenceCall>(path);
    if (mine === latest) receiveFetched(conference);
  } catch (error) {
    if (!expected.some((status) => isRequestError(error, status))) report(operation, error);
    if (mine === latest) dispatch({ type: 'RECEIVE_CONFERENCE_CALL_ERROR', error });
  }
}

async function change(operation: string, path: string, body: object, onError?: () => void): Promise<void> {
  try {
    await RequestHelper.putJSON(path, body);
  } catch (error) {
    onError?.();
    report(operation, error);
  }
}

const ownPath = (path: string) => `${path}${ConferenceCall.get('id')}`;
const addressValue = (key: string) => RequestHelper.getQueryStringValue(key);

/** The requests about the meeting. Their outcome becomes actions: none of them rejects. */
export const ConferenceCallAPI = {
  getByPin(pin: string, { moderatorToken }: { moderatorToken?: string } = {}): Promise<void> {
    const query = QueryString.stringify({
      access_code: true,
      encrypted_pin: addressValue('encrypted_pin'),
      moderator_token: moderatorToken,
      join_token: Platform.getSessionValue(SessionKeys.JOIN_TOKEN) ?? undefined,
    });
    return fetchConference('getByPin', `/conf/fetch/${encodeURIComponent(pin)}?${query}`, [
      HttpStatus.NOT_FOUND,
      HttpStatus.BAD_REQUEST,
    ]);
  },

  getById(
    id: number | string | undefined,
    { encryptedId, webinarRegistration }: { encryptedId?: string; webinarRegistration?: boolean } = {},
  ): Promise<void> {
    const query = QueryString.stringify({
      conference_call_id: id,
      webinar_registration: webinarRegistration,
      encrypted_id: encryptedId,
    });
    return inPhase('get', () => fetchConference('getById', `/conf/fetch?${query}`));
  },

  getLivestreamById(pin: string): Promise<void> {
    const query = QueryString.stringify({
      encrypted_pin: addressValue('encrypted_pin') && true,
      participant_key: addressValue('participant_key'),
    });
    const path = `/livestream/${encodeURIComponent(pin)}/fetch${query && `?${query}`}`;
    return inPhase('get', () => fetchConference('getLivestreamById', path, [HttpStatus.NOT_FOUND]));
  },

  show(id: number | string): Promise<void> {
    return inPhase('SHOW', () =>
      fetchConference('show', `/conf/show_conference?${QueryString.stringify({ id })}`),
    );
  },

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
  ): Promise<void> {
    return inPhase('addParticipants', async () => {
      try {
        const participant = await RequestHelper.putJSON<AddedParticipant | null>('/conf/add_participants', {
          id: ConferenceCall.get('id'),
          participants,
          participants_to_dialout: dialOut,
          dialout_self: dialOutSelf,
          guest_invite: guestInvite,
        });
        dispatch({ type: 'ADD_PARTICIPANTS_SUCCESS', method, participant });
      } catch (error) {
        report('addParticipants', error);
        dispatch({ type: 'ADD_PARTICIPANTS_ERROR', method });
      }
    });
  },

  updateSettings(settings: object): Promise<void> {
    return inPhase('UPDATE_CONFERENCE_CALL_SETTINGS', () =>
      change('updateSettings', ownPath('/conferences/update_settings/'), settings, () =>
        dispatch({ type: 'UPDATE_CONFERENCE_CALL_SETTINGS_ERROR' }),
      ),
    );
  },

  changeConferenceMode(mode: ConferenceMode): Promise<void> {
    const isPresentation = mode === ConferenceMode.PRESENTATION_MODE;
    return inPhase('CHANGE_CONFERENCE_MODE', () =>
      change('updateConferenceMode', ownPath('/conferences/update_conference_mode/'), {
        conference_mode: mode,
        chat: getInitialChatMode(mode),
        auto_mute: isPresentation,
        soft_auto_mute: mode === ConferenceMode.Q_AND_A_MODE,
        ...(isPresentation && { entry_chime: false, name_announce: false, name_announce_on_exit: false }),
      }),
    );
  },

  changeChatMode(chat: string): Promise<void> {
    return inPhase('CHANGE_CHAT_MODE', () => ConferenceCallAPI.updateSettings({ chat }));
  },

  async playPrompt(promptId: number | string): Promise<void> {
    try {
      const path = `/sipgw/get_prompt_url/${encodeURIComponent(promptId)}`;
      const sound = new Audio(await RequestHelper.getJSON<string>(path));
      await sound.play().catch(() => undefined);
    } catch (error) {
      report('playPrompt', error);
    }
  },

  spotlightParticipant: (moderator: number, participant_id: number) =>
    change('spotlight', '/conf/spotlight', { moderator, participant_id }),
  unspotlightParticipant: (moderator: number, participant_id: number) =>
    change('unspotlight', '/conf/unspotlight', { moderator, participant_id }),

  setReferenceNumber(reference_number: string): Promise<void> {
    return inPhase('referenceNumber', () =>
      change('setReferenceNumber', ownPath('/conferences/set_reference_number/'), { reference_number }),
    );
  },

  async getWebinarRegistrationURL(id: number | string): Promise<void> {
    try {
      const path = `/conf/webinar_registration_url?${QueryString.stringify({ id })}`;
      const data = await RequestHelper.getJSON<{ webinar_registration_url: string }>(path);
      dispatch({ type: 'RECEIVE_WEBINAR_REGISTRATION_URL', data });
    } catch (error) {
      report('getWebinarRegistrationURL', error);
      dispatch({ type: 'RECEIVE_CONFERENCE_CALL_ERROR', error });
    }
  },

  disableE2EE: (body: E2eeSwitch) => change('disableE2EE', ownPath('/conf/disable_e2ee/'), body),
};
