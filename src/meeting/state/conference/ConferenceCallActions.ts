import { E2eeDisableReason } from '@/core/constants';
import { Dispatcher, dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { Platform } from '@/core/platform';
import { ConferenceCallAPI, type E2eeSwitch } from './ConferenceCallAPI';
import { ConferenceCallChannel, type ConferenceChannelParameters } from './ConferenceCallChannel';
import { ConferenceCall } from './ConferenceCallStore';

/** From here on every report says in which meeting it happened, and to whom. */
Dispatcher.register(({ type }) => {
  if (type !== 'RECEIVE_CONFERENCE_CALL') return;
  Dispatcher.waitFor([ConferenceCall.dispatchToken]);
  errorReporter.set_conference_call_id(ConferenceCall.get('id'));
  errorReporter.set_participant_id(ConferenceCall.getParticipantId());
});

/** What screens call to load, follow and change the meeting. */
export const ConferenceCallActions = {
  ...ConferenceCallAPI,

  reload: () => dispatch({ type: 'RELOAD_CONFERENCE_CALL' }),
  subscribe: (parameters?: ConferenceChannelParameters) => ConferenceCallChannel.follow(parameters),
  /** Takes what `subscribe` was given. */
  unsubscribe: (parameters?: ConferenceChannelParameters) => ConferenceCallChannel.unfollow(parameters),

  setPrimaryDialIn: (id: number) => dispatch({ type: 'SET_CONFERENCE_PRIMARY_DIAL_IN', id }),
  setControlsVisible: (isVisible: boolean) => dispatch({ type: 'CONTROLS_VISIBILITY_CHANGED', isVisible }),
  skipAppDownloadModal(): void {
    Platform.setSkipAppModal();
    dispatch({ type: 'SKIP_APP_DOWNLOAD_MODAL' });
  },
  /** Closes the window if it was opened for this meeting alone. */
  maybeAutoClose: () => dispatch({ type: 'MAYBE_AUTO_CLOSE' }),
  exit: () => dispatch({ type: 'CONFERENCE_CALL_EXIT' }),
  setSkipJoin: (skipJoin = true) => dispatch({ type: 'SKIP_JOIN_CHANGED', skipJoin }),

  /** Tells the people here at once why encryption ends, then the service. */
  disableE2EE(body: E2eeSwitch = { reason: E2eeDisableReason.UNSUPPORTED }) {
    dispatch({ type: 'RECEIVE_DISABLE_E2EE', data: body.reason });
    return ConferenceCallAPI.disableE2EE(body);
  },
};
