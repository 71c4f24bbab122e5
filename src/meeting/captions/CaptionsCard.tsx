/*
 * Lets the viewer choose a language and start captions, and closes itself once they run. Starting
 * moves `phase` from asking to starting, and to failed if the attempt reports so. Success has no
 * phase of its own: it shows in the transcription store, whoever started the captions.
 */
import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import type { CardProps } from '@/meeting/cards';
import { CardWindow } from '@/meeting/cards/CardWindow';
import { ParticipantStore } from '@/meeting/state';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Field } from '@/ui/form/Field';
import { Loading } from '@/ui/loading/Loading';
import { LanguageSelection } from '@/ui/select/LanguageSelection';
import { Text, useMessage } from '@/ui/text';
import { startCaptions } from './startCaptions';
import { TranscriptionStore } from './TranscriptionStore';

/** Asks in which language people speak, and shows what they say. */
export function CaptionsCard({ onClose }: CardProps) {
  const say = useMessage();
  const isOn = useStore(TranscriptionStore, TranscriptionStore.isTranscribing);
  // somebody reads along already: the transcriber understands one language
  const running = useStore(TranscriptionStore, () =>
    TranscriptionStore.getTranscriberId() === null ? '' : TranscriptionStore.getTranscriberLanguage(),
  );
  const isEncrypted = useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.e2ee_enabled === true);
  // Begins with the language already in use, or empty if nobody transcribes; after that only the
  // selection changes it.
  const [language, setLanguage] = useState(running);
  const [phase, setPhase] = useState<'asking' | 'starting' | 'failed'>('asking');
  // Kept in a ref because only `cancel` needs it, and a new attempt by itself needn't draw
  // anything.
  const attempt = useRef<ReturnType<typeof startCaptions>>(undefined);
  // Closing changes the parent, which mustn't happen during rendering, so it waits for the effect;
  // until then the card draws nothing.
  useEffect(() => {
    if (isOn) onClose();
  }, [isOn, onClose]);
  if (isOn) return null;
  const start = async () => {
    setPhase('starting');
    attempt.current = startCaptions(language);
    // After a success the phase stays "starting", which keeps the button disabled until the store
    // reports captions and the card closes. After a failure the button works again for another
    // try.
    if (!(await attempt.current.started)) setPhase('failed');
  };
  const cancel = () => {
    // Before the first start there is no attempt, and the card just closes.
    attempt.current?.cancel();
    onClose();
  };
  return (
    <CardWindow
      title="call_caption_card.title"
      onClose={onClose}
      buttons={
        <>
          <Button look="tertiary" onClick={cancel}>
            <Text id="buttons.cancel" />
          </Button>
          <Button disabled={phase === 'starting'} onClick={() => void start()}>
            {phase === 'starting' && <Loading size="small" wrapper={false} />}
            <Text id="button_bar.captioning.enable" />
          </Button>
        </>
      }
    >
      <Field label={<Text id="call_caption_card.language" />}>
        {() => (
          <LanguageSelection
            type="transcription"
            forcedValue={running}
            onChange={setLanguage}
            aria-label={say('call_caption_card.language')}
          />
        )}
      </Field>
      <p className="small quiet">
        <Text id="call_caption_card.description" />
      </p>
      <Alert open={phase === 'failed'} type="error" message={<Text id="call_caption_card.failed" />} />
      {isEncrypted && (
        <p className="small">
          <Text id="call_caption_card.encrypted" />
        </p>
      )}
    </CardWindow>
  );
}
