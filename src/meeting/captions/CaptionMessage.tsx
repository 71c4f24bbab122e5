/*
 * Draws one caption: the speaker's name, if there is a speaker, then the parts in order, words as
 * they are and status news as translated text. It holds no state and looks the name up in the
 * participant store.
 */
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import { ParticipantStore } from '@/meeting/state';
import { Text } from '@/ui/text';
import type { CaptionPart } from './TranscriptionStore';

type Props = { participantId: number | null; messages: readonly CaptionPart[] };

/** What somebody says, as far as it is understood; without a speaker, a word about the captions. */
export function CaptionMessage({ participantId, messages }: Props) {
  // The name depends on the speaker's record and on whether the viewer is a moderator. A speaker
  // the store doesn't know is shown as "???".
  const name = useStore(ParticipantStore, () => {
    const speaker = participantId === null ? undefined : ParticipantStore.get(participantId);
    return (
      speaker && PhoneNumberDisplay.displayCallerIdByRole(speaker, ParticipantStore.isCurrentModerator())
    );
  });
  // The first part sets the language for the whole caption; an empty list sets none.
  const [first] = messages;
  return (
    <>
      {participantId !== null && <b className="caption__speaker">{name || '???'}: </b>}
      <span lang={first?.type === 'status' ? undefined : first?.language}>
        {messages.map((part) =>
          part.type === 'status' ? (
            <Text key={part.statusId} id={part.statusId} />
          ) : (
            <span key={part.id} className={`caption__part--${part.type}`}>
              {part.text}{' '}
            </span>
          ),
        )}
      </span>
    </>
  );
}
