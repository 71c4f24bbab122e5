import { useEffect, useId, useRef, useState } from 'react';
import { COMMAND_EFFECT_MS, DialOutStatus, OnCallStatus } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import {
  type DialOutEntry,
  isFinalDialoutStatus,
  ParticipantActions,
  ParticipantStore,
} from '@/meeting/state';
import { IconButton } from '@/ui/button/IconButton';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

const GOES_MS = 5_000;

const isConnected = ({ onCallStatus }: DialOutEntry) => onCallStatus === OnCallStatus.ON_CALL;
/** Who has answered once and is on the telephone no longer: they hung up, or came over by computer. */
const isOver = ({ dialoutStatus, onCallStatus }: DialOutEntry) =>
  dialoutStatus === DialOutStatus.ANSWERED &&
  (onCallStatus === OnCallStatus.LEFT_CALL || onCallStatus === OnCallStatus.VIEWING_CALL);
const isFinal = (entry: DialOutEntry) =>
  isConnected(entry) || isOver(entry) || isFinalDialoutStatus(entry.dialoutStatus);
const wordOf = (entry: DialOutEntry) =>
  isConnected(entry) ? 'connected' : isOver(entry) ? 'over' : (entry.dialoutStatus ?? 'new');
const hide = (id: number) =>
  ParticipantActions.updateDialOutParticipant(id, { visible: false, wasShown: true });
/** A toast that closes because the same telephone is called again leaves the new call to be told. */
const hideWhatIsOver = (id: number) => {
  const entry = ParticipantStore.getDialoutParticipants()[id];
  if (entry && isFinal(entry)) hide(id);
};

function Progress({ entry }: { entry: DialOutEntry }) {
  const say = useMessage();
  const [isCancelled, setCancelled] = useState(false);
  const { id, phoneNumber, countryCode } = entry;
  const number = useStore(PhoneNumberDisplay, () =>
    PhoneNumberDisplay.formatInternationalPhoneNumber(phoneNumber, countryCode),
  );
  useEffect(() => {
    if (!isCancelled) return undefined;
    // the service didn't hear: it can be tried again
    const timer = setTimeout(() => setCancelled(false), COMMAND_EFFECT_MS);
    return () => clearTimeout(timer);
  }, [isCancelled]);
  const cancel = () => {
    setCancelled(true);
    ParticipantActions.cancelDialOut(id);
  };
  return (
    <span className="line">
      <span>
        <Text
          id={`phone_join.dial_out_status.${wordOf(entry)}`}
          values={{
            phoneNumber: number,
          }}
        />
      </span>
      <IconButton
        icon="phone-hangup"
        size="small"
        label={say('button_bar.hang_up')}
        disabled={isCancelled || isFinal(entry)}
        onClick={cancel}
      />
    </span>
  );
}

/** How it goes with the telephone of one person whom a host has called. */
function DialOutToast({ entry }: { entry: DialOutEntry }) {
  // of its own: the toast of the call before it may still be on its way out
  const toastId = `DIALOUT_${entry.id}_${useId()}`;
  const isShown = useRef(false);
  const { id, dialoutStatus, onCallStatus } = entry;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new state of the call is news
  useEffect(() => {
    const options = {
      type:
        !isOver(entry) && (dialoutStatus === DialOutStatus.ANSWERED || isConnected(entry))
          ? 'success'
          : 'default',
      autoClose: isFinal(entry) && GOES_MS,
      onClose: () => hideWhatIsOver(id),
    } as const;
    const content = <Progress entry={entry} />;
    if (isShown.current) Toasts.update(toastId, { render: content, ...options });
    else
      Toasts.default(content, {
        toastId,
        theme: 'dark',
        icon: false,
        draggable: false,
        closeOnClick: false,
        closeButton: false,
        pauseOnFocusLoss: false,
        pauseOnHover: false,
        ...options,
      });
    isShown.current = true;
  }, [dialoutStatus, onCallStatus]);
  useEffect(() => () => Toasts.dismiss(toastId), [toastId]);
  return null;
}

const isNews = ({ visible, wasShown, dialoutStatus }: DialOutEntry) =>
  visible && !wasShown && dialoutStatus !== DialOutStatus.NEW && dialoutStatus !== DialOutStatus.PRENOTIFIED;

/** Tells moderators about the telephones that were called. What was over before they led is no news. */
export function DialOutToasts() {
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const entries = useStore(ParticipantStore, ParticipantStore.getDialoutParticipants);
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    if (isModerator)
      for (const { id } of Object.values(ParticipantStore.getDialoutParticipants())) hideWhatIsOver(id);
    setReady(isModerator);
  }, [isModerator]);
  if (!isModerator || !isReady) return null;
  return Object.values(entries)
    .filter(isNews)
    .map((entry) => <DialOutToast key={entry.id} entry={entry} />);
}
