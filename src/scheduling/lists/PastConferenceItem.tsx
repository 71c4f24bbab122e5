/*
 * Draws a past meeting as an entry of the list, with the texts in which a search found words and
 * the organizer's actions. The highlights of a hit replace the plain subject and names where there
 * are any, and further places are grouped below. PastActions also serves the preview beside the
 * list, where it shows a worded button. A deletion goes through a dialog, and the caller learns of
 * it through onDeleted.
 */
import { Link } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Entry } from '@/ui/frames/Book';
import { ModalActions } from '@/ui/modal';
import { TagsList } from '@/ui/tags/TagsList';
import { Text, useMessage } from '@/ui/text';
import { MeetingSearchActions } from '../past/MeetingSearch';
import { extractMarkedTerms, longestMarked, stripMarkTags } from '../past/markTags';
import type { PastConference, SearchHit } from '../past/PastConference';
import { ActModal, MeetingStart } from '../preview';
import { goToScheduleOf, useMayPlan } from '../schedule-link';
import { ConferenceTitle } from './ConferenceTitle';
import { FoundWords } from './FoundWords';
import { ParticipantsLine } from './ParticipantsLine';

/** Where words may have been found beside the subject and the people; how many texts of each are shown. */
const PLACES = [
  ['live_wall_posts.content', 'conference_item.chat', 3],
  ['recordings.transcription_segments.hypothesis', 'conference_item.transcription', 3],
  ['uploaded_documents.filename', 'conference_item.documents', 3],
  ['agenda', 'conference_item.agenda', Number.POSITIVE_INFINITY],
] as const satisfies readonly (readonly [string, MessageId, number])[];

/** What was said leads to its place in the transcript, everything else to the meeting that it was found in. */
function FoundText({ id, label, text }: { id: number; label: MessageId; text: string }) {
  const words = label === 'conference_item.transcription' ? longestMarked(text) : '';
  // Only a transcript text hands marked words to the summary page as its search parameter.
  // URLSearchParams encodes them, so that spaces or an ampersand in what was said can't break the
  // query.
  const search = words && `?${new URLSearchParams({ search: words })}`;
  return (
    <Link to={`${Paths.DASHBOARD_SUMMARY}/${id}${search}`} state={{ said: stripMarkTags(text) }}>
      <FoundWords text={text} />
    </Link>
  );
}

/**
 * Draws nothing when no place has highlights. A meeting with a source shows its texts without
 * links; the others link to their summary by id.
 */
function FoundTexts({ _source: { id, source }, highlight }: SearchHit) {
  // Each place gives at most its limit of texts, and slicing up to infinity keeps them all for the
  // agenda. A place without texts yields an empty array, which flatMap drops, so that no label
  // stands alone.
  const found = PLACES.flatMap(([field, label, limit]) => {
    const texts = highlight[field]?.slice(0, limit) ?? [];
    return texts.length > 0 ? [{ label, texts }] : [];
  });
  if (found.length === 0) return null;
  return (
    <dl className="found fs-exclude">
      {found.map(({ label, texts }) => [
        <dt key={label}>
          <Text id={label} />
        </dt>,
        ...texts.map((text) => (
          <dd key={`${label} ${text}`}>
            {source ? <FoundWords text={text} /> : <FoundText id={id} label={label} text={text} />}
          </dd>
        )),
      ])}
    </dl>
  );
}

const askToDelete = ({ id, subject }: PastConference, onDeleted: () => void) =>
  ModalActions.show(
    <ActModal
      title={<Text id="past_conferences.delete.title" />}
      confirm={<Text id="buttons.delete" />}
      act={async () => {
        // A failed deletion is told by the error in the result, so onDeleted must wait for a
        // result without one; otherwise the preview would close although the meeting is still
        // there. The result also goes back to ActModal.
        const outcome = await MeetingSearchActions.destroy(id);
        if (!outcome.error) onDeleted();
        return outcome;
      }}
      success="past_conferences.delete.success"
      failed="past_conferences.delete.failed"
    >
      <p className="strong fs-exclude">{subject}</p>
      <p>
        <Text id="past_conferences.delete.message" />
      </p>
    </ActModal>,
  );

type ActionsProps = {
  conference: PastConference;
  /**
   * Runs after a deletion that succeeded. The preview passes its close function; the list passes
   * nothing.
   */
  onDeleted?: () => void;
  /** There is room for words. */
  inWords?: boolean;
};

/** What the organizer of a past meeting can do with it. */
export function PastActions({ conference, onDeleted = () => undefined, inWords }: ActionsProps) {
  const say = useMessage();
  const { id, is_organizer, source, is_webinar, subject } = conference;
  const mayCopy = useMayPlan(is_webinar);
  // This return has to stay below the hooks, because React needs the same hooks to run in each
  // render, also when is_organizer or source changes.
  if (!is_organizer || source) return null;
  // The kind becomes part of message ids, such as webinar.past.conference_item.button.copy, so
  // both words must match the keys of the messages.
  const kind = is_webinar ? 'webinar' : 'meetings';
  const copy = () => goToScheduleOf(id, is_webinar, { copyMeeting: true });
  const remove = () => askToDelete(conference, onDeleted);
  if (inWords)
    return (
      <>
        {mayCopy && (
          <Button look="tertiary" title={say(`${kind}.past.conference_item.button.copy`)} onClick={copy}>
            <Text id="past_conferences.schedule_again" />
          </Button>
        )}
        <IconButton icon="trash" label={say(`${kind}.past.conference_item.button.delete`)} onClick={remove} />
      </>
    );
  return (
    <>
      {mayCopy && (
        <IconButton
          id={`copyMeeting-${id}`}
          icon="clone"
          label={say(`${kind}.past.conference_item.button.copy`)}
          aria-description={subject}
          onClick={copy}
        />
      )}
      <IconButton
        icon="trash"
        label={say(`${kind}.past.conference_item.button.delete`)}
        aria-description={subject}
        onClick={remove}
      />
    </>
  );
}

type Props = { hit: SearchHit; isOpen: boolean; open: () => void };

/** A past meeting, and where in it a search has found something. */
export function PastConferenceItem({ hit, isOpen, open }: Props) {
  const { _source: source, highlight } = hit;
  const hasTags = useStore(Features, () => Features.enabled('FEATURE_FLAG_TRANSCRIPTIONS'));
  // The condition for actions below repeats the check in PastActions, so that Entry gets false
  // instead of an element that draws nothing. Change both together.
  const { subject, tags, is_recorded } = source;
  return (
    <Entry
      at={<MeetingStart conference={source} />}
      name={
        <ConferenceTitle conference={source}>
          <FoundWords text={highlight.subject?.[0] ?? subject} />
        </ConferenceTitle>
      }
      end={
        <>
          {is_recorded && (
            <>
              <Text id="past_conferences.recorded" /> ·{' '}
            </>
          )}
          <ParticipantsLine hit={hit} />
        </>
      }
      current={isOpen}
      onClick={open}
      actions={source.is_organizer && !source.source && <PastActions conference={source} />}
    >
      {hasTags && tags && (
        <TagsList
          tags={tags.map((label) => ({ label }))}
          highlighted={highlight['recordings.transcription_tags.label']?.flatMap(extractMarkedTerms)}
          limit={1}
        />
      )}
      <FoundTexts {...hit} />
    </Entry>
  );
}
