/*
 * Lets a host start a stream with its targets, recording and transcription, or end the one that
 * runs. useOffer reads from the stores what the meeting and the features allow, while the card's
 * own state holds what the host has ticked. The two are combined at each render, so a tick counts
 * only while its option is on offer. The result decides whether the main button can be pressed and
 * what is sent to startRecording. While a stream is live the choices disappear, and the same
 * button asks for confirmation to stop instead.
 */
import { useState } from 'react';
import { RecordType, StreamingTarget } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';
import type { CardProps } from '@/meeting/cards';
import { CardCheckbox } from '@/meeting/cards/CardCheckbox';
import { CardWindow } from '@/meeting/cards/CardWindow';
import { RecorderNotes, useRecorder } from '@/meeting/cards/RecorderNotes';
import { ConferenceCall, InCallModalActions, ParticipantActions } from '@/meeting/state';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { InfoTip } from '@/ui/tooltip/InfoTip';
import { CopyLinkBox, CopyStreamLinkButton } from './CopyLinkBox';
import { StreamingSetupLink } from './StreamingSetupLink';

/** Where those who register for a webinar watch it. */
function AttendeeLink() {
  // Both addresses are built from this code, so without one the row is left out.
  const code = useStore(ConferenceCall, () => ConferenceCall.get('access_code'));
  if (!code) return null;
  return (
    <div className="stack stack--tight">
      <p className="strong">
        <Text id="button_bar.webinar_attendee_link" />
      </p>
      <CopyLinkBox
        url={Account.getWebinarViewerURL(code)}
        shortUrl={Account.getWebinarViewerShortURL(code)}
      />
    </div>
  );
}

/** What is set up for this meeting, and what the host may use. */
function useOffer() {
  // Read together in one selector, so the five values belong to the same state of the meeting. A
  // missing is_webinar counts as false.
  const [isWebinar, isLive, youtube, custom, own] = useStore(ConferenceCall, () => [
    Boolean(ConferenceCall.get('is_webinar')),
    ConferenceCall.isStreaming(),
    ConferenceCall.isYTStreamingEnabled(),
    ConferenceCall.isRtmpStreamingEnabled(),
    ConferenceCall.isOrvikStreamingEnabled(),
  ]);
  // The flags live in a store of their own and need their own subscription, so that the card
  // redraws when they change.
  const [hasOthers, canRecord, hasTranscripts] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_YOUTUBE_STREAMING'),
    // a stream is recorded with its pictures
    Features.enabled('FEATURE_FLAG_RECORDING') && Features.enabled('FEATURE_FLAG_RECORDING_VIDEO'),
    Features.enabled('FEATURE_FLAG_TRANSCRIPTIONS'),
  ]);
  // A transcript is offered only along with a recording: with transcriptions on but video
  // recording off, this is false.
  const canTranscribe = canRecord && hasTranscripts;
  return { isWebinar, isLive, youtube, custom, own, hasOthers, canRecord, canTranscribe };
}

/** Lets a host go live: where to, and what is kept of it. A webinar ends its practice with it. */
export function LiveStreamCard({ onClose }: CardProps) {
  const offer = useOffer();
  const { isWebinar, isLive, hasOthers, canRecord, canTranscribe } = offer;
  // Needed for starting only; a stream that already runs can be ended without it.
  const hasRecorder = useRecorder();
  const becomesEpisode = useStore(ConferenceCall, () => Boolean(ConferenceCall.get('becomes_episode')));
  const displayName = useStore(Site, () => Site.get('display_name')) ?? '';
  // Read at mount only. The card's own target starts ticked where it is offered. A webinar has no
  // checkbox for that target, so this starting value is what counts there.
  const [chosen, setChosen] = useState({ youtube: false, custom: false, own: offer.own });
  // The wish, kept apart from whether it can be granted. Webinars and meetings that become an
  // episode start with recording ticked.
  const [wishesRecording, setRecords] = useState(isWebinar || becomesEpisode);
  // Use this rather than the wish. In a webinar without the recording features the wish is true
  // but this is false, so the stream goes out unrecorded.
  const records = canRecord && wishesRecording;
  // Starts off even where recording starts on, so a transcript is made only if the host ticks it.
  const [transcribes, setTranscribes] = useState(false);
  // Called with a name it returns the handler for that checkbox, which replaces one entry and
  // keeps the other two.
  const choose = (name: keyof typeof chosen) => (isOn: boolean) => setChosen({ ...chosen, [name]: isOn });

  // Only what is shown, and can be chosen, is asked for. The audience of a webinar has its own row: the link above.
  const wanted = {
    [StreamingTarget.YOUTUBE]: hasOthers && offer.youtube && chosen.youtube,
    [StreamingTarget.CUSTOM]: hasOthers && offer.custom && chosen.custom,
    [StreamingTarget.ORVIK]: offer.own && chosen.own,
  };
  // Keeps the targets whose value is true. With YouTube ticked and offered, custom unticked and
  // the own target on, two names remain. If none does, the button is disabled. The cast is needed
  // because Object.keys returns plain strings.
  const streamTargets = Object.keys(wanted).filter((name) => wanted[name as keyof typeof wanted]);

  // Serves both states of the main button. The card closes first in either case, without waiting
  // for what follows.
  const goLive = () => {
    onClose();
    // Ending only opens the confirmation; nothing is stopped from here.
    if (isLive) {
      InCallModalActions.showConfirmStopRecording();
      return;
    }
    // streamOnly is the reverse of records, and a transcript needs a recording. With recording
    // unticked this sends streamOnly true and transcribe false, whatever else is set.
    void ParticipantActions.startRecording({
      type: RecordType.BOTH,
      stream: true,
      transcribe: canTranscribe && records && transcribes,
      streamOnly: !records,
      streamTargets,
    });
  };
  // One of four labels: a webinar that isn't live gets button_bar.start_broadcast, an ordinary
  // live meeting button_bar.end_live. The type checks the composed ids against the known messages.
  const action: MessageId = isLive
    ? `button_bar.${isWebinar ? 'stop_broadcast' : 'end_live'}`
    : `button_bar.${isWebinar ? 'start_broadcast' : 'go_live'}`;
  // A function and not a value, because the copy button asks for the address when it is pressed.
  const streamLink = () => ConferenceCall.getLiveStreamURL();

  // The main button is blocked only before a start, when there is no recorder or no target. In a
  // webinar the fieldset of targets appears only with the YouTube streaming feature, as its own
  // target has no checkbox and the fieldset would otherwise be empty.
  return (
    <CardWindow
      title={isWebinar ? 'button_bar.webinar_broadcast_settings' : 'button_bar.live_streaming'}
      onClose={onClose}
      buttons={
        <>
          <Button id="closeButton" look="tertiary" onClick={onClose}>
            <Text id="button_bar.cancel" />
          </Button>
          <Button
            id={isLive ? 'endLive' : 'goLive'}
            look={isLive ? 'error' : 'primary'}
            disabled={!isLive && (!hasRecorder || streamTargets.length === 0)}
            onClick={goLive}
          >
            <Text id={action} />
          </Button>
        </>
      }
    >
      {isWebinar && (
        <Alert
          open
          type={isLive ? 'error' : 'warning'}
          message={
            isLive ? (
              <Text id="webinar_practice_mode.webinar_is_recording" />
            ) : (
              <>
                <Text
                  id="button_bar.currently_in_practice"
                  values={{
                    mode: (
                      <strong>
                        <Text id="button_bar.stream_mode.practice_mode" />
                      </strong>
                    ),
                  }}
                />{' '}
                <Text id="button_bar.attendees_cannot_join" />
              </>
            )
          }
        />
      )}
      {isWebinar && (!isLive || offer.own) && <AttendeeLink />}
      {isLive && !isWebinar && (
        <>
          <p className="strong">
            <Text id="button_bar.live_streaming_in_progress" />
          </p>
          {offer.own && <CopyStreamLinkButton optionText={streamLink} />}
        </>
      )}
      {!isLive && (
        <>
          <RecorderNotes />
          {(!isWebinar || hasOthers) && (
            <fieldset className="call-card__choices">
              <legend className="strong">
                <Text id="button_bar.live_stream_to" />
              </legend>
              {hasOthers && (
                <>
                  <CardCheckbox
                    formId="stream_to_youtube"
                    msgId="button_bar.live_stream_to_youtube"
                    checked={chosen.youtube}
                    onToggle={choose('youtube')}
                    disabled={!offer.youtube}
                  >
                    {!offer.youtube && <InfoTip text="button_bar.youtube_tooltip" />}
                    <StreamingSetupLink enabled={offer.youtube} message="button_bar.youtube_setup" />
                  </CardCheckbox>
                  <CardCheckbox
                    formId="stream_to_rtmp"
                    msgId="button_bar.live_stream_to_rtmp"
                    checked={chosen.custom}
                    onToggle={choose('custom')}
                    disabled={!offer.custom}
                  >
                    {!offer.custom && <InfoTip text="button_bar.rtmp_tooltip" />}
                    <StreamingSetupLink enabled={offer.custom} message="button_bar.rtmp_setup" />
                  </CardCheckbox>
                </>
              )}
              {!isWebinar && (
                <CardCheckbox
                  formId="stream_to_orvik"
                  msgId="button_bar.live_stream_to_display_name"
                  msgValues={{ display_name: displayName }}
                  checked={chosen.own && offer.own}
                  onToggle={choose('own')}
                  disabled={!offer.own}
                >
                  {offer.own && <CopyStreamLinkButton block={false} optionText={streamLink} />}
                </CardCheckbox>
              )}
            </fieldset>
          )}
          {canRecord && (
            <div className="call-card__choices">
              <CardCheckbox
                formId="recording_meeting"
                msgId={isWebinar ? 'button_bar.record_webinar' : 'button_bar.also_record_this_meeting'}
                checked={records}
                onToggle={(isOn) => {
                  // Changes the wish only; what the checkbox shows is still the wish combined with
                  // what is allowed.
                  setRecords(isOn);
                  // The transcript's checkbox is disabled without a recording, so its tick is
                  // taken away here. Ticking recording again doesn't bring it back.
                  if (!isOn) setTranscribes(false);
                }}
              />
              {canTranscribe && (
                <CardCheckbox
                  formId="transcribe_meeting"
                  msgId={isWebinar ? 'button_bar.transcribe_webinar' : 'recording_popover.transcribe'}
                  checked={transcribes}
                  onToggle={setTranscribes}
                  disabled={!records}
                />
              )}
            </div>
          )}
          {becomesEpisode && (
            <p className="small quiet" role="status">
              <Text id={records ? 'button_bar.becomes_episode' : 'button_bar.no_episode'} />
            </p>
          )}
        </>
      )}
    </CardWindow>
  );
}
